#pragma once

#include "engine/base/Event.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/records/Bags.h"

#include <vector>

// The cell that shows one item: its picture, its count or strengthening level, its quality as the colour of the rim,
// and badges for worn, purified and new items. Templates make one with the part `ItemCell`:
//
//     Reward: {use: ItemCell, with: {type: GT_SystemCompensation}}

namespace game {

/// What a click on a cell does.
enum class GridType : int {
    /// Nothing.
    GT_INFO,
    /// A cell of the bag window, which handles `UIBagGrid::clicked`.
    GT_EQUIPMENT,
    GT_BAGITEM,
    /// Opens the item popup for one of the player's own items.
    GT_CalculateItem,
    /// A cell of the bag window.
    GT_STORAGEITEM,
    /// Both open the item popup for an item that is not the player's.
    GT_EXHIBITION,
    GT_SystemCompensation,
};
ENUM_NAMES(GridType, GT_INFO, GT_EQUIPMENT, GT_BAGITEM, GT_CalculateItem, GT_STORAGEITEM, GT_EXHIBITION,
           GT_SystemCompensation)

class UIBagGrid : public Component {
public:
    GridType gridType = GridType::GT_INFO;
    /// Raised by the cells of the bag window.
    Event<UIBagGrid&> clicked;

    FIELDS(UIBagGrid, gridType, filled, itemImage, qualityBorderImage, numText, qualityColors, selectBorderImage,
           delSelectImage, newImage, wornImage, purifiedImage)

    /// Returns the item object that lies in the place this cell shows, or null.
    const ItemPointer& Data() const { return data_; }
    /// Redraws the whole cell. Call it again after the item has changed.
    void SetData(ItemPointer data);

    const std::shared_ptr<const Sprite>& ItemSprite() const { return itemImage->sprite; }
    /// Replaces the picture until the next `SetData`. A cell without an item can show a currency this way.
    void SetImage(std::shared_ptr<const Sprite> sprite);
    /// Replaces the count until the next `SetData`.
    void SetNumText(std::string text);
    /// Shows or hides the "new" badge until the next `SetData`.
    void SetNew(bool isNew);

    void Select(bool selected);
    void DelSelect(bool marked);

    void OnCreated() override;

private:
    void OnPointerClick();
    void UpdateQualityColor();
    void UpdateFilled();

    /// Everything that an empty cell does not show.
    Ref<Object> filled;
    Ref<Image> itemImage, qualityBorderImage;
    Ref<Text> numText;
    /// By `Quality`, the plainest first.
    std::vector<Color> qualityColors;
    Ref<Object> selectBorderImage, delSelectImage, newImage, wornImage, purifiedImage;

    ItemPointer data_;
};

} // namespace game
