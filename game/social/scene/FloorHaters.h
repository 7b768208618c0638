#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

/// Haters, tombstones and last words of the saved game, on the floor that was just built.
inline void CreateHaterRelatedStuffs() {
    NotBuiltYet();
}

} // namespace game
