/*
 * Turns toggle changes on the tab bar into page switches in the window. A toggle that goes on
 * raises changedPanelType, and the window answers by activating that tab's page and reporting the
 * visit. News of something to claim goes the other way: the window asks the achievement records,
 * sets the tab's mark, and the tab marks together decide the one on the keys panel.
 */
#include "game/social/screens/UIIntegrated.h"

#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/screens/UIKeysPanel.h"
#include "game/net/StatAndAnalysisMgr.h"

namespace game {

REGISTER_COMPONENTS(IntegratedPanelControl, UIIntegrated)

// The tab bar

void IntegratedPanelControl::OnCreated() {
    TaskTog->changed.Add(*this, [this](bool on) { OnTogValueChanged(on, IntegratedType::Task, TaskSpr); });
    AchievemntTog->changed.Add(*this,
                               [this](bool on) { OnTogValueChanged(on, IntegratedType::Achievement, AchievemntSpr); });
    RankTog->changed.Add(*this, [this](bool on) { OnTogValueChanged(on, IntegratedType::Rank, RankSpr); });
}

void IntegratedPanelControl::OnTogValueChanged(bool isOn, IntegratedType type, std::shared_ptr<const Sprite> sprite) {
    // The toggle that goes off is ignored, so a switch between two tabs is handled once, by the
    // one that goes on.
    if (!isOn) return;
    BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
    changedPanelType.Raise(type);
    UIIntegrated::AdvanceAchievementGuide();
    TypeImg->sprite = std::move(sprite);
}

// Rank has no mark, so that type changes nothing here and only refreshes the keys panel.
void IntegratedPanelControl::ShowTipImg(IntegratedType type, bool isShow) {
    if (type == IntegratedType::Task) TaskTipImg->SetActive(isShow);
    if (type == IntegratedType::Achievement) AchievementTipImg->SetActive(isShow);
    HideOrShowIntegerImgIcon();
}

// Reads both marks back from their objects, so it has to run after either changes. Clearing the
// Task mark leaves the red point on while the Achievement mark is still active.
void IntegratedPanelControl::HideOrShowIntegerImgIcon() {
    UIManager::Inst().keysPanel->ShowAchievement(TaskTipImg->ActiveSelf() || AchievementTipImg->ActiveSelf());
}

// The window

void UIIntegrated::OnCreated() {
    IntegratedBtn->clicked.Add(*this, [this] { OpenIntegrated(); });
    CloseBtn->clicked.Add(*this, [this] { Hide(); });
    integratedPanelControl->changedPanelType.Add(*this, [this](IntegratedType type) { ChangedPanelType(type); });
}

void UIIntegrated::OpenIntegrated() {
    BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
    IntegratedPanel->SetActive(true);
}

void UIIntegrated::Hide() {
    BattleManager::Instance().PlayUISFX(UISFXType::UIClose);
    IntegratedPanel->SetActive(false);
    UIManager::Inst().ChangeUIOpenCnt(false);
    AdvanceAchievementGuide();
}

void UIIntegrated::ChangedPanelType(IntegratedType type) {
    // Indexed by the enum's value, so the order must stay that of IntegratedType: Rank is 2 and
    // reports "rank_panel".
    constexpr const char* kScreenNames[] = {"task_panel", "achievement_panel", "rank_panel"};
    taskScrollRect->Owner()->SetActive(type == IntegratedType::Task);
    AchievementPanel->SetActive(type == IntegratedType::Achievement);
    TaskPanel->SetActive(type == IntegratedType::Rank);
    StatAndAnalysisMgr::ScreenVisit(kScreenNames[int(type)]);
}

void UIIntegrated::LoadAchievementData() {
    DetectionIsHasFinsihAchievement();
    achievementScroRect->LoadData(true);
}

void UIIntegrated::UpdataData() {
    taskScrollRect->InitAllData();
    achievementScroRect->LoadData(false);
}

void UIIntegrated::DetectionIsHasFinsihAchievement() {
    integratedPanelControl->ShowTipImg(IntegratedType::Achievement, Achievements().AnyClaimable());
}

void UIIntegrated::AdvanceAchievementGuide() {
    // Once this tutorial is finished, changing tabs and closing the window no longer move the
    // guide.
    if (!GameProgressData::TutorialFinished(TutorialFlag::TF_GUIDE_ACHIEVEMNT))
        UIManager::Inst().JudgeBattleNewGuideProgress();
}

} // namespace game
