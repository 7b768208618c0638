#pragma once

#include "game/battle/BattleGuide.h"

#include <string_view>

// Shows the lessons that the monsters of the training floors teach. At the start of a round, after a strike and at the
// opponent's flash the rules ask whether a group of steps is due; each step then stops the fight and points at a widget
// or a fighter. The state is the BattleControl's, because the rules read it too.
//
// Two things matter to whoever writes steps. Every step freezes the fighters, but only one with IsNeedStopGameTime
// halts the round: a step that waits for the round's first key, or for the panels that come with the round, must leave
// it running. And a step whose target isn't shown yet is tried again at the next advance.

namespace game {

class BattleControl;

class BattleLessons final : public BattleGuide {
public:
    explicit BattleLessons(BattleControl& battle) : battle_(battle) {}

    void InspectNeedNewGuide(BattleGuideTriggerType type, std::uint8_t round) override;
    void JudgeBattleNewGuideProgress() override;

private:
    void StartNewGuide(int stepID);
    void EndNewGuide(std::string_view lastTarget);
    void ResumeFight();
    void SetFlagsAtStart(std::string_view target);
    void SetFlagsAtEnd(std::string_view target);

    BattleControl& battle_;
};

} // namespace game
