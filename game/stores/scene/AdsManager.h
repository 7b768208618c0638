#pragma once

#include "game/core/NotBuiltYet.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

enum class AdsAwardType { diamond, luckyWheelNum };

struct AdsManager {
    static void ShowRewardedVideo(AdsAwardType) { NotBuiltYet(); }
    static void ShowSkippableAds() { NotBuiltYet(); }
};

} // namespace game
