#pragma once

#include "engine/ui/RectTransform.h"
#include "game/items/screens/UIBagGrid.h"

namespace game {

struct BagItemDataInfo;

/// Describes an item in full (the part `ItemDetails`). Sections without content are hidden and take no room.
class ItemDetails : public Component {
public:
    FIELDS(ItemDetails, infoGrid, nameText, intensifyText, purificationText, tipText, basic, wash, suit, SuitNameText,
           suitLines, skills, purifiedColor, unpurifiedColor)

    const ItemPointer& Data() const { return infoGrid->Data(); }
    /// Null empties the view. `unknown` hides the values, as the gamble store does.
    void SetData(ItemPointer data, bool IsMine, bool unknown = false);

private:
    void ShowEquipment(const EquipmentData& item, const BagItemDataInfo& info, bool IsMine, bool unknown);

    Ref<UIBagGrid> infoGrid;
    Ref<Text> nameText, intensifyText, purificationText, tipText, SuitNameText;
    /// Their children are the lines that there can be.
    Ref<Object> basic, wash, suitLines, skills;
    Ref<Object> suit;
    Color purifiedColor, unpurifiedColor;
};

/// The details column of the bag and store windows, which describes the selected item.
class BagImageBorderMiddle final : public Component {
public:
    FIELDS(BagImageBorderMiddle, details, scrolled, hint, unknown)

    /// Null shows the hint instead.
    void UpdateInfo(const ItemPointer& item);

private:
    Ref<ItemDetails> details;
    /// The content of the scroll view that holds the details.
    Ref<RectTransform> scrolled;
    Ref<Object> hint;
    /// Hides the values, as the gamble store does.
    bool unknown = false;
};

} // namespace game
