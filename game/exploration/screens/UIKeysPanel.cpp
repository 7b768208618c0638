/*
 * Connects the buttons of the exploration screen to the panels they open and decides which of them
 * are visible. OnCreated binds the handlers; after that, control enters through clicks, through
 * OnShown, which derives the visible buttons from the finished tutorials, and through OnFrame,
 * which keeps the developer tools in step with developer mode. Several handlers also ask the
 * battle guide to judge its progress, so that opening a panel can count as a step of a tutorial.
 * The shared state is the set of tutorial flags in GameProgressData, which is read here and in two
 * places also written.
 */
#include "game/exploration/screens/UIKeysPanel.h"

#include "engine/base/DeveloperMode.h"
#include "engine/scene/Object.h"
#include "game/battle/BattleControl.h"
#include "game/battle/screens/UIBattle.h"
#include "game/battle/screens/UIPropBarPanel.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/screens/NewGuideuUI.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/records/GameProgressData.h"
#include "game/social/screens/HaterTaskUI.h"
#include "game/social/screens/SystemNotificationUI.h"
#include "game/social/screens/UIIntegrated.h"
#include "game/social/screens/UIQuickTaskPanel.h"

namespace game {

REGISTER_COMPONENTS(UIKeysPanel)

namespace {

UIManager& UI() {
    return UIManager::Inst();
}

constexpr auto Finished = GameProgressData::TutorialFinished;

// Once the given tutorial is finished, a click leaves the guide alone and just opens the panel.
void AdvanceGuideUnless(TutorialFlag explained) {
    if (!Finished(explained)) UI().JudgeBattleNewGuideProgress();
}

// What the buttons open

void OnTalentButtonClick() {
    UI().ShowTalent2Panel(true);
    UI().UIBagPanelShow(false);
    AdvanceGuideUnless(TutorialFlag::TF_GUIDE_TALENT);
}

void OnIntegratedButtonClick() {
    UI().IntegratedUI->OpenIntegrated();
    UI().ChangeUIOpenCnt(true);
    AdvanceGuideUnless(TutorialFlag::TF_GUIDE_ACHIEVEMNT);
}

void OnIllustrationButtonClick() {
    UI().ShowIllustrationPanel(true);
    UI().UIBagPanelShow(false);
}

void ShowSystemMessagePanel() {
    UI().systemNotificationUI->Show(true);
    // Opening the messages counts as seeing them, so the red dot goes out at once.
    UI().keysPanel->ShowSystemMessagePointImg(false);
}

// The developer's shortcuts.

void OnReturnCardButtonClick() {
    Inventory().PutIntoEmptyBagCell(GenerateBagItemDataWithID(EnumID::Card_ReturnCard_ID));
}

void OnKillMonsterBtnClick() {
    // Without a battle field there is nothing to kill, and the click does nothing.
    if (BattleControl* battle = GlobalInstance::Instance()->battleField) battle->KillMonsrer();
}

void OnTestButtonClick() {
    UIBattle& battleScreen = *UI().BattleUI;
    // Toggles by the panel's real state instead of a flag of its own, so it stays right when other
    // code has opened or closed the panel.
    battleScreen.ShowPropBarPanel(!battleScreen.propBarPanel->Owner()->ActiveInHierarchy());
}

void ShowActivityPanel() {
    UI().ShowActivityUI(true);
}

} // namespace

void UIKeysPanel::OnCreated() {
    // Puts the click sound in front of the action. The action is moved into the stored handler,
    // because the parameter is gone by the time of a click.
    const auto onClick = [this](Button* button, Callback open) {
        button->clicked.Add(*this, [open = std::move(open)] {
            BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
            open();
        });
    };
    onClick(rightTabButton, [this] { OnRightTabButtonClick(); });
    onClick(interactButton, [this] { OnInteractButtonClick(); });
    onClick(talentButton, OnTalentButtonClick);
    onClick(haterTaskButton, [] { UI().haterTaskUI->OpenHaterTaskPanel(); });
    onClick(integratedButton, OnIntegratedButtonClick);
    onClick(storeButton, [] { UI().ShowDiamondAndCoinStorePanel(true, true); });
    onClick(ActivityBtn, ShowActivityPanel);
    onClick(SetBtn, [] { UI().ShowAboutPanel(true); });
    onClick(returnCardButton, OnReturnCardButtonClick);
    onClick(killButton, OnKillMonsterBtnClick);
    onClick(testButton, OnTestButtonClick);
    // These two are bound directly and not through onClick, so no click sound is played for them
    // here.
    illustrationButton->clicked.Add(*this, OnIllustrationButtonClick);
    SystemMessageBtn->clicked.Add(*this, ShowSystemMessagePanel);
    // Stays hidden until ShowInteractButton(true) is called.
    Show(interactButton, false);
}

void UIKeysPanel::OnShown() {
    // UpdateKeysStatus dereferences the saved game, so it may run only when there is one.
    if (GameProgressData::Instance()) UpdateKeysStatus();
}

void UIKeysPanel::OnFrame(float) {
    Show(developerTools, DeveloperMode::On());
    if (DeveloperMode::On()) UIOpenCntText->text = ToText(UI().UIOpenCnt());
}

// Clicks

void UIKeysPanel::OnRightTabButtonClick() {
    UI().ShowRightTabPanel(true);
    UI().ShowBagPanel(true, PanelType::PT_BAG);
    UI().UIBagPanelShow(false);
    // While this tutorial is unfinished, the guide takes over after a short pause instead of the
    // keys panel being shown.
    if (Finished(TutorialFlag::TF_GUIDE_BackToRoom))
        UI().ShowKeysPanel(true);
    else
        StartRoutine(AdvanceGuide());
}

// Closes the guide's hole first and judges the progress 0.3 seconds later, without blocking the
// frames in between.
Routine UIKeysPanel::AdvanceGuide() {
    UI().newGuideuUI->CloseHole();
    co_await Seconds(0.3f);
    UI().JudgeBattleNewGuideProgress();
}

void UIKeysPanel::OnInteractButtonClick() {
    // Runs a copy, because the action may replace or clear the callback.
    const Callback interact = InteractCallback;
    // With no action set, the guide isn't judged either.
    if (!interact) return;
    interact();
    UI().JudgeBattleNewGuideProgress();
}

// Showing and hiding buttons

void UIKeysPanel::Show(Object* object, bool isShow) {
    object->SetActive(isShow);
}
void UIKeysPanel::Show(const Component* button, bool isShow) {
    button->Owner()->SetActive(isShow);
}

// Showing the button is also the moment when the level-up guide may start. Hiding it, or having no
// saved game or role, ends the method after the switch.
void UIKeysPanel::ShowInteractButton(bool isShow) {
    Show(interactButton, isShow);
    GameProgressData* savedGame = GameProgressData::Instance();
    const RoleData* role = savedGame ? savedGame->CurrentRole() : nullptr;
    if (!isShow || !role) return;
    // The level-up guide runs in the hall, for roles that are still at level 1.
    if (role->curLevel > 1) savedGame->TutorialFlagData[TutorialFlag::TF_LEVELUP] = true;
    // Its last step ends only with a level-up, so it waits until the role has the experience.
    if (role->curFloor == 0 && !Finished(TutorialFlag::TF_LEVELUP) && BattleManager::Instance().CanLevelUp())
        UI().LoadExploreNewGuide(11);
}

void UIKeysPanel::ShowIntegratedButton(bool isShow) {
    Show(integratedButton, isShow);
    // The quick task panel is reached through UIManager, so it is left alone until the manager is
    // initialized.
    if (UIManager::initialized) Show(UI().quickTaskPanelUI, isShow);
}

void UIKeysPanel::ShowActivityBtn(bool isShow) {
    Show(ActivityBtn, isShow);
    Show(illustrationButton, isShow);
    ShowSystemMessage(isShow);
    ShowStoreButton(isShow);
    ShowSettingBtn(isShow);
}

// Needs an existing saved game; OnShown checks this before calling.
void UIKeysPanel::UpdateKeysStatus() {
    GameProgressData& savedGame = *GameProgressData::Instance();
    TalentProgressData* talents = savedGame.FindTalents(savedGame.CurrentRoleIdx);
    // Progress in this talent shows that the player has already used the talent panel. The flag
    // must be set before the calls below read it, so that the talent button appears in this same
    // update.
    if (talents && talents->Progress[TalentType::TT_ENERGY] > 0)
        savedGame.TutorialFlagData[TutorialFlag::TF_GUIDE_TALENT] = true;

    ShowBagButton(Finished(TutorialFlag::TF_GUIDE_OPENBAG));
    ShowIntegratedButton(Finished(TutorialFlag::TF_GUIDE_ACHIEVEMNT));
    ShowTalentButton(Finished(TutorialFlag::TF_GUIDE_TALENT));
    ShowActivityBtn(Finished(TutorialFlag::TF_GUIDE_BackToRoom));
}

} // namespace game
