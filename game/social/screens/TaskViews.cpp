#include "game/battle/BattleControl.h"
#include "game/characters/screens/UIRegister.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/social/screens/TaskScrollRect.h"
#include "game/social/screens/UIIntegrated.h"
#include "game/social/screens/UIQuickTaskPanel.h"

// The two views of the current tasks.

namespace game {

REGISTER_COMPONENTS(TaskContent, TaskScrollRect, UIQuickTaskPanel)

static bool IsFighting() {
    const GlobalInstance* application = GlobalInstance::Instance();
    return application && application->battleField && application->battleField->isFighting;
}

static void ShowTaskMark(bool isShow) {
    UIManager::Inst().IntegratedUI->integratedPanelControl->ShowTipImg(IntegratedType::Task, isShow);
}

// The Task tab

void TaskContent::OnCreated() {
    CommitBtn->clicked.Add(*this, [this] { FinishAchievement(); });
}

void TaskContent::LoadData(const Goal& task) {
    const Tasks tasks;
    const auto state = tasks.IsComplete(task) ? AchievementState::Claimable : AchievementState::Locked;
    ShowGoal(task, tasks.Progress(task), state, "   ");
}

void TaskContent::FinishAchievement() {
    BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
    const auto paid = goal_ ? Tasks().Claim(*goal_) : std::nullopt;
    if (!paid) return;
    UIManager::Inst().IntegratedUI->taskScrollRect->AddNewTask();
    CompleteClaim(*paid);
    ShowTaskMark(false);
}

void TaskScrollRect::InitAllData() {
    if (Rows().empty()) AddNewTask();
    tasks_ = Tasks().Current();
    Fill(int(tasks_.size()));
    allDoneHint->SetActive(tasks_.empty());
}

// The exploration screen

void UIQuickTaskPanel::OnCreated() {
    CloseBtn->clicked.Add(*this, [this] { Slide(true); });
    DeteMineBtn->clicked.Add(*this, [this] { Slide(false); });
}

void UIQuickTaskPanel::Slide(bool away) {
    ClipState& clip = *anim->State("QuickTaskPanel");
    clip.time = away ? 0 : clip.Length();
    clip.speed = away ? 1 : -1;
    if (!anim->IsPlaying()) anim->Play();
}

void UIQuickTaskPanel::ShowQuickTaskPanel() {
    if (!GameProgressData::Instance() || UIManager::Inst().RegisterUI->IsRoleManagementShown()) return;
    InitAllData();
    Image_Background->SetActive(!IsFighting() && TaskText.front()->Owner()->ActiveSelf());
}

void UIQuickTaskPanel::InitAllData() {
    const Tasks tasks;
    const std::vector<Goal> current = tasks.Current();
    for (std::size_t i = 0; i < TaskText.size(); ++i) {
        TaskText[i]->Owner()->SetActive(i < current.size());
        if (i >= current.size()) continue;
        const bool isComplete = tasks.IsComplete(current[i]);
        TaskText[i]->text = DescribeProgress(current[i], tasks.Progress(current[i]), "\n");
        TaskText[i]->color = isComplete ? completeColor : openColor;
        if (isComplete) ShowTaskMark(true);
    }
}

} // namespace game
