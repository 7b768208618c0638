/*
 * Runs one guide stage as a chain of steps. Loading picks the first unfinished group and shows its
 * start step; each advance then follows NextGuideID until a step with IsEndCondition 1 ends the
 * group. The two UIManager methods only forward to the ExploreGuide inside the guide window. An
 * empty stage_ means that no guide runs, and it turns advancing and cancelling into no-ops.
 */
#include "game/exploration/screens/guide/ExploreGuide.h"

#include "engine/base/Log.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/rows/TutorialRows.h"
#include "game/exploration/screens/NewGuideuUI.h"
#include "game/exploration/screens/UIJoystickPanel.h"
#include "game/items/screens/UIBagPanel.h"
#include "game/items/screens/UpgradePages.h"
#include "game/records/GameProgressData.h"

namespace game {
namespace {

/// Returns the tutorial flag that the end of a guide sets. The level-up guide has none: the level-up sets its flag.
std::optional<TutorialFlag> FlagOf(GuideTypeEnum guide) {
    static const std::map<GuideTypeEnum, TutorialFlag> flags{
        {GuideTypeEnum::TF_GUIDE_OPENBAG, TutorialFlag::TF_GUIDE_OPENBAG},
        {GuideTypeEnum::TF_GUIDE_PURIFYEQUPMENT, TutorialFlag::TF_GUIDE_PURIFYEQUPMENT},
        {GuideTypeEnum::TF_GUIDE_INTENSIFYEQUPMENT, TutorialFlag::TF_GUIDE_INTENSIFYEQUPMENT},
        {GuideTypeEnum::TF_GUIDE_ACHIEVEMNT, TutorialFlag::TF_GUIDE_ACHIEVEMNT},
        {GuideTypeEnum::TF_GUIDE_TALENT, TutorialFlag::TF_GUIDE_TALENT},
        {GuideTypeEnum::TF_GUIDE_BackToRoom, TutorialFlag::TF_GUIDE_BackToRoom}};
    return flags.contains(guide) ? std::optional(flags.at(guide)) : std::nullopt;
}

/// The return-card guide never counts as finished here: its caller checks the flag.
bool IsAlreadyFinished(GuideTypeEnum guide) {
    const std::optional<TutorialFlag> flag = FlagOf(guide);
    return guide != GuideTypeEnum::TF_GUIDE_BackToRoom && flag && GameProgressData::TutorialFinished(*flag);
}

void MarkFinished(GuideTypeEnum guide) {
    // A guide without a flag, such as the level-up one, sets nothing here.
    if (const auto flag = FlagOf(guide)) GameProgressData::Instance()->TutorialFlagData[*flag] = true;
    // The page still shows the price of the guided attempt, which needs no whetstones.
    if (guide == GuideTypeEnum::TF_GUIDE_INTENSIFYEQUPMENT)
        UIManager::Inst().bagPanel->bagImageBorderStrengthen->UpdateStrengthenPanel();
}

// Gives input back as well, because a guide can end while its page is still typing and hasn't done
// so itself.
void CloseOverlay() {
    UIManager& ui = UIManager::Inst();
    ui.ChangeUIOpenCnt(false);
    ui.newGuideuUI->ControlCanvasRayCast(true);
    ui.newGuideuUI->HideStep();
}

} // namespace

void UIManager::LoadExploreNewGuide(int stageID) {
    newGuideuUI->exploreGuide.LoadExploreNewGuide(stageID);
}

void UIManager::JudgeBattleNewGuideProgress() {
    newGuideuUI->exploreGuide.JudgeBattleNewGuideProgress();
}

void ExploreGuide::LoadExploreNewGuide(int stageID) {
    const RoleData* role = GameProgressData::Instance()->CurrentRole();
    // Checked before the reset below, so a call for a dead role leaves the loaded stage as it was.
    if (!role || !role->isAlive || role->curHP == 0) return;
    *this = {};
    // Set even if the stage turns out to be missing or finished.
    UIManager::Inst().CurrentGuideID = stageID;
    std::optional<BattleGuideStage> stage = BattleGuideStage::Load(stageID);
    // stage_ is still empty here, so later advances are ignored.
    if (!stage || IsAlreadyFinished(stage->guideTypeEnum)) return;
    stage_ = std::move(stage);
    // A player who walked on would leave the station whose button the guide points at.
    UIManager::Inst().josystickPanel->OnEndDrag();
    InspectNeedNewGuide();
}

/// Starts the first group that isn't finished.
void ExploreGuide::InspectNeedNewGuide() {
    // The order of battleGroupKey decides which group comes first. Each key needs an entry in
    // battleGroup, or at() throws.
    for (const int groupID : stage_->battleGroupKey) {
        const BattleGuideGroup& group = stage_->battleGroup.at(groupID);
        if (group.isFinish) continue;
        CurrentBattleGroupGuideID = groupID;
        return StartNewGuide(group.guideGroupStartCondition);
    }
}

void ExploreGuide::StartNewGuide(int stepID) {
    UIManager& ui = UIManager::Inst();
    ui.ChangeUIOpenCnt(true);
    CurrentBattleGuideID = stepID;
    // A missing row and a missing target both end in a null target, and so in Cancel. Without
    // that, input could stay blocked by a step that nobody can see.
    const Tutorial_BattleGuide* step = Tutorial_BattleGuide::GetData(stepID);
    if (RectTransform* target = step ? ui.newGuideuUI->FindTarget(*step) : nullptr)
        return ui.newGuideuUI->ShowStep(*step, *target);

    Log::Warning("The guide ends early: step {0} has no row, or its target isn't shown", stepID);
    Cancel();
}

void ExploreGuide::Cancel() {
    // Without a stage the overlay isn't touched, so a second call in a row doesn't lower the count
    // of open windows again.
    if (!stage_) return;
    CloseOverlay();
    stage_.reset();
}

void ExploreGuide::JudgeBattleNewGuideProgress() {
    // The step is -1 if the stage had no unfinished group to start.
    if (!stage_ || CurrentBattleGuideID == -1) return;
    // The row exists: StartNewGuide cancels the stage when it finds none, and then the check above
    // returns.
    const Tutorial_BattleGuide& step = *Tutorial_BattleGuide::GetData(CurrentBattleGuideID);
    step.IsEndCondition == 1 ? EndNewGuide() : StartNewGuide(step.NextGuideID);
}

void ExploreGuide::EndNewGuide() {
    CloseOverlay();
    BattleGuideGroup& group = stage_->battleGroup.at(CurrentBattleGroupGuideID);
    // The flag comes from the group's type, while loading checks the stage's type. A group whose
    // row doesn't have IsFinish 1 ends without setting a flag.
    if (Tutorial_BattleGuideGroup::GetData(group.ID)->IsFinish == 1) MarkFinished(group.guideTypeEnum);
    group.isFinish = true;
}

} // namespace game
