/*
 * Runs each lesson as a chain of table rows. InspectNeedNewGuide finds a group that is due and
 * starts its first step; JudgeBattleNewGuideProgress then goes on to the next row, tries the same
 * row again or ends the group. The place in the chain is kept in the BattleControl as the IDs of
 * the current stage, group and step, so the first two must be set before a step starts.
 * StartNewGuide stops the fight for a visible step, and ResumeFight undoes that.
 */
#include "game/battle/screens/BattleLessons.h"

#include "engine/base/Clock.h"
#include "game/battle/BattleControl.h"
#include "game/battle/screens/UIBattle.h"
#include "game/battle/screens/UIPropBarPanel.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/rows/TutorialRows.h"
#include "game/exploration/screens/NewGuideuUI.h"
#include "game/items/ItemFactory.h"
#include "game/records/GameProgressData.h"

#include <algorithm>

namespace game {
namespace {

NewGuideuUI& Overlay() {
    return *UIManager::Inst().newGuideuUI;
}

/// The item lesson brings its own items. They are in the bar only, not in the bag.
void PlaceDemonstrationItem(std::string_view target) {
    const UIPropBarPanel& bar = *UIManager::Inst().BattleUI->propBarPanel;
    // The first slot of the list is overwritten whatever it holds, while the bottom slot is filled
    // only if it is empty.
    if (target == "ImageBorder00(Clone)0")
        bar.ItemList.front()->SetData(GenerateBagItemDataWithID(EnumID::Mushroom_WeakenAttackMushroom_ID));
    if (target == "ImageBorder1" && !bar.BottomItem.front()->Data())
        bar.BottomItem.front()->SetData(GenerateBagItemDataWithID(EnumID::Medicine_SmallBloodBottle_ID));
}

/// The battle tutorial counts as finished without the beat-back lesson.
void FinishBattleTutorialIfComplete() {
    using enum TutorialFlag;
    constexpr TutorialFlag needed[] = {TF_GUIDE_NORMALATTACK, TF_GUIDE_DEFINE, TF_GUIDE_COMBOATTACK, TF_GUIDE_USEITEM};
    if (std::ranges::all_of(needed, GameProgressData::TutorialFinished))
        GameProgressData::Instance()->TutorialFlagData[TF_BATTLE_TUTORIAL_FINISHED] = true;
}

} // namespace

// A group is due when both its trigger and its round match. Starting one skips the remaining
// groups of its stage, but the loop over the stages goes on.
void BattleLessons::InspectNeedNewGuide(BattleGuideTriggerType type, std::uint8_t round) {
    for (const int stageID : battle_.BattleNewGuideIDList) {
        const BattleGuideStage& stage = battle_.BattleNewGuideDict.at(stageID);
        for (const int groupID : stage.battleGroupKey) {
            const BattleGuideGroup& group = stage.battleGroup.at(groupID);
            if (group.isFinish) continue;
            // This is set even if the group isn't due, because the lesson decides the player's energy and a victory
            // finishes it.
            battle_.CurrentGuideType = group.guideTypeEnum;
            if (group.battleGuideTriggerType != type || group.roundNumber != round) continue;
            battle_.CurrentBattleStageGuideID = stageID;
            battle_.CurrentBattleGroupGuideID = groupID;
            StartNewGuide(group.guideGroupStartCondition);
            break;
        }
    }
}

void BattleLessons::JudgeBattleNewGuideProgress() {
    const Tutorial_BattleGuide* step = Tutorial_BattleGuide::GetData(battle_.CurrentBattleGuideID);
    if (!step) return;
    // The last step found no target, so the player hasn't seen it yet. The same ID is started
    // again instead of the next one.
    if (battle_.CurrentGuideNoFinish) return StartNewGuide(step->ID);
    step->IsEndCondition == 1 ? EndNewGuide(step->GuideTarget) : StartNewGuide(step->NextGuideID);
}

void BattleLessons::StartNewGuide(int stepID) {
    // The ID is stored before the target is looked up, so that a step without a target can be
    // retried from it.
    battle_.CurrentBattleGuideID = stepID;
    const Tutorial_BattleGuide* step = Tutorial_BattleGuide::GetData(stepID);
    RectTransform* target = step ? Overlay().FindTarget(*step) : nullptr;
    battle_.CurrentGuideNoFinish = !target;
    // Without a target there is nothing to point at, so the fight must not stay frozen. An ID
    // without a row ends here too, and the next advance then does nothing.
    if (!target) return ResumeFight();

    PlaceDemonstrationItem(step->GuideTarget);
    Overlay().ShowStep(*step, *target);
    battle_.StopGame(0, step->IsNeedStopGameTime);
    SetFlagsAtStart(step->GuideTarget);
}

void BattleLessons::EndNewGuide(std::string_view lastTarget) {
    ResumeFight();
    BattleGuideStage& stage = battle_.BattleNewGuideDict.at(battle_.CurrentBattleStageGuideID);
    BattleGuideGroup& group = stage.battleGroup.at(battle_.CurrentBattleGroupGuideID);
    if (Tutorial_BattleGuideGroup::GetData(group.ID)->IsFinish == 1) JudgeWhichGuideFinish(group.guideTypeEnum);
    FinishBattleTutorialIfComplete();
    // The group is finished here even if its row doesn't count towards the tutorial flags, so
    // InspectNeedNewGuide passes over it from now on.
    group.isFinish = true;
    battle_.IsCanContinueCalculate = false;
    SetFlagsAtEnd(lastTarget);
}

void BattleLessons::ResumeFight() {
    Overlay().HideStep();
    Overlay().ControlCanvasRayCast(true);
    battle_.StopGame(1, 0);
}

// Some targets tell the rules which lesson has reached its moment.

void BattleLessons::SetFlagsAtStart(std::string_view target) {
    if (target == "ButtonClose") battle_.IsGuideCombo = true;
    if (target == "PlayerDefineImage") battle_.IsGuideDefine = true;
    // The two flags above apply to every kind of lesson, those below only to the item lesson.
    if (battle_.CurrentGuideType != GuideTypeEnum::playerUseItem) return;
    if (target == "MonsterBeatBackImage") battle_.IsCanShowDetail = true;
    if (target == "ElementDetail" || target == "NextBehiver") battle_.isCanClose = false;
}

void BattleLessons::SetFlagsAtEnd(std::string_view target) {
    if (target == "PlayerDefineImage") battle_.IsGuideDefine = false;
    // The end of the step at the monster opens the moment for defending, and the end of the step
    // at PlayerDefineImage closes it again.
    if (target == "MonsterImage") battle_.IsGuideDefine = true;
    if (target != "MonsterBeatBackImage") return;
    battle_.IsGuideBeatBack = true;
    // The blow counts as landing now, so the key that the next step asks for is exactly in time.
    float& blow = battle_.MonsterEnv().monsterFirstAttackTick;
    // A tick of 0 means that no blow is recorded yet. One that is already there keeps its time.
    if (blow == 0) blow = float(Clock::RealTime());
}

} // namespace game
