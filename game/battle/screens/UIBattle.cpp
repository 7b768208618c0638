/*
 * Passes the calls of the fight on to the panels of the battle screen, and gives those panels a
 * way back to the running fight. Nearly all methods only forward or switch an object on or off, so
 * the state lives in the panels. The exceptions are the calls that depend on order: a callback
 * replaces the earlier ones before the action that may raise it, and the key hints are reset
 * before they are armed. The tutorial helpers look up the fight each time, because it can end
 * between two calls.
 */
#include "game/battle/screens/UIBattle.h"

#include "engine/graphics/Camera.h"
#include "engine/scene/Object.h"
#include "engine/scene/World.h"
#include "game/battle/BattleControl.h"
#include "game/battle/screens/ConjectureSD.h"
#include "game/battle/screens/OpponentPanels.h"
#include "game/battle/screens/RoundPanels.h"
#include "game/battle/screens/TipSkillControl.h"
#include "game/battle/screens/UIBattlePanel.h"
#include "game/battle/screens/UIBuffIconsPanel.h"
#include "game/battle/screens/UIDetail.h"
#include "game/battle/screens/UIPlayerBattleStatusPanel.h"
#include "game/battle/screens/UIPropBarPanel.h"
#include "game/battle/screens/UISkillsPanel.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/screens/NewGuideuUI.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(UIBattle)

BattleControl* RunningBattle() {
    // Each step may be missing: there may be no application object, no battle field, or one that
    // isn't fighting. All three cases give null, so callers need a single check.
    const GlobalInstance* application = GlobalInstance::Instance();
    BattleControl* battle = application ? application->battleField : nullptr;
    return battle && battle->isFighting ? battle : nullptr;
}

void JudgeBattleGuideProgress() {
    if (BattleControl* battle = RunningBattle()) battle->JudgeBattleNewGuideProgress();
}

Routine JudgeBattleGuideProgressSoon() {
    NewGuideuUI& overlay = *UIManager::Inst().newGuideuUI;
    overlay.CloseHole();
    // A step that waits for this popup has no mask yet, so a tap could close the popup and derail the lesson.
    const BattleControl* battle = RunningBattle();
    // Decided once, before the wait. The call after the wait then undoes exactly what was done
    // here, even if the battle or its guide step has changed in the meantime.
    const bool blocksInput = battle && battle->CurrentGuideNoFinish && battle->CurrentBattleGuideID != -1;
    if (blocksInput) overlay.ControlCanvasRayCast(false);
    co_await Seconds(0.3f);
    if (blocksInput) overlay.ControlCanvasRayCast(true);
    // Looks the fight up again instead of using the pointer from before the wait, since the battle
    // may have ended during the 0.3 s.
    JudgeBattleGuideProgress();
}

static void SetShown(const Component* panel, bool isShow) {
    panel->Owner()->SetActive(isShow);
}

// Panels

void UIBattle::OnCreated() {
    if (const Object* camera = GetWorld()->Find("UICamera")) UICamera = camera->Get<Camera>();
}

void UIBattle::HideAllPanels() {
    ShowMonsterHPBarPanel(false);
    ShowTimeBarPanel(false);
    ShowBattlePanel(false);
    ShowSkillsPanel(false);
    ShowPropBarPanel(false);
    // Goes around ShowTipSkillControl, which ignores the call while the battle tutorial is
    // unfinished. The strip has to vanish here in any case.
    SetShown(tipSkillControl, false);
    SetShown(PlayerBuff, false);
    SetShown(MonsterBuff, false);
    HideSkipBtn();
    HideSlogn();
    conjectureSD->Cancel();
    UIManager::Inst().DetailUI->buffDetail->CloseAtOnce();
}

void UIBattle::ShowMonsterHPBarPanel(bool isShow) {
    SetShown(monsterHPPanel, isShow);
}

void UIBattle::ShowTimeBarPanel(bool isShow) {
    SetShown(timeBarPanel, isShow);
    // The round tip goes away with the time bar, but showing the bar doesn't bring it back.
    if (!isShow) SetShown(uIRoundTipPanel, false);
}

void UIBattle::ShowBattlePanel(bool isShow) {
    SetShown(battlePanel, isShow);
}

void UIBattle::ShowSkillsPanel(bool isShow) {
    SetShown(skillsPanel, isShow);
}

void UIBattle::ShowPropBarPanel(bool isShow) {
    // Closes the selection before the bar appears, so that the bar doesn't open with the selection
    // of its last use. Hiding the bar leaves the selection as it is.
    if (isShow) propBarPanel->ShowPropSelectPanel(false);
    SetShown(propBarPanel, isShow);
}

void UIBattle::LoadCurrentRoundType(BattleRoleType side) {
    uIRoundTipPanel->LoadCurrentRoundType(side);
}

void UIBattle::InitPressTimer() {
    battlePanel->InitPressTimer();
}

void UIBattle::AddEventToBtn(BattleCallback skip) {
    SetShown(SkipBtn, true);
    // Without this, the callbacks of earlier rounds would run along with the new one at the next
    // click.
    SkipBtn->clicked.Clear();
    SkipBtn->clicked.Add(std::move(skip));
}

void UIBattle::HideSkipBtn() {
    SetShown(SkipBtn, false);
}

// Skill key hints

void UIBattle::ShowTipSkillControl(bool isShow) {
    // The condition covers hiding as well as showing: before the tutorial is finished, a call with
    // false changes nothing either.
    if (GameProgressData::TutorialFinished(TutorialFlag::TF_BATTLE_TUTORIAL_FINISHED))
        SetShown(tipSkillControl, isShow);
}

void UIBattle::LoadSkillHints() {
    tipSkillControl->InitDataLoadData();
}

void UIBattle::ResetSkillHints() {
    // Has to come first, because InitAllState also sets ThisTimeIsTrue to false. In the other
    // order the strip would ignore every key of the round.
    tipSkillControl->InitAllState();
    tipSkillControl->ThisTimeIsTrue = true;
}

void UIBattle::TipImgShow(KeyType key) {
    tipSkillControl->TipImgShow(key);
}

void UIBattle::TipNextImg(float now) {
    tipSkillControl->TipNextImg(now);
}

// HP and energy

void UIBattle::UpdateHP() {
    UIManager::Inst().playerBattleStatusPanel->UpdateHP();
}

void UIBattle::SetEnergyFull() {
    UIManager::Inst().playerBattleStatusPanel->SetEnergyFull();
}

void UIBattle::SpendEnergy() {
    UIPlayerBattleStatusPanel& status = *UIManager::Inst().playerBattleStatusPanel;
    status.SetCurEnergyCnt(status.CurEnergyCnt() - 1);
}

void UIBattle::SetMonsterHP(float share) {
    monsterHPPanel->SetHP(share);
}

void UIBattle::HideShield() {
    monsterHPPanel->HideShield();
}

void UIBattle::ShowShield(bool intact, const std::string& layers) {
    monsterHPPanel->ShowShield(intact, layers);
}

// Buffs

UIBuffIconsPanel& UIBattle::BuffsOf(BattleRoleType side) const {
    // Any side other than Player gets the monster's panel.
    return side == BattleRoleType::Player ? *PlayerBuff : *MonsterBuff;
}

void UIBattle::ShowBuffIcons(BattleRoleType side) {
    SetShown(&BuffsOf(side), true);
}

void UIBattle::UpdateWithBuffInfos(BattleRoleType side, const BuffList& buffs) {
    BuffsOf(side).UpdateWithBuffInfos(buffs);
}

void UIBattle::ShineBuffIcon(BattleRoleType side, int index) {
    BuffsOf(side).ShineBuffIcons({index});
}

void UIBattle::ClearBuffIcons(BattleRoleType side, const std::vector<int>& indices, BattleCallback done) {
    UIBuffIconsPanel& icons = BuffsOf(side);
    // Drops the callbacks of earlier clears, so that the event reaches only `done`. Both steps
    // come before ClearBuffIcons, which raises the event at once when no index fits a slot; a
    // callback added later would miss it.
    icons.ClearOnIconClearedEvent();
    icons.OnIconCleared.Add(std::move(done));
    icons.ClearBuffIcons(indices);
}

// The opponent

void UIBattle::InitBuffDetail() {
    UIManager::Inst().DetailUI->InitBuffDetail();
}

void UIBattle::LoadSlogn(const std::string& slogan) {
    MonsterSlognPanel->LoadSlogn(slogan);
}

void UIBattle::HideSlogn() {
    MonsterSlognPanel->HideSlogn();
}

void UIBattle::ShowGuessWheel(BattleCallback right, BattleCallback wrong, int result) {
    conjectureSD->Show(std::move(right), std::move(wrong), result);
}

} // namespace game
