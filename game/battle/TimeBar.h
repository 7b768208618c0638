#pragma once

#include "game/records/Battle.h"

// The two bars that decide whose round comes next. Each fills from 0 to 1 at its side's battle speed. When one is full
// both stop; the other keeps its value until the round is over.

namespace game {

class TimeBar {
public:
    float Value(BattleRoleType side) const { return bars_[int(side)].value; }
    bool IsTiming() const { return isTiming_; }

    /// Empties both bars and stops them. The speeds stay.
    void Reset();
    void Empty(BattleRoleType side) { bars_[int(side)].value = 0; }
    /// A battle speed of 100 fills a bar in one second.
    void SetSpeed(BattleRoleType side, float battleSpeed) { bars_[int(side)].speed = BattleSpeedVToS(battleSpeed); }
    void ResumeTiming();
    void PauseTiming();

    /// Returns the side whose bar became full. The player's bar moves first, so the player wins a tie.
    std::optional<BattleRoleType> Advance(float seconds);

private:
    struct Bar {
        float value = 0;
        float speed = 0;
    };

    std::array<Bar, 2> bars_;
    bool isTiming_ = false;
};

} // namespace game
