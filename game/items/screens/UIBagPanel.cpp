/*
 * Runs the bag window. Each opening clears the selection, resets the pages, shows those of the
 * current mode and applies the worn equipment to the role. Selecting goes through `SetCurBagGrid`,
 * which ends in `UpdateDetails`, so the details column and the action buttons follow the selected
 * cell. Cells do not notice changes in their items, so code that moves items has to call
 * `UpdateItems`. In pick mode `EndPickMode` tries to store the waiting item before it asks about
 * it again, and it has to run before the window is hidden.
 */
#include "game/items/screens/UIBagPanel.h"

#include "game/battle/screens/UIPlayerBattleStatusPanel.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/items/Inventory.h"
#include "game/items/screens/BagImageBorderLeft.h"
#include "game/items/screens/BagTweakNumPanel.h"
#include "game/items/screens/BagWindow.h"
#include "game/items/screens/ItemDetails.h"
#include "game/items/screens/ItemIntake.h"
#include "game/items/screens/ItemPages.h"
#include "game/items/screens/UIItemInfoPanel.h"
#include "game/items/screens/UIRightTabPanel.h"
#include "game/items/screens/UpgradePages.h"
#include "game/records/GlobalDefinition.h"

namespace game {

REGISTER_COMPONENTS(UIBagPanel)

namespace {

// Modes without a title of their own, `PT_WEAPON` among them, get the title of the bag.
const std::string& TitleOf(PanelType mode) {
    switch (mode) {
    case PanelType::PT_PURIFY:
        return Localization::UI_PURIFY_TOP();
    case PanelType::PT_STRENGTHEN:
        return Localization::UI_STRENGTHEN_TOP();
    case PanelType::PT_REFINE:
        return Localization::UI_REFINE_TOP();
    case PanelType::PT_STORAGE:
        return Localization::UI_STORAGE_TOP();
    default:
        return Localization::UI_BAG_TOP();
    }
}

// The type of the pointer decides which component is looked for, so a new page needs only its
// member and one call.
template <class Page> void Find(Page*& page, const Object& window) {
    page = window.GetBelow<Page>(true);
}

} // namespace

// Opening and closing

void UIBagPanel::OnCreated() {
    Find(bagImageBorderLeft, *Owner());
    Find(bagImageBorderMiddle, *Owner());
    Find(bagImageBorderRight, *Owner());
    Find(bagImageBorderStorage, *Owner());
    Find(bagImageBorderStrengthen, *Owner());
    Find(bagImageBorderRefine, *Owner());
    Find(bagImageBorderPurify, *Owner());
    Find(bagTweakNumPanel, *Owner());
}

void UIBagPanel::OnShown() {
    // Every panel is shown once while the UIManager creates it.
    if (!UIManager::initialized) return;
    // `PickItem` has to be set before the window is shown, because the hint is switched here and
    // not when the flag changes.
    pickHint->SetActive(PickItem);
    // The popup would cover the equipment slots. The details column shows the waiting item instead.
    if (PickItem) UIManager::Inst().ShowItemInfoPanel(false);
    InitWithData();
    UpdatePlayerInfo();
    GameProgressData& savedGame = *GameProgressData::Instance();
    GlobalVariables::Instance().ResetProjectionAvatar(savedGame.CurrentRole()->avatarData, savedGame.CurrentRoleIdx,
                                                      true);
}

// Ends pick mode, so the next opening is an ordinary one unless its caller sets `PickItem` again.
// Whoever closes the window must therefore test the flag beforehand.
void UIBagPanel::OnHidden() {
    PickItem = false;
    ShowBagNumTweakPanel(false);
    if (UIManager::initialized) seenItems.MarkAllSeen();
}

void UIBagPanel::InitWithData() {
    // Dropping the selection first keeps a cell of the last opening from staying highlighted, and
    // lets the details column show `PickedData`.
    SetCurBagGrid(nullptr);
    bagImageBorderLeft->InitWithData();
    bagImageBorderPurify->InitWithData();
    bagImageBorderStrengthen->InitWithData();
    bagImageBorderRight->InitWithData();
    bagImageBorderRefine->InitWithData();
    bagImageBorderStorage->InitWithData();
    ActionPanel().EnableCloseButton(true);
    // `ShowMode` has no page for `PT_WEAPON` and would hide all five pages on the left.
    if (bagType != PanelType::PT_WEAPON) ShowMode();
}

void UIBagPanel::ShowMode() {
    using enum PanelType;
    bagImageBorderLeft->Owner()->SetActive(bagType == PT_BAG);
    bagImageBorderPurify->Owner()->SetActive(bagType == PT_PURIFY);
    bagImageBorderStrengthen->Owner()->SetActive(bagType == PT_STRENGTHEN);
    bagImageBorderRefine->Owner()->SetActive(bagType == PT_REFINE);
    bagImageBorderStorage->Owner()->SetActive(bagType == PT_STORAGE);

    bagImageBorderRight->ShowEquipmentTab(IsUpgradeMode(bagType));
    // An upgrade slot shows the same object as the bag cell it was chosen from, so the upgrade
    // modes do not offer deletion.
    bagImageBorderRight->deleteButton->Owner()->SetActive(!IsUpgradeMode(bagType));
    ActionPanel().ShowBagButton(bagType == PT_BAG);
    ActionPanel().SetIntroText(TitleOf(bagType));
}

// What is shown

void UIBagPanel::SetCurBagGrid(UIBagGrid* grid) {
    // The old cell is deselected before the new one is selected, so choosing the same cell twice
    // leaves it highlighted.
    if (curBagGrid_) curBagGrid_->Select(false);
    curBagGrid_ = grid;
    if (grid) {
        grid->Select(true);
        // `SetNew` lasts only until the next `SetData`. `MarkSeen` keeps the badge from coming
        // back when the cell is redrawn.
        grid->SetNew(false);
        seenItems.MarkSeen(grid->Data());
    }
    UpdateDetails();
}

ItemPointer UIBagPanel::SelectedItem() const {
    return curBagGrid_ ? curBagGrid_->Data() : nullptr;
}

void UIBagPanel::UpdateItems() {
    bagImageBorderLeft->InitWithData();
    // Passing the tab that is already open redraws its cells without moving the player to another
    // tab.
    bagImageBorderRight->UpdateTab(bagImageBorderRight->CurTabIdx());
    bagImageBorderStorage->UpdateTab(bagImageBorderStorage->CurTabIdx());
}

void UIBagPanel::UpdateDetails() {
    // The waiting item is described only while no cell is selected. A selected empty cell passes
    // null and does not fall back to `PickedData`.
    bagImageBorderMiddle->UpdateInfo(curBagGrid_ ? curBagGrid_->Data() : PickedData);
    // This also holds for a selected cell that is empty, which has nothing to move either.
    if (!SelectedItem()) {
        bagImageBorderRight->ShowToStorageButton(false);
        bagImageBorderStorage->ShowToBagButton(false);
    }
    ActionPanel().UpdateButtons();
}

void UIBagPanel::UpdatePlayerInfo() {
    BattleManager& scene = BattleManager::Instance();
    // One total serves both the role and the player page. It is applied first, because the page is
    // drawn from the `playerInfo` that it changes.
    const EquipmentTotal total = GetEquipAttributes(GameProgressData::Instance()->CurrentRoleIdx);
    ApplyEquipment(scene.playerInfo, total);
    UIManager::Inst().playerBattleStatusPanel->UpdateHP();
    bagImageBorderLeft->UpdatePlayerInfo(scene.playerInfo, total);
    // The scene may have no player object. `playerInfo` is brought up to date even then.
    if (scene.player) scene.player->UpdateBattlePower();
}

void UIBagPanel::ShowBagNumTweakPanel(bool isShow, int num, ItemPointer item, std::shared_ptr<const Sprite> sprite,
                                      MoveDirection dir) {
    // The panel is filled before it appears. When it is being hidden, the other arguments are
    // ignored.
    if (isShow) bagTweakNumPanel->Init(num, std::move(item), std::move(sprite), dir);
    bagTweakNumPanel->Owner()->SetActive(isShow);
}

// Pick mode

void UIBagPanel::EndPickMode() {
    // Storing comes first, because success empties `waiting`, which the question is about.
    PutPickedItemInAndDestroyBox();
    AskAboutWaitingItem();
}

void UIBagPanel::PutPickedItemInAndDestroyBox() {
    // If no cell is free, `PickedData`, `waiting` and the box all stay as they are, so the
    // question can be asked again.
    if (!PickedData || !Inventory().PutIntoEmptyBagCell(PickedData)) return;
    PickedData = nullptr;
    waiting = {};
    if (Box) Box->DestroyAfter(BoxDisappearTime);
}

} // namespace game
