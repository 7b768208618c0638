#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"
#include "game/records/Rankings.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

/// The statue of a strong player.
struct ExhibitionRoleBehavior final : Component {
    TopPlayerDataItem Data;

    FIELDS(ExhibitionRoleBehavior)
};

} // namespace game
