#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

struct HoloGraphicTrigger final : Component {
    int ID = 0;
    int subType = 0;

    FIELDS(HoloGraphicTrigger, ID, subType)
};

} // namespace game
