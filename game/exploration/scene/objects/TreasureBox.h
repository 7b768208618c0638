#pragma once

#include "game/exploration/scene/objects/RoomObject.h"
#include "game/records/Bags.h"

#include <vector>

namespace game {

/// A box of any kind: it opens when the player runs into it, and holds at most one item.
class TreasureBox : public RoomObject {
public:
    FIELDS(TreasureBox, BoxEnum)

    /// The design ID of the kind.
    int ID() const { return BoxEnum; }
    GlobalEnums::BoxType BoxType() const;
    bool Closed() const { return closed_; }
    /// Returns the items drawn by Open; empty before that.
    const std::vector<ItemPointer>& ItemList() const { return itemList_; }

    /// Plays the lid animation and draws the contents. Later calls do nothing.
    void Open();

private:
    std::vector<ItemPointer> GenerateItems() const;

    int BoxEnum = EnumID::Box_TreasureBox_ID;

    bool closed_ = true;
    std::vector<ItemPointer> itemList_;
};

} // namespace game
