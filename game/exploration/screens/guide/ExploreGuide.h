#pragma once

#include "game/battle/BattleGuide.h"

// Leads through the guides outside of battle: the bag, the altar, strengthening, achievements, talents, the way home
// and the first level-up. One stage is loaded at a time, and windows reach it through UIManager:
//
//     UIManager::Inst().LoadExploreNewGuide(5);           // shows the first step of stage 5
//     UIManager::Inst().JudgeBattleNewGuideProgress();    // from every widget that a step may point at
//
// A stage stays loaded after its end, and every further advance repeats that end, which is harmless.

namespace game {

class ExploreGuide {
public:
    /// Replaces the loaded stage and starts it, unless its tutorial flag is set. Does nothing for a dead role.
    void LoadExploreNewGuide(int stageID);
    /// Shows the next step, or ends the group after its last one.
    void JudgeBattleNewGuideProgress();
    /// Ends a guide without its flag, so that it starts again at its next occasion.
    void Cancel();

private:
    void InspectNeedNewGuide();
    void StartNewGuide(int stepID);
    void EndNewGuide();

    /// Empty if no stage is loaded.
    std::optional<BattleGuideStage> stage_;
    int CurrentBattleGroupGuideID = -1;
    int CurrentBattleGuideID = -1;
};

} // namespace game
