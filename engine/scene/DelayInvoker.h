#pragma once

#include "engine/scene/Routine.h"

// Calls an action after a delay:
//
//     StartRoutine(DelayInvoker::Invoke([this] { NextRound(); }, 0.5f));
//
// Like every routine it ends when its component is hidden or destroyed, and then calls nothing.

namespace engine {

struct DelayInvoker {
    /// Waits for that much game time, then calls the action unless it is null.
    static Routine Invoke(std::function<void()> action, float delaySeconds);
};

} // namespace engine
