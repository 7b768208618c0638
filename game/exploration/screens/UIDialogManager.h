#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

struct UIDialogManager {
    /// The joystick and the keys are hidden while the story is told.
    static void StartDialogWhenExploring(int) { NotBuiltYet(); }
};

} // namespace game
