/*
 * Fills the list of items the role would keep and carries out the return to the hall. The list
 * takes the kept items, pads or cuts them to Count and lays them out in lines of cells.
 * BackToMainCity closes the panels, changes the level and only then removes items from the bag.
 */
#include "game/exploration/screens/BackUI.h"

#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/screens/UIBack.h"
#include "game/items/Inventory.h"
#include "game/items/screens/ItemIntake.h"
#include "game/items/screens/UIBagGrid.h"
#include "game/items/screens/UIBagPanel.h"

namespace game {

REGISTER_COMPONENTS(UIBack, BackUI, BackUIItemLineControl, BackUIItemScroRect)

void BackUIItemScroRect::LoadData(int Count) {
    items_ = ItemsForHall();
    items_.resize(std::size_t(Count));
    // Rounds up, so 11 items take 3 lines and 0 items take none.
    Fill((Count + DataLineCount - 1) / DataLineCount);
}

void BackUIItemScroRect::LoadRow(Object& row, int index) {
    row.Get<BackUIItemLineControl>()->LoadData(items_, index);
}

void BackUIItemLineControl::LoadData(const std::vector<ItemPointer>& items, int line) {
    std::size_t item = std::size_t(line * MaxItemCount);
    for (UIBagGrid* cell : Owner()->GetAllBelow<UIBagGrid>(true)) {
        cell->SetData(item < items.size() ? items[item] : nullptr);
        ++item;
    }
}

void BackUI::OnCreated() {
    BackBtn->clicked.Add(BackToMainCity);
    CancleBtn->clicked.Add(CancleBack);
}

void BackUI::LoadData(int Count) {
    backUIItemScroRect->LoadData(Count);
    emptyNote->SetActive(Count == 0);
}

void BackUI::CancleBack() {
    UIManager::Inst().BackUI->Hide();
}

void BackUI::BackToMainCity() {
    const int floor = GameProgressData::Instance()->CurrentRole()->curFloor;
    if (floor == 0) return;

    UIManager& ui = UIManager::Inst();
    ui.ShowBagPanel(false);
    ui.ShowRightTabPanel(false);
    ui.ShowJoystick(true);
    ui.ShowKeysPanel(true);
    ui.BackUI->Hide();

    // ChangeLevel saves the old floor. Dropping the items first would leave a save without the card on that floor.
    GlobalInstance::Instance()->ChangeLevel(floor, 0);
    // Empties the panel's waiting slot in any case, so an item that is not kept is dropped here
    // with the rest.
    const ItemPointer waiting = std::exchange(ui.bagPanel->waiting, {}).item;
    Inventory().DeleteUnpurifiedItems();
    // The card has left a cell free.
    if (waiting && Inventory::IsKept(*waiting)) Inventory().PutIntoEmptyBagCell(waiting);
    ui.JudgeBattleNewGuideProgress();
}

} // namespace game
