#pragma once

#include "game/records/GuideVocabulary.h"
#include "game/records/Progress.h"

#include <cstdint>
#include <map>
#include <vector>

// The in-battle tutorial as the rules see it: the lessons that a monster teaches, the flags by which a lesson holds
// back a strike or times a key press, and the two calls by which the fight lets the guide go on.

namespace game {

struct BattleGuideGroup {
    int ID = 0;
    /// The group starts in this round of this side.
    BattleGuideTriggerType battleGuideTriggerType = BattleGuideTriggerType::player;
    std::uint8_t roundNumber = 0;
    /// Its first step.
    int guideGroupStartCondition = 0;
    GuideTypeEnum guideTypeEnum = GuideTypeEnum::NUll;
    bool isFinish = false;
};

struct BattleGuideStage {
    int ID = 0;
    std::map<int, BattleGuideGroup> battleGroup;
    /// The group IDs in the order of the table.
    std::vector<int> battleGroupKey;
    GuideTypeEnum guideTypeEnum = GuideTypeEnum::NUll;
    bool isFinish = false;

    /// Empty if the tables have no such stage. Groups without a row are left out.
    static std::optional<BattleGuideStage> Load(int stageID);
};

/// The tutorial flag of a battle lesson. Empty for the other guide types.
std::optional<TutorialFlag> BattleLessonFlag(GuideTypeEnum lesson);
/// Marks a battle lesson as finished in the saved game.
void JudgeWhichGuideFinish(GuideTypeEnum lesson);

/// Part of BattleControl. Every battle resets it, and a battle against a monster then loads the monster's lessons.
struct BattleGuideState {
    std::map<int, BattleGuideStage> BattleNewGuideDict;
    /// In ascending order.
    std::vector<int> BattleNewGuideIDList;
    int CurrentBattleStageGuideID = -1;
    int CurrentBattleGroupGuideID = -1;
    int CurrentBattleGuideID = -1;
    GuideTypeEnum CurrentGuideType = GuideTypeEnum::NUll;
    /// The last step was not shown because its target was missing.
    bool CurrentGuideNoFinish = false;

    // While one of these lessons runs, a key press counts as made at the moment that the lesson has prepared.
    bool IsGuideDefine = false;
    float CurrentDefinePointDownTime = 0;
    bool IsGuideBeatBack = false;
    float CurrentBeatBackPointDownTime = 0;
    bool IsGuideCombo = false;
    float CurrentComboTime = 0;
    /// The shield or beat-back lesson has reached its moment, so the strike may go on.
    bool IsCanContinueCalculate = false;
    /// Holds a lesson's strike back until the eye flash is over, which is when its first step is shown. The flash runs
    /// on game time and the strike on real time, so after a stalled frame the strike would come first.
    bool waitsForFlash = false;

    /// Lets the player open the opponent's details before the item lesson is finished.
    bool IsCanShowDetail = false;
    /// While false, the next attempt to close the details only sets it to true.
    bool isCanClose = true;

    /// Resets everything and loads the stages whose lessons are not finished yet.
    void LoadGuideStages(const std::vector<int>& stageIDs);
};

/// Shows the steps of the lessons. It reads and writes the BattleGuideState, and pauses with BattleControl::StopGame.
class BattleGuide {
public:
    virtual ~BattleGuide() = default;

    /// Starts the groups that belong to this round of this side.
    virtual void InspectNeedNewGuide(BattleGuideTriggerType type, std::uint8_t round) = 0;
    /// The player has used what the current step points at.
    virtual void JudgeBattleNewGuideProgress() = 0;
};

} // namespace game
