/*
 * Builds the list of lessons for a battle from the tutorial tables and the player's progress.
 * LoadGuideStages resets the state, loads each stage with its groups and drops those whose lesson
 * flag is already set; JudgeWhichGuideFinish sets that flag, which keeps the lesson out of later
 * loads.
 */
#include "game/battle/BattleGuide.h"

#include "game/designdata/rows/TutorialRows.h"
#include "game/records/GameProgressData.h"

#include <algorithm>

namespace game {

std::optional<BattleGuideStage> BattleGuideStage::Load(int stageID) {
    const Tutorial_BattleGuideStage* row = Tutorial_BattleGuideStage::GetData(stageID);
    if (!row) return std::nullopt;
    BattleGuideStage stage{.ID = row->ID, .guideTypeEnum = GuideTypeEnum(row->GuideStageType)};
    for (int groupID : row->GuideGroup.value_or(std::vector<int>())) {
        const Tutorial_BattleGuideGroup* group = Tutorial_BattleGuideGroup::GetData(groupID);
        if (!group) continue;
        stage.battleGroup[groupID] = {groupID, BattleGuideTriggerType(group->TriggerType), group->RoundNumber,
                                      group->GuideGroupStartCondition, GuideTypeEnum(group->GuideGroupType)};
        // The map sorts by ID, so only this list keeps the table's order: groups 7 and 3 stay 7, 3
        // here.
        stage.battleGroupKey.push_back(groupID);
    }
    return stage;
}

std::optional<TutorialFlag> BattleLessonFlag(GuideTypeEnum lesson) {
    switch (lesson) {
    case GuideTypeEnum::playerNormalAttack:
        return TutorialFlag::TF_GUIDE_NORMALATTACK;
    case GuideTypeEnum::playerDefine:
        return TutorialFlag::TF_GUIDE_DEFINE;
    case GuideTypeEnum::playerCombo:
        return TutorialFlag::TF_GUIDE_COMBOATTACK;
    case GuideTypeEnum::playerBeatBack:
        return TutorialFlag::TF_GUIDE_BEATBACK;
    case GuideTypeEnum::playerUseItem:
        return TutorialFlag::TF_GUIDE_USEITEM;
    default:
        // Without a flag a lesson can't be recorded as finished, so LoadGuideStages never filters
        // it out.
        return std::nullopt;
    }
}

void JudgeWhichGuideFinish(GuideTypeEnum lesson) {
    if (const auto flag = BattleLessonFlag(lesson)) GameProgressData::Instance()->TutorialFlagData[*flag] = true;
}

void BattleGuideState::LoadGuideStages(const std::vector<int>& stageIDs) {
    *this = {};
    // Only the first entry is tested for -1, which leaves the state freshly reset.
    if (stageIDs.empty() || stageIDs.front() == -1) return;
    for (int stageID : stageIDs) {
        std::optional<BattleGuideStage> stage = BattleGuideStage::Load(stageID);
        if (!stage) continue;
        const auto flag = BattleLessonFlag(stage->guideTypeEnum);
        if (flag && GameProgressData::TutorialFinished(*flag)) continue;
        BattleNewGuideDict[stageID] = std::move(*stage);
        BattleNewGuideIDList.push_back(stageID);
    }
    // Stages 5, 2 and 4 with 2 finished give 4, 5.
    std::ranges::sort(BattleNewGuideIDList);
}

} // namespace game
