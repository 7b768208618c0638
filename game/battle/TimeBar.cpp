#include "game/battle/TimeBar.h"

#include <algorithm>

namespace game {

void TimeBar::Reset() {
    for (Bar& bar : bars_) bar.value = 0;
    isTiming_ = false;
}

std::optional<BattleRoleType> TimeBar::Advance(float seconds) {
    if (!isTiming_) return std::nullopt;
    for (BattleRoleType side : {BattleRoleType::Player, BattleRoleType::Monster}) {
        Bar& bar = bars_[int(side)];
        bar.value = std::clamp(bar.value + bar.speed * seconds, 0.0f, 1.0f);
        if (bar.value < 1) continue;
        isTiming_ = false;
        return side;
    }
    return std::nullopt;
}

} // namespace game
