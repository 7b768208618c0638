#pragma once

#include "game/exploration/scene/objects/RoomObject.h"
#include "game/records/Bags.h"

#include <vector>

// The boxes on a floor. A box opens when the player runs into it, and holds at most one item. Each kind draws from a
// loot table of its own, which has a row for each floor.

namespace game {

struct BoxLoot;

class IBox : public WaitingRoomCollidableObj {
public:
    /// The design ID of the kind.
    virtual int ID() const = 0;
    GlobalEnums::BoxType BoxType() const;
    bool Closed() const { return closed_; }
    /// Returns the items drawn by Open; empty before that.
    const std::vector<ItemPointer>& ItemList() const { return itemList_; }

    /// Plays the lid animation and draws the contents. Later calls do nothing.
    void Open();

private:
    void Do() override;
    /// Returns null if the kind has no loot on that floor.
    virtual const BoxLoot* LootOn(int floor) const = 0;
    std::vector<ItemPointer> GenerateItems() const;

    bool closed_ = true;
    std::vector<ItemPointer> itemList_;
};

/// The common box, and the tutorial's.
class TreasureBox final : public IBox {
public:
    FIELDS(TreasureBox, BoxEnum)
    int ID() const override { return BoxEnum; }

private:
    const BoxLoot* LootOn(int floor) const override;

    int BoxEnum = EnumID::Box_TreasureBox_ID;
};

class ChipBox final : public IBox {
public:
    FIELDS(ChipBox)
    int ID() const override { return EnumID::Box_Chipbox_ID; }

private:
    const BoxLoot* LootOn(int floor) const override;
};

class ChipBox1 final : public IBox {
public:
    FIELDS(ChipBox1)
    int ID() const override { return EnumID::Box_Chipbox1_ID; }

private:
    const BoxLoot* LootOn(int floor) const override;
};

class GoldenBox final : public IBox {
public:
    FIELDS(GoldenBox)
    int ID() const override { return EnumID::Box_GoldenBox_ID; }

private:
    const BoxLoot* LootOn(int floor) const override;
};

/// Is always empty.
class CoinBag final : public IBox {
public:
    FIELDS(CoinBag)
    int ID() const override { return EnumID::Box_CoinBox_ID; }

private:
    const BoxLoot* LootOn(int) const override { return nullptr; }
};

} // namespace game
