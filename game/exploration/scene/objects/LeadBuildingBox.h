#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

struct LeadBuildingBox final : Component {
    int ID = 0;

    FIELDS(LeadBuildingBox, ID)
};

} // namespace game
