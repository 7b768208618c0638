#pragma once

#include "game/items/screens/UIBagGrid.h"

namespace game {

struct BagItemDataInfo;

/// Describes an item in full. What it has nothing to say about takes no room.
class ItemDetails : public Component {
public:
    FIELDS(ItemDetails, infoGrid, nameText, intensifyText, purificationText, tipText, basic, wash, suit, SuitNameText,
           suitLines, skills)

    const ItemPointer& Data() const { return infoGrid->Data(); }
    /// None empties the view.
    void SetData(ItemPointer data, bool IsMine);

private:
    void ShowEquipment(const EquipmentData& item, const BagItemDataInfo& info, bool IsMine);

    Ref<UIBagGrid> infoGrid;
    Ref<Text> nameText, intensifyText, purificationText, tipText, SuitNameText;
    /// Their children are the lines that there can be.
    Ref<Object> basic, wash, suitLines, skills;
    Ref<Object> suit;
};

} // namespace game
