/*
 * Runs the two blocks of cells and keeps them in step with the shared action panel. `ItemPages`
 * holds the common flow: a tab click stores the index, recomputes the tab states and fills the
 * cells from `ItemsOf`, which each block answers from its own part of the saved game. The
 * overrides then set the action buttons to suit the tab or cell. The blocks also reach into each
 * other: a click in one hides the other's move button and is ignored while the other is in delete
 * mode.
 */
#include "game/items/screens/ItemPages.h"

#include "engine/scene/World.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/items/Inventory.h"
#include "game/items/ItemActions.h"
#include "game/items/screens/BagWindow.h"
#include "game/items/screens/UIBagPanel.h"
#include "game/items/screens/UIRightTabPanel.h"
#include "game/items/screens/UpgradePages.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(BagImageBorderRight, BagImageBorderStorage)

namespace {

constexpr int kColumns = BagTabData::BAG_TAB_COL_NUM;
constexpr int kCells = BagTabData::BAG_TAB_ROW_NUM * kColumns;

BagImageBorderRight& BagPages() {
    return *BagWindow().bagImageBorderRight;
}

BagImageBorderStorage& StoragePages() {
    return *BagWindow().bagImageBorderStorage;
}

void HideMoveButtons() {
    BagPages().ShowToStorageButton(false);
    StoragePages().ShowToBagButton(false);
}

// An index without a page gives an empty grid, so a tab beyond the pages shows blank cells and
// does not read out of range.
ItemGrid PageOrEmpty(const std::vector<BagTabData>& pages, int page) {
    return page >= 0 && page < int(pages.size()) ? pages[page].grids : ItemGrid();
}

/// Sets the action button for the selected cell after a switch to one of the role's pages.
void ShowActionFor(const UIBagGrid* selected) {
    if (!selected || selected->gridType != GridType::GT_EQUIPMENT)
        return ActionPanel().ShowUseButton(selected && selected->gridType == GridType::GT_BAGITEM);
    // An empty equipment slot counts as allowed, so the button is hidden only for a worn item that
    // `CanTakeOff` refuses.
    const bool canTakeOff = !selected->Data() || CanTakeOff(selected->Data()->enumType);
    ActionPanel().ShowUseButton(canTakeOff);
    if (canTakeOff) ActionPanel().SetUseButtonText(UseButtonText::UB_TAKEOFF);
}

} // namespace

// Cells and tabs

void ItemPages::OnCreated() {
    CreateCells();
    for (int idx = 0; idx < int(tabButtons.size()); ++idx) {
        // Numbers the pages from 1: tab 1 of the bag and tab 0 of the storage both read "1". The
        // bag's tab 0 gets "0" here, which `InitWithData` replaces with the story label.
        tabButtons[idx]->SetLabel(ToText(idx - firstPageTab_ + 1));
        tabButtons[idx]->clicked.Add(*this, [this, idx] { OnBagTabClick(idx); });
        tabButtons[idx]->lockClicked.Add(*this, [this, idx] { OnBagTabLockImageClick(idx); });
    }
    deleteButton->toggled.Add(*this, [this] { OnDeleteModeToggled(); });
    // Goes through the delete button, so confirming leaves the mode the same way as pressing that
    // button again.
    deleteConfirmButton->clicked.Add(*this, [this] { deleteButton->OnClick(); });
}

void ItemPages::CreateCells() {
    for (int number = 0; number < kCells; ++number) {
        UIBagGrid& cell = GetWorld()->InstanceOf(*bagItemGrid, GridTrans);
        // The guides find a cell by this name.
        cell.Owner()->name += ToText(number);
        cell.Owner()->SetActive(true);
        cell.clicked.Add(*this, [this](UIBagGrid& grid) { OnGridClick(grid); });
        bagItemGrids_.push_back(&cell);
    }
}

void ItemPages::InitWithData() {
    // The marks go first. If resetting the button ran `OnDeleteModeToggled`, marks that were still
    // held would be deleted as items.
    ClearDeleteGrids();
    deleteButton->SetPressed(false);
    deleteButton->Enable(true);
    ShowDeleteConfirmButton(false);
    // The qualified call skips the overrides, which would also change the action panel. `ItemsOf`
    // and `UpdateTabButtons` inside it still dispatch to the block.
    ItemPages::OnBagTabClick(firstPageTab_);
}

void ItemPages::UpdateTab(int idx) {
    const ItemGrid items = ItemsOf(idx);
    for (int number = 0; number < kCells; ++number) {
        // With four columns, cell 9 is row 2, column 1, both counted from 0.
        const ItemPointer& item = items[number / kColumns][number % kColumns];
        bagItemGrids_[number]->SetData(item);
        // Has to follow `SetData`, which clears the "new" mark.
        bagItemGrids_[number]->SetNew(BagWindow().seenItems.IsNew(item));
        // The marks are looked up by item, so they survive a refill that puts the item in another
        // cell.
        bagItemGrids_[number]->DelSelect(std::ranges::find(marked_, item) != marked_.end());
    }
    // The selected cell may hold a different item after the refill.
    BagWindow().UpdateDetails();
}

void ItemPages::OnBagTabClick(int idx) {
    curTabIdx_ = idx;
    UpdateTabButtons();
    UpdateTab(idx);
}

void ItemPages::UpdateTabButtons() {
    using enum UIBagTab::State;
    // The order of the tests matters. With two pages bought in the bag, tab 3 is for sale (3 - 1 =
    // 2), tab 4 is locked (3 > 2), and tabs 0 to 2 reach the later tests. In delete mode those are
    // blocked except for the current one.
    const auto stateOf = [this](int idx) {
        if (IsNextToBuy(idx)) return CanUnlock;
        if (idx - firstPageTab_ > PageCount(type_)) return Locked;
        if (idx == curTabIdx_) return Current;
        return IsDeleting() ? Blocked : Open;
    };
    for (int idx = 0; idx < int(tabButtons.size()); ++idx) tabButtons[idx]->SetState(stateOf(idx));
}

void ItemPages::OfferMove(MoveDirection direction) {
    const UIBagGrid* selected = BagWindow().CurBagGrid();
    if (!selected || !selected->Data()) return;
    BagWindow().ShowBagNumTweakPanel(true, selected->Data()->num, selected->Data(), selected->ItemSprite(), direction);
}

// Buying a page

void ItemPages::OnBagTabLockImageClick(int idx) {
    if (BagPages().IsDeleting() && StoragePages().IsDeleting()) return;
    const std::optional<Price> price = NextPagePrice(type_);
    // Pages are sold strictly in order, and there is nothing to ask when no price is given.
    if (!IsNextToBuy(idx) || !price) return;
    AskInBag(Format(Localization::TEXT_WHETHEREXTENDBAGTAB(), price->amount, GenCostTypeString(price->currency)),
             [this, price] { BuyPage(*price); });
}

void ItemPages::BuyPage(Price price) {
    // `price` only chooses the message here; the payment is left to `BuyNextPage`.
    if (!BuyNextPage(type_))
        return ShowBagMessage(price.currency == CurrencyType::CT_DIAMOND ? Localization::UI_DIAMONDNOTENOUGH()
                                                                         : Localization::UI_COINNOTENOUGH());
    UIManager::Inst().ShowDialogYesNoPanel(false);
    // The bought tab opens, and the one after it becomes the next for sale.
    UpdateTabButtons();
    // Its bill compares the price with the coins that are left.
    BagWindow().bagImageBorderStrengthen->UpdateStrengthenPanel();
    SavePurchase();
}

// Delete mode

void ItemPages::ToggleDeleteMark(UIBagGrid& grid) {
    // Keeps null out of `marked_`. A null mark would make `UpdateTab` show every empty cell as
    // marked.
    if (!grid.Data()) return;
    const bool wasMarked = std::ranges::count(marked_, grid.Data()) > 0;
    wasMarked ? RemoveDeleteGrid(grid) : AddDeleteGrid(grid);
    grid.DelSelect(!wasMarked);
}

void ItemPages::OnDeleteModeToggled() {
    const bool deleting = IsDeleting();
    ShowDeleteConfirmButton(deleting);
    UpdateTabButtons();
    HideMoveButtons();
    if (!deleting) {
        // `marked_` is emptied before the refill, so no cell is drawn as marked afterwards.
        // Leaving the mode without marks passes an empty list.
        DeleteItems(std::exchange(marked_, {}));
        UpdateTab(curTabIdx_);
    }
    // While a waiting item is being placed, the action buttons stay hidden even after delete mode
    // ends. Closing is held back only during delete mode.
    const bool offersActions = !deleting && !BagWindow().PickItem;
    ActionPanel().EnableCloseButton(!deleting);
    ActionPanel().ShowUseButton(offersActions);
    ActionPanel().EnableWeaponButton(offersActions);
    ActionPanel().ShowPackUpButton(offersActions);
}

// The bag

void BagImageBorderRight::OnCreated() {
    ItemPages::OnCreated();
    // This tab is not in `tabButtons`, so its click and its state are handled apart from the loops
    // of the base class.
    equipmentTabButton->clicked.Add(*this, [this] { OnBagTabClick(kEquipmentTab); });
    toStorageButton->clicked.Add(*this, [] {
        BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
        OfferMove(MoveDirection::MD_LEFT);
    });
}

void BagImageBorderRight::InitWithData() {
    ItemPages::InitWithData();
    tabButtons[kStoryTab]->SetLabel(Localization::TEXT_STORY());
    equipmentTabButton->SetLabel(Localization::TEXT_EQUIPMENT());
    ShowToStorageButton(false);
}

ItemGrid BagImageBorderRight::ItemsOf(int idx) const {
    GameProgressData& savedGame = *GameProgressData::Instance();
    const BagData& bag = *savedGame.CurrentBag();
    if (idx == kStoryTab) return savedGame.StoryBagItems.grids;
    // Tab 1 shows page 0, since tab 0 is the story bag.
    if (idx != kEquipmentTab) return PageOrEmpty(bag.tabs, idx - 1);
    // What is worn takes up the first two rows, and the remaining cells stay empty.
    return {ItemRow{bag.hat, bag.necklace, bag.ring, bag.handGuard},
            ItemRow{bag.clothes, bag.legGuard, bag.shoes, bag.weapon}};
}

void BagImageBorderRight::UpdateTabButtons() {
    ItemPages::UpdateTabButtons();
    equipmentTabButton->SetState(CurTabIdx() == kEquipmentTab ? UIBagTab::State::Current : UIBagTab::State::Open);
}

void BagImageBorderRight::OnBagTabClick(int idx) {
    ItemPages::OnBagTabClick(idx);
    // Neither story items nor worn ones can be deleted, so the mode cannot be entered from these
    // tabs.
    deleteButton->Enable(idx != kStoryTab && idx != kEquipmentTab);
    UIRightTabPanel& actions = ActionPanel();
    if (idx == kStoryTab) {
        actions.ShowUseButton(false);
        ShowToStorageButton(false);
    } else if (idx == kEquipmentTab) {
        actions.ShowUseButton(true);
        actions.EnablePutInButton(true);
        UIManager::Inst().JudgeBattleNewGuideProgress();
    } else {
        const bool picking = BagWindow().PickItem;
        // Passing null while picking hides the action button, whatever cell is selected.
        ShowActionFor(picking ? nullptr : BagWindow().CurBagGrid());
        actions.ShowPackUpButton(!picking);
    }
}

void BagImageBorderRight::OnGridClick(UIBagGrid& grid) {
    StoragePages().ShowToBagButton(false);
    if (StoragePages().IsDeleting()) return;
    const PanelType mode = BagWindow().bagType;
    const bool offersActions = grid.Data() && !IsDeleting();
    BagWindow().SetCurBagGrid(&grid);
    if (IsDeleting()) ToggleDeleteMark(grid);
    // Moving needs the storage to be open beside the bag, and story items cannot be moved there.
    ShowToStorageButton(offersActions && mode == PanelType::PT_STORAGE && CurTabIdx() != kStoryTab);

    UIRightTabPanel& actions = ActionPanel();
    actions.ShowPackUpButton(!IsDeleting());
    if (offersActions) actions.ShowUseButton(true);
    if (mode == PanelType::PT_BAG || mode == PanelType::PT_STORAGE) actions.SetUseButtonText(UseButtonText::UB_USE);
    UIManager::Inst().JudgeBattleNewGuideProgress();
}

void BagImageBorderRight::DeleteItems(const std::vector<ItemPointer>& marked) {
    Inventory().DeleteItems(marked);
}

// The storage

void BagImageBorderStorage::OnCreated() {
    ItemPages::OnCreated();
    const auto offerCoins = [](MoveDirection direction) {
        // The null item makes the chooser count coins, starting from the most that can move in
        // that direction.
        BagWindow().ShowBagNumTweakPanel(true, MovableCoins(direction), nullptr, nullptr, direction);
    };
    toBagButton->clicked.Add(*this, [] { OfferMove(MoveDirection::MD_RIGHT); });
    plusButton->clicked.Add(*this, [=] { offerCoins(MoveDirection::MD_LEFT); });
    minusButton->clicked.Add(*this, [=] { offerCoins(MoveDirection::MD_RIGHT); });
}

void BagImageBorderStorage::InitWithData() {
    ItemPages::InitWithData();
    ShowToBagButton(false);
    UpdateCoin();
}

void BagImageBorderStorage::UpdateCoin() {
    const GameProgressData* savedGame = GameProgressData::Instance();
    coinText->text = ToText(savedGame ? savedGame->StorageItems.coin_num : 0);
}

ItemGrid BagImageBorderStorage::ItemsOf(int idx) const {
    // No offset is needed, because the first page is tab 0.
    return PageOrEmpty(GameProgressData::Instance()->StorageItems.tabs, idx);
}

void BagImageBorderStorage::OnBagTabClick(int idx) {
    ItemPages::OnBagTabClick(idx);
    ActionPanel().ShowUseButton(false);
    ActionPanel().EnablePutInButton(false);
    ActionPanel().ShowPackUpButton(true);
}

void BagImageBorderStorage::OnGridClick(UIBagGrid& grid) {
    // Hidden before the early return, so the button is gone even when the click is otherwise
    // ignored.
    ShowToBagButton(false);
    if (BagPages().IsDeleting()) return;
    BagWindow().SetCurBagGrid(&grid);
    if (IsDeleting()) ToggleDeleteMark(grid);
    BagPages().ShowToStorageButton(false);
    ShowToBagButton(grid.Data() && !IsDeleting());
    ActionPanel().ShowUseButton(false);
    ActionPanel().ShowPackUpButton(!IsDeleting());
    UIManager::Inst().JudgeBattleNewGuideProgress();
}

void BagImageBorderStorage::DeleteItems(const std::vector<ItemPointer>& marked) {
    Inventory().DeleteItemsInStorage(marked);
}

} // namespace game
