#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/records/Bags.h"

// The quick-use bar of the battle screen: four slots, and above them a list of all other medicines and mushrooms in the
// bag. A short tap on a slot or a cell of the list uses its item, a long press explains it, and a drag arranges the
// bar. QuickUseBar holds the rules of the arrangement.
//
// The panel redraws itself from the saved game each time it is shown. The fight hides it while an item is thrown, which
// is how the counts are updated after a use.

namespace game {

class UIPropBarPanel;

/// A slot of the bar or a cell of the list. It follows one finger at a time and ignores further ones.
class UIPropBarGrid final : public Component, public PointerHandler {
public:
    FIELDS(UIPropBarGrid, itemImage, numText)

    void Init(UIPropBarPanel& panel, bool isOnBottomBar, int idx);
    bool IsOnBottomBar() const { return isOnBottomBar_; }
    int Idx() const { return idx_; }

    /// A display copy whose `num` counts all units in the bag, or null.
    const ItemPointer& Data() const { return data_; }
    /// Only changes what is shown and used. The tutorial places its demonstration items with it.
    void SetData(ItemPointer data);

    bool Handles(PointerAction action) const override { return action != PointerAction::Click; }
    void Handle(PointerAction action, const PointerEvent& event) override;

private:
    void OnPointerDown(const PointerEvent& event);
    void OnPointerUp();
    void OnBeginDrag();
    void OnEndDrag();
    void MoveDragIcon(glm::vec2 pointer);

    Ref<Image> itemImage;
    Ref<Text> numText;

    UIPropBarPanel* panel_ = nullptr;
    bool isOnBottomBar_ = false;
    int idx_ = 0;
    ItemPointer data_;
    /// The finger that this slot follows, from its press to the end of its tap or drag.
    std::optional<int> pointer_;
    double DownTime = 0;
    bool IsDrag = false;
    Ref<Object> dragIcon;

    friend class UIPropBarPanel;
};

/// The background of the list. Dropping a bar slot on it takes the item off the bar.
class DropPropSelectGrid final : public Component, public PointerHandler {
public:
    FIELDS(DropPropSelectGrid)

    bool Handles(PointerAction action) const override { return action == PointerAction::Drop; }
    void Handle(PointerAction action, const PointerEvent& event) override;
};

class UIPropBarPanel final : public Component {
public:
    static constexpr int PAGE_ROW_CNT = 3, PAGE_COL_CNT = 8;
    static constexpr int PAGE_ITEM_CNT = PAGE_ROW_CNT * PAGE_COL_CNT;

    /// The cells of the list and the slots of the bar. Both are empty until the panel is first shown.
    std::vector<UIPropBarGrid*> ItemList, BottomItem;

    FIELDS(UIPropBarPanel, bar, backgroundTopImage, upButton, nextButton, previousButton, nameText, descText,
           itemCellTemplate, tipBubble, tipText, dragIconTemplate)

    bool IsPropSelectPanelVisible() const;
    void ShowPropSelectPanel(bool isShow);

    void OnCreated() override;
    void OnShown() override;

private:
    friend class DropPropSelectGrid;
    friend class UIPropBarGrid;

    void UpdateGridInfo();
    /// Rebuilds the list from the bag and shows its first page.
    void InitSelectGrid();
    void UpdateGridPage(int page);
    void OnUpButtonClick();

    /// Handles the drop of a drag on a slot or cell. A null target is the background of the list.
    void Drop(const PointerEvent& event, const UIPropBarGrid* target);
    void SwapPropBarGridData(int srcIdx, int destIdx);
    void MoveGridDataFromPropBarToPropSelectPanel(int srcIdx);
    void MoveGridDataFromPropSelectPanelToPropBar(int srcIdx, int destIdx);
    /// Shows the name and the description of the grid's item.
    void Explain(const UIPropBarGrid& grid);
    /// Returns false if the item was refused because the player is frozen.
    bool Use(const BagItemData& item);

    /// The parent of the four slots.
    Ref<Object> bar;
    /// The list with all that belongs to it.
    Ref<Object> backgroundTopImage;
    Ref<Button> upButton, nextButton, previousButton;
    /// Explain the cell that was pressed last.
    Ref<Text> nameText, descText;
    Ref<UIPropBarGrid> itemCellTemplate;
    /// Explains a slot of the bar while it is held.
    Ref<Object> tipBubble;
    Ref<Text> tipText;
    Ref<Image> dragIconTemplate;

    std::vector<ItemPointer> listed_;
    int curPageIdx = 0;
};

} // namespace game
