#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

struct RadomEventBox final : Component {
    int ID = 0;
    bool IsRead = false;
    int RadomEventID = 0;

    FIELDS(RadomEventBox, ID, IsRead, RadomEventID)
};

} // namespace game
