/*
 * Fills both round bars frame by frame and stops the timing as soon as one is full, so that bar
 * must be emptied before timing resumes, or the same side comes up again.
 */
#include "game/battle/TimeBar.h"

#include "engine/base/Log.h"

#include <algorithm>

namespace game {

void TimeBar::Reset() {
    for (Bar& bar : bars_) bar.value = 0;
    isTiming_ = false;
}

void TimeBar::ResumeTiming() {
    isTiming_ = true;
    engine::Log::Info("ResumeTiming");
}

void TimeBar::PauseTiming() {
    isTiming_ = false;
    engine::Log::Info("PauseTiming");
}

std::optional<BattleRoleType> TimeBar::Advance(float seconds) {
    if (!isTiming_) return std::nullopt;
    for (BattleRoleType side : {BattleRoleType::Player, BattleRoleType::Monster}) {
        Bar& bar = bars_[int(side)];
        // Overshoot is dropped: 0.95 at speed 1 over 0.1 seconds gives 1.
        bar.value = std::clamp(bar.value + bar.speed * seconds, 0.0f, 1.0f);
        if (bar.value < 1) continue;
        PauseTiming();
        return side;
    }
    return std::nullopt;
}

} // namespace game
