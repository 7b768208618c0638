#pragma once

#include "engine/scene/Object.h"
#include "game/items/Storage.h"
#include "game/items/screens/BagButtons.h"
#include "game/items/screens/UIBagGrid.h"

// The two blocks of 6 x 4 cells in the bag window: the bag's pages on the right, the storage's on the left. Each has a
// row of tabs, sells its next page behind a lock, and has a delete mode.
//
// In delete mode a click marks an item, and leaving the mode deletes the marked ones without a question. The marks
// refer to the items and not to the cells.

namespace game {

class ItemPages : public Component {
public:
    Ref<UIBagDelButton> deleteButton;

    FIELDS(ItemPages, deleteButton, tabButtons, bagItemGrid, GridTrans, deleteConfirmButton)

    /// Shows the first page with delete mode off. Called at every opening of the window.
    virtual void InitWithData();
    int CurTabIdx() const { return curTabIdx_; }
    /// Fills the cells from a tab, without making it the current one.
    void UpdateTab(int idx);
    bool IsDeleting() const { return deleteButton->Pressed(); }

    void OnCreated() override;

protected:
    /// `firstPageTab` is the index of the tab that shows the first page.
    ItemPages(BagType type, int firstPageTab) : type_(type), firstPageTab_(firstPageTab), curTabIdx_(firstPageTab) {}

    virtual ItemGrid ItemsOf(int idx) const = 0;
    virtual void OnBagTabClick(int idx);
    virtual void OnGridClick(UIBagGrid& grid) = 0;
    virtual void DeleteItems(const std::vector<ItemPointer>& marked) = 0;
    virtual void UpdateTabButtons();

    void ToggleDeleteMark(UIBagGrid& grid);
    /// Opens the count chooser for the item in the selected cell, if there is one.
    static void OfferMove(MoveDirection direction);

    std::vector<Ref<UIBagTab>> tabButtons;

private:
    void CreateCells();
    bool IsNextToBuy(int idx) const { return idx - firstPageTab_ == PageCount(type_); }
    void OnBagTabLockImageClick(int idx);
    void BuyPage(Price price);
    void OnDeleteModeToggled();
    void AddDeleteGrid(const UIBagGrid& grid) { marked_.push_back(grid.Data()); }
    void RemoveDeleteGrid(const UIBagGrid& grid) { std::erase(marked_, grid.Data()); }
    void ClearDeleteGrids() { marked_.clear(); }
    void ShowDeleteConfirmButton(bool isShow) { deleteConfirmButton->Owner()->SetActive(isShow); }

    /// The hidden cell that the others are copied from.
    Ref<UIBagGrid> bagItemGrid;
    Ref<Object> GridTrans;
    Ref<Button> deleteConfirmButton;

    BagType type_;
    int firstPageTab_;
    int curTabIdx_;
    /// Row by row.
    std::vector<Ref<UIBagGrid>> bagItemGrids_;
    std::vector<ItemPointer> marked_;
};

/// The bag: tab 0 is the story bag, tabs 1 to 4 are the role's pages, and the upgrade modes add a tab for what is worn.
class BagImageBorderRight final : public ItemPages {
public:
    static constexpr int kStoryTab = 0;
    static constexpr int kEquipmentTab = 10;

    BagImageBorderRight() : ItemPages(BagType::BT_BAG, 1) {}

    FIELDS_AFTER(ItemPages, BagImageBorderRight, equipmentTabButton, toStorageButton)

    void InitWithData() override;
    void ShowEquipmentTab(bool isShow) { equipmentTabButton->Owner()->SetActive(isShow); }
    void ShowToStorageButton(bool isShow) { toStorageButton->Owner()->SetActive(isShow); }

    void OnCreated() override;

private:
    ItemGrid ItemsOf(int idx) const override;
    void OnBagTabClick(int idx) override;
    void OnGridClick(UIBagGrid& grid) override;
    void DeleteItems(const std::vector<ItemPointer>& marked) override;
    void UpdateTabButtons() override;

    Ref<UIBagTab> equipmentTabButton;
    Ref<Button> toStorageButton;
};

/// The storage: tab 0 is its first page. It also shows the coin deposit.
class BagImageBorderStorage final : public ItemPages {
public:
    BagImageBorderStorage() : ItemPages(BagType::BT_STORAGE, 0) {}

    FIELDS_AFTER(ItemPages, BagImageBorderStorage, toBagButton, plusButton, minusButton, coinText)

    void InitWithData() override;
    void UpdateCoin();
    void ShowToBagButton(bool isShow) { toBagButton->Owner()->SetActive(isShow); }

    void OnCreated() override;

private:
    ItemGrid ItemsOf(int idx) const override;
    void OnBagTabClick(int idx) override;
    void OnGridClick(UIBagGrid& grid) override;
    void DeleteItems(const std::vector<ItemPointer>& marked) override;

    Ref<Button> toBagButton, plusButton, minusButton;
    Ref<Text> coinText;
};

} // namespace game
