#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/records/Bags.h"

// The window that lists the chips in the current role's bag, one cell for each kind, and describes the chosen one. The
// first cell stands for no chip, which leaves room for 19 kinds.

namespace game {

class UIChipGrid final : public Component {
public:
    FIELDS(UIChipGrid, itemImage, numText, selectBorderImage)

    const ItemPointer& Data() const { return data_; }
    /// Shows the chip, or `emptyImage` if it is null.
    void SetData(ItemPointer data, std::shared_ptr<const Sprite> emptyImage = nullptr);
    void SetSelected(bool selected);

private:
    Ref<Image> itemImage;
    Ref<Text> numText;
    Ref<Object> selectBorderImage;
    ItemPointer data_;
};

class UIChipInBagPanel final : public Component {
public:
    FIELDS(UIChipInBagPanel, closeButton, grid, propnameText, proptipsText, noneImage)

    /// Frames the cell and describes its chip. Null chooses no cell.
    void SetCurChipGrid(const UIChipGrid* chosen);

    void OnCreated() override;
    void OnShown() override;

private:
    void UpdateChipInfo();

    Ref<Button> closeButton;
    /// The parent of the cells.
    Ref<Object> grid;
    Ref<Text> propnameText, proptipsText;
    std::shared_ptr<const Sprite> noneImage;
    std::vector<UIChipGrid*> chipGrids;
};

/// The screen for laying out chips before a battle. It has no content: chips can be collected, but not played.
class UIChipSelectPanel final : public Component {
public:
    FIELDS(UIChipSelectPanel)

    void UpdateChipInfo() {}
    void EnableChipSlots(bool) {}
};

} // namespace game
