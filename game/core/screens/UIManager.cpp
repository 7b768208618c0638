/*
 * Creates the interface's root and its panels for the current world, and afterwards switches them
 * on and off. Inst builds the manager in two steps, first the camera and the root, then the
 * panels, whose pointers are filled one after another. Apart from the activity window, the show
 * operations go through SetShown and then, where needed, hand the caller's arguments to the panel;
 * windows that pause hunger use ShowCounted, which also moves a shared counter. HideAllUIPanels,
 * Show and CloseWindows build on HideWindows and differ in what they do around it.
 */
#include "game/core/screens/UIManager.h"

#include "engine/base/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "engine/ui/RectTransform.h"
#include "game/battle/screens/UIBattleSettlementPanel.h"
#include "game/battle/screens/UIChipInBagPanel.h"
#include "game/battle/screens/UIDialogRevivePanel.h"
#include "game/battle/screens/UIExpPanel.h"
#include "game/battle/screens/UIPlayerBattleStatusPanel.h"
#include "game/characters/screens/UIExhibitionRole.h"
#include "game/characters/screens/UIRegister.h"
#include "game/core/save/PlayerSet.h"
#include "game/core/screens/Dialogs.h"
#include "game/core/screens/Notices.h"
#include "game/core/screens/UILoadingPanel.h"
#include "game/core/screens/UIUtil.h"
#include "game/devtools/screens/UITestPanel.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/player/Death.h"
#include "game/exploration/screens/JigsawPanelUI.h"
#include "game/exploration/screens/NewGuideuUI.h"
#include "game/exploration/screens/StoryPanels.h"
#include "game/exploration/screens/UIBack.h"
#include "game/exploration/screens/UIFloorSelectPanel.h"
#include "game/exploration/screens/UIJoystickPanel.h"
#include "game/exploration/screens/UIKeysPanel.h"
#include "game/exploration/screens/UILevelUpPanel.h"
#include "game/exploration/screens/UIMapPanel.h"
#include "game/exploration/screens/UIRadomEvent.h"
#include "game/exploration/screens/UISmallGame.h"
#include "game/exploration/screens/UITipWithTextAndImagePanel.h"
#include "game/items/screens/UIBagPanel.h"
#include "game/items/screens/UIItemInfoPanel.h"
#include "game/items/screens/UIItemRewardPanel.h"
#include "game/items/screens/UIRightTabPanel.h"
#include "game/items/screens/UpgradePages.h"
#include "game/net/StatAndAnalysisMgr.h"
#include "game/net/screens/StartNotices.h"
#include "game/net/screens/UIAboutPanel.h"
#include "game/net/screens/UIFeedbackPanel.h"
#include "game/net/screens/UIReconnectPanel.h"
#include "game/net/screens/UIRegisterOrLoginPanel.h"
#include "game/records/GameProgressData.h"
#include "game/records/GlobalDefinition.h"
#include "game/social/screens/HaterTaskUI.h"
#include "game/social/screens/SystemNotificationUI.h"
#include "game/social/screens/UIBarrageTextPanel.h"
#include "game/social/screens/UIDeadMessageAndFeePanel.h"
#include "game/social/screens/UIDialogHaterPanel.h"
#include "game/social/screens/UIIllustrationPanel.h"
#include "game/social/screens/UIIntegrated.h"
#include "game/social/screens/UIQuickTaskPanel.h"
#include "game/social/screens/UITalent2Panel.h"
#include "game/stores/screens/ActivityUI.h"
#include "game/stores/screens/UIDiamondAndCoinStorePanel.h"
#include "game/stores/screens/UIGamblePanel.h"
#include "game/stores/screens/UIMedicineAndEquipmentStorePanel.h"

namespace game {

bool UIManager::initialized = false;

// Can outlive the world whose panels it points to, so Inst checks UIRoot before handing it out.
static std::unique_ptr<UIManager> instance;

/// The panels are destroyed with their world, so a new world, as each test has, gets new ones.
UIManager& UIManager::Inst() {
    if (!instance || !instance->UIRoot) {
        initialized = false;
        // The instance is stored before its panels are made. A nested call of Inst during
        // MakePanels then finds the instance and its root, and returns the unfinished manager
        // instead of starting a second one. The constructor is private, which rules out
        // std::make_unique.
        instance.reset(new UIManager);
        instance->MakePanels();
        initialized = true;
    }
    return *instance;
}

// Creating the panels

static std::shared_ptr<const Template> LoadPanelTemplate(std::string_view name) {
    const std::string path = Path_Blueprint_UI + std::string(name);
    auto loaded = Resources::Load<Template>(path);
    // Throwing here lets the callers use the result without a null check, and names the path that
    // has to be added.
    if (!loaded) throw std::runtime_error("The package has no template " + path);
    return loaded;
}

/// Creates the camera that converts between the screen and the interface's world space. It draws nothing.
static void MakeUICamera() {
    Object& object = World::Current().Create("UICamera");
    object.SurviveScenes();
    // Half the screen's height, converted from canvas units to world units, so that the camera's
    // view is as high as the interface.
    object.Add<Camera>().halfHeight = Screen::kHeight / 2 / Canvas::kUnitsPerWorldUnit;
}

// Makes only what the panels depend on. UIRoot has to be set before MakePanels runs, since
// MakePanel uses it as the parent of each panel. The template may bring its own Canvas and
// CanvasGroup; they are added only if absent.
UIManager::UIManager() {
    MakeUICamera();
    Object& made = World::Current().Instance(LoadPanelTemplate("UIRoot")->Root());
    made.SurviveScenes();
    made.GetOrAdd<Canvas>();
    canvasGroup = &made.GetOrAdd<CanvasGroup>();
    UIRoot = &made;
}

void UIManager::MakePanels() {
// Expands to one assignment for each entry of the panel list, the same list that declares the
// classes and the fields of Panels. The class name becomes the string that MakePanel looks up. The
// cast from void* also works for a class that is only declared, and is valid because MakePanel
// returns a pointer to exactly that class.
#define PANEL(Class, field, path) field = static_cast<Class*>(MakePanel(#Class, path));
#include "game/core/screens/Panels.inc"
    LayoutAdjustment();
}

/// Stretches the panels over the screen. The item popup keeps the place that its template gives it.
void UIManager::LayoutAdjustment() {
    for (const auto& panel : UIRoot->Children())
        if (&*panel != itemInfoPanel->Owner()) UIUtil::FillParent(*panel);
    // MakePanel has switched on the root of each panel, so the test panel has to be switched off
    // again afterwards.
    testPanel->Owner()->SetActive(false);
}

/// Finds the class by its registered name, so that this file needs no header of a panel that it only creates.
void* UIManager::MakePanel(std::string_view className, std::string_view path) {
    const ComponentType* type = ComponentTypes::Find(className);
    if (!type) throw std::logic_error(std::string(className) + " is missing from REGISTER_COMPONENTS");
    Object& root = World::Current().Instance(LoadPanelTemplate(path)->Root(), UIRoot);
    const auto& components = root.Components();
    // Compares the type descriptors by address, so the component must be of exactly the named
    // class; one of a derived class is not found.
    const auto panel = std::ranges::find(components, type, [](const auto& component) { return component->Type(); });
    if (panel == components.end()) throw std::logic_error(Format("The root of {0} needs a {1}", path, className));
    // Turns the component pointer into the address of the concrete class, which can differ from
    // that of its Component base. Returning the component itself as void* would make the cast in
    // MakePanels wrong.
    void* record = type->toRecord(**panel);
    // The template may have been saved inactive. MakePanels stores the pointer only after this
    // function returns, so code that runs during the activation still finds this panel's field,
    // and those of later entries, null.
    root.SetActive(true);
    return record;
}

// Counting

void UIManager::SetUIOpenCnt(int count) {
    // Surplus hides are dropped, not remembered: hiding at 0 gives -1, which becomes 0, and the
    // next show counts to 1 as usual.
    uiOpenCnt_ = std::max(0, count);
}
void UIManager::ChangeUIOpenCnt(bool isShow) {
    SetUIOpenCnt(uiOpenCnt_ + (isShow ? 1 : -1));
}

// Showing and hiding

static void SetShown(const Component* panel, bool isShow) {
    // Sets only the object's own flag. The panel must already have been made, since its pointer is
    // followed unchecked.
    panel->Owner()->SetActive(isShow);
}

// The counter moves with each call, even if the panel already is in the wanted state: hiding a
// hidden window while another one is open takes the count from 1 to 0.
void UIManager::ShowCounted(const Component* panel, bool isShow) {
    SetShown(panel, isShow);
    ChangeUIOpenCnt(isShow);
}

// The tip and the barrage are hidden separately, because HideWindows covers neither.
void UIManager::HideAllUIPanels() {
    ShowJoystick(false);
    ShowKeysPanel(false);
    ShowPlayerBattleStatusPanel(false);
    ShowExpPanel(false);
    HideWindows();
    ShowTipPanel(false);
    quickTaskPanelUI->HideQuickTaskPanel();
    ShowBarrageTextPanelUI(false);
}

void UIManager::Show() {
    ShowJoystick(true);
    ShowKeysPanel(true);
    ShowExpPanel(true);
    ShowPlayerBattleStatusPanel(true);
    // Also hides the map, which is why the exploration screen comes back without it.
    HideWindows();
    ShowTipPanel(false);
    talent2Panel->Init();
    quickTaskPanelUI->ShowQuickTaskPanel();
    ShowBarrageTextPanelUI(PlayerSet::GetBarragePanel());
    // Has to come last: HideWindows would close the revive dialog again, and ShowJoystick(true)
    // would bring back the joystick that this call hides for a dead player.
    CheckDieStatus();
}

// Hides the windows without asking which are open. Eleven of these calls are counted, so the open
// count drops by up to 11 and stops at 0; a count of 2 ends at 0. A new window with a show
// operation belongs in this list, or it stays open through HideAllUIPanels, Show and CloseWindows.
// The tip is left to the callers, as CloseWindows lets it run out.
void UIManager::HideWindows() {
    ShowRightTabPanel(false);
    ShowBagPanel(false);
    ShowDialogStrengthenRefinePanel(false);
    ShowDialogYesNoPanel(false);
    ShowDialogOKPanel(false);
    ShowDialogHaterPanel(false);
    ShowDeadMessageAndFeePanel(false);
    ShowDialogRevivePanel(false);
    ShowItemInfoPanel(false);
    ShowStoryMessagePanel(false);
    ShowStoryDialogPanel(false);
    ShowPositionInfoPanel(false);
    ShowChipSelectPanel(false);
    ShowChipInBagPanel(false);
    ShowRegisterOrLoginPanel(false);
    ShowLoadingPanel(false);
    ShowBusyPanel(false);
    ShowReconnectPanel(false);
    ShowFeedbackPanel(false);
    ShowCheckUpdatePanel(false);
    ShowBattleSettlementPanel(false);
    ShowItemRewardPanel(false);
    ShowLevelUpPanel(false);
    ShowFloorSelectPanel(false);
    ShowAboutPanel(false);
    ShowMapPanel(false);
    ShowTalent2Panel(false);
    ShowTipWithTextAndImagePanel(false);
    ShowMedicineAndEquipmentStorePanel(false);
    ShowGamblePanel(false);
    ShowDiamondAndCoinStorePanel(false);
    ShowOutterBulletinPanel(false);
    ShowIllustrationPanel(false);
}

void UIManager::CloseWindows() {
    newGuideuUI->exploreGuide.Cancel();
    // These panels need their own Close, which does more than hiding. The settlement must be
    // closed before HideWindows, which would merely switch it off.
    battleSettlementPanel->Close();
    RadomEventUI->Close();
    haterTaskUI->Close();
    // The roots of these panels stay active, and their windows are the children.
    for (const Component* panel : std::initializer_list<const Component*>{
             BackUI, IntegratedUI, exhibitionRoleUI, activityUIPanel, SmallGameUI, jigsawPanelUI, systemNotificationUI})
        for (const auto& window : panel->Owner()->Children()) window->SetActive(false);
    IntegratedUI->achSharePanel->Owner()->SetActive(false);
    // The active flag tells whether the settings were open, so this has to happen before
    // HideWindows clears it.
    if (aboutPanel->Owner()->ActiveSelf()) aboutPanel->StoreSettings();
    mapPanel->ShowBigMap(false);
    HideWindows();
    // The loop above hides windows such as the activity window without counting them down, so the
    // counter is set outright once everything is closed.
    SetUIOpenCnt(0);
}

// Switches the panels directly instead of calling their show operations, which would reset state:
// ShowPlayerBattleStatusPanel(true) would leave battle mode, and ShowMapPanel(true) would close
// the big map. The open count does not change here either; callers such as ShowActivityUI do that
// themselves. The barrage follows the player's setting in both directions.
void UIManager::UIBagPanelShow(bool show) {
    ShowBarrageTextPanelUI(PlayerSet::GetBarragePanel());
    if (show) {
        quickTaskPanelUI->ShowQuickTaskPanel();
    } else {
        quickTaskPanelUI->HideQuickTaskPanel();
        // Ends a drag in progress, as the covered joystick can no longer be let go by the player.
        josystickPanel->OnEndDrag();
    }
    SetShown(josystickPanel, show);
    SetShown(playerBattleStatusPanel, show);
    using enum TutorialFlag;
    // Until both tutorial steps are finished the keys panel is left as it is, whether the others
    // are being shown or hidden.
    if (GameProgressData::TutorialFinished(TF_BATTLE_TUTORIAL_FINISHED) &&
        GameProgressData::TutorialFinished(TF_GUIDE_BackToRoom))
        SetShown(keysPanel, show);
    SetShown(mapPanel, show);
    SetShown(expPanel, show);
}

// Questions, messages, tips

/// A message can follow another in the same box, and must not be confirmed unread.
static void IgnoreDoubleTap() {
    World::Current().Get<Interface>().IgnoreDoubleTap();
}

void UIManager::ShowDialogYesNoPanel(bool isShow, std::string question, Callback yesCallback, Callback noCallback,
                                     std::string yesButtonText, std::string noButtonText) {
    SetShown(dialogYesNoPanel, isShow);
    // Hiding keeps the question, callbacks and labels, which is what lets RestoreDialogYesNoPanel
    // bring the same box back. A new question replaces all five values, so an omitted callback
    // clears the one before it.
    if (!isShow) return;
    IgnoreDoubleTap();
    dialogYesNoPanel->SetQuestion(std::move(question));
    dialogYesNoPanel->SetYesCallback(std::move(yesCallback));
    dialogYesNoPanel->SetNoCallback(std::move(noCallback));
    dialogYesNoPanel->SetYesButtonText(std::move(yesButtonText));
    dialogYesNoPanel->SetNoButtonText(std::move(noButtonText));
}
void UIManager::RestoreDialogYesNoPanel() {
    SetShown(dialogYesNoPanel, true);
}

void UIManager::ShowDialogOKPanel(bool isShow, std::string info, Callback okCallback, std::string okButtonText) {
    SetShown(dialogOKPanel, isShow);
    if (!isShow) return;
    IgnoreDoubleTap();
    dialogOKPanel->SetInfo(std::move(info));
    dialogOKPanel->SetOKCallback(std::move(okCallback));
    dialogOKPanel->SetOKButtonText(std::move(okButtonText));
}
// Shows the box with its last message and callback. Passing true to ShowDialogOKPanel instead
// would overwrite them with the defaults.
void UIManager::RestoreDialogOKPanel() {
    SetShown(dialogOKPanel, true);
}

bool UIManager::IsDialogOKShown() const {
    // Asks for the whole chain of parents, so a box under an inactive UIRoot does not count as
    // shown.
    return dialogOKPanel->Owner()->ActiveInHierarchy();
}

void UIManager::ShowTipPanel(bool isShow, std::string tip) {
    SetShown(tipPanel, isShow);
    // SetTip also restarts the panel's timer: a tip that replaces another after 2 seconds still
    // gets its full 3, so the panel is visible for 5 in total.
    if (isShow) tipPanel->SetTip(std::move(tip));
}
void UIManager::ShowBusyPanel(bool isShow) {
    SetShown(busyPanel, isShow);
}
void UIManager::ShowLoadingPanel(bool isShow, bool showReconnectButton) {
    SetShown(loadingPanel, isShow);
    if (!isShow) return;
    loadingPanel->SetInfo("");
    // UILoadingPanel hides its bar when the progress is 1 and the status line is empty, so going
    // back to 0 makes the bar reappear.
    loadingPanel->SetProgress(0);
    loadingPanel->ShowReconnectButton(showReconnectButton);
}

// The exploration screen

void UIManager::ShowJoystick(bool isShow) {
    SetShown(josystickPanel, isShow);
    if (!isShow) josystickPanel->OnEndDrag();
}
void UIManager::ShowKeysPanel(bool isShow) {
    SetShown(keysPanel, isShow);
}
void UIManager::ShowMapPanel(bool isShow) {
    SetShown(mapPanel, isShow);
    // The panel reopens with the big map closed, even if it was hidden while that was open.
    if (isShow) mapPanel->ShowBigMap(false);
}
void UIManager::ShowBarrageTextPanelUI(bool isShow) {
    SetShown(BarrageTextPanelUI, isShow);
}
// Since `isInBattle` defaults to false, a plain show also takes the panel out of battle mode. The
// energy is filled only on a show for battle.
void UIManager::ShowPlayerBattleStatusPanel(bool isShow, bool isInBattle) {
    SetShown(playerBattleStatusPanel, isShow);
    if (!isShow) return;
    playerBattleStatusPanel->UpdatePlayerInfo();
    playerBattleStatusPanel->SetIsInBattle(isInBattle);
    if (isInBattle) playerBattleStatusPanel->SetEnergyFull();
}
void UIManager::ShowExpPanel(bool isShow) {
    SetShown(expPanel, isShow);
}
void UIManager::ShowPositionInfoPanel(bool isShow) {
    SetShown(positionInfoPanel, isShow);
}
void UIManager::ShowLevelUpPanel(bool isShow) {
    SetShown(levelUpPanel, isShow);
    if (isShow) StatAndAnalysisMgr::ScreenVisit("level_up_panel");
}
void UIManager::ShowFloorSelectPanel(bool isShow) {
    SetShown(floorSelectPanel, isShow);
    if (isShow) StatAndAnalysisMgr::ScreenVisit("floor_select_panel");
}
void UIManager::ShowTipWithTextAndImagePanel(bool isShow, int ID) {
    SetShown(tipWithTextAndImagePanel, isShow);
    if (isShow) tipWithTextAndImagePanel->InitWithID(ID);
}
void UIManager::ShowStoryMessagePanel(bool isShow) {
    SetShown(storyMessagePanel, isShow);
}
void UIManager::ShowStoryDialogPanel(bool isShow) {
    SetShown(storyDialogPanel, isShow);
}

// Start-up, account and settings

void UIManager::ShowRegisterOrLoginPanel(bool isShow) {
    SetShown(registerOrLoginPanel, isShow);
    if (isShow) registerOrLoginPanel->ShowInputPanel(false, false);
}
void UIManager::ShowReconnectPanel(bool isShow) {
    SetShown(reconnectPanel, isShow);
}
void UIManager::ShowFeedbackPanel(bool isShow) {
    ShowCounted(feedbackPanel, isShow);
    if (isShow) StatAndAnalysisMgr::ScreenVisit("feedback_panel");
}
void UIManager::ShowAboutPanel(bool isShow) {
    ShowCounted(aboutPanel, isShow);
    if (isShow) StatAndAnalysisMgr::ScreenVisit("about_panel");
}
void UIManager::ShowCheckUpdatePanel(bool isShow, std::string newVersion, std::string url) {
    SetShown(checkUpdatePanel, isShow);
    if (!isShow) return;
    checkUpdatePanel->SetURL(std::move(url));
    checkUpdatePanel->SetInfoText(std::move(newVersion));
    StatAndAnalysisMgr::ScreenVisit("check_update_panel");
}
void UIManager::ShowOutterBulletinPanel(bool isShow, std::string content) {
    SetShown(outterBulletinPanel, isShow);
    if (isShow) outterBulletinPanel->SetBulletin(std::move(content));
}

// Items

void UIManager::ShowBagPanel(bool isShow, PanelType panelType, bool pickItem, ItemPointer data, Object* box) {
    if (isShow) {
        bagPanel->bagType = panelType;
        StatAndAnalysisMgr::ScreenVisit("bag_panel", EnumName(panelType));
        if (IsUpgradeMode(panelType)) rightTabPanel->EnablePutInButton(true);
    }
    // These are set on hiding too: the defaults then drop the waiting item and its box. They
    // precede SetShown so that the panel already has them when it is switched.
    bagPanel->PickItem = pickItem;
    bagPanel->PickedData = std::move(data);
    bagPanel->Box = box;
    SetShown(bagPanel, isShow);
    // While room is being made for an item, the use, weapon and pack-up buttons are off. Closing
    // with the default `pickItem` turns them on again.
    rightTabPanel->ShowUseButton(!pickItem);
    rightTabPanel->EnableWeaponButton(!pickItem);
    rightTabPanel->ShowPackUpButton(!pickItem);
}
void UIManager::ShowRightTabPanel(bool isShow) {
    ShowCounted(rightTabPanel, isShow);
}
void UIManager::ShowDialogStrengthenRefinePanel(bool isShow) {
    SetShown(dialogStrengthenRefinePanel, isShow);
}
void UIManager::ShowItemInfoPanel(bool isShow, ItemPointer data, bool autoDisappear, bool IsMine) {
    SetShown(itemInfoPanel, isShow);
    if (!isShow) return;
    itemInfoPanel->Init(std::move(data), autoDisappear, IsMine);
    StatAndAnalysisMgr::ScreenVisit("item_info_panel");
}
void UIManager::ShowItemRewardPanel(bool isShow, ItemPointer data) {
    SetShown(itemRewardPanel, isShow);
    if (!isShow) return;
    itemRewardPanel->SetData(std::move(data));
    StatAndAnalysisMgr::ScreenVisit("item_reward_panel");
}
void UIManager::ShowChipSelectPanel(bool isShow) {
    SetShown(chipSelectPanel, isShow);
}
void UIManager::ShowChipInBagPanel(bool isShow) {
    SetShown(chipInBagPanel, isShow);
}

// Battle and death

void UIManager::ShowBattleSettlementPanel(bool isShow, int exp, int coin, ItemPointer data, int haterCoin) {
    ShowCounted(battleSettlementPanel, isShow);
    if (!isShow) return;
    battleSettlementPanel->SetData(std::move(data));
    battleSettlementPanel->SetExp(exp);
    battleSettlementPanel->SetCoin(coin);
    battleSettlementPanel->SetHaterCoin(haterCoin);
    StatAndAnalysisMgr::ScreenVisit("battle_settlement_panel");
}
void UIManager::ShowDialogRevivePanel(bool isShow, Callback reviveCallback, Callback haterCallback,
                                      Callback haterWithTaskCallback) {
    ShowCounted(dialogRevivePanel, isShow);
    if (!isShow) return;
    // Death can interrupt a drag, so the joystick is released before the player has to choose.
    josystickPanel->OnEndDrag();
    dialogRevivePanel->SetReviveCallback(std::move(reviveCallback));
    dialogRevivePanel->SetHaterCallback(std::move(haterCallback));
    dialogRevivePanel->SetHaterWithTaskCallback(std::move(haterWithTaskCallback));
    StatAndAnalysisMgr::ScreenVisit("dialog_revive_panel");
}
void UIManager::ShowDeadMessageAndFeePanel(bool isShow, DeadMessageAndFeeType type) {
    ShowCounted(deadMessageAndFeePanel, isShow);
    if (!isShow) return;
    deadMessageAndFeePanel->SetType(type);
    StatAndAnalysisMgr::ScreenVisit("dead_message_and_fee_panel", EnumName(type));
}
void UIManager::ShowDialogHaterPanel(bool isShow, std::string info, Callback okCallback, std::string okButtonText) {
    SetShown(dialogHaterPanel, isShow);
    if (!isShow) return;
    dialogHaterPanel->SetInfo(std::move(info));
    dialogHaterPanel->SetOKCallback(std::move(okCallback));
    dialogHaterPanel->SetOKButtonText(std::move(okButtonText));
}

void UIManager::CheckDieStatus() {
    // Only an HP of exactly 0 leads to the question.
    if (BattleManager::Instance().playerInfo.curHP != 0) return;
    AskHowToGoOn();
    ShowJoystick(false);
}

// Progress and stores

void UIManager::ShowIllustrationPanel(bool isShow) {
    ShowCounted(illustrationPanel, isShow);
}
void UIManager::ShowTalent2Panel(bool isShow) {
    ShowCounted(talent2Panel, isShow);
    if (isShow) talent2Panel->Init();
}
/// Shows or hides the inner window; the panel's root stays active.
void UIManager::ShowActivityUI(bool isShow) {
    // Refreshes the content before the window becomes visible. Opening also hides the exploration
    // panels and raises the count, and closing reverses both. HideWindows leaves this operation
    // out; calling it there with false would show the exploration panels again.
    if (isShow) activityUIPanel->Update();
    if (Object* window = activityUIPanel->ActivityPanelUI) window->SetActive(isShow);
    UIBagPanelShow(!isShow);
    ChangeUIOpenCnt(isShow);
}
void UIManager::ShowMedicineAndEquipmentStorePanel(bool isShow) {
    ShowCounted(medicineAndEquipmentStorePanel, isShow);
}
void UIManager::ShowGamblePanel(bool isShow) {
    ShowCounted(gamblePanel, isShow);
}
void UIManager::ShowDiamondAndCoinStorePanel(bool isShow, bool showOtherUIsAfterHide) {
    // Set before the panel is switched and on hiding as well, so the value of the closing call is
    // the one in force when the window goes away.
    diamondAndCoinStorePanel->ShowOtherUIsAfterHide = showOtherUIsAfterHide;
    ShowCounted(diamondAndCoinStorePanel, isShow);
}

} // namespace game
