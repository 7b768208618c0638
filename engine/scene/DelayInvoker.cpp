#include "engine/scene/DelayInvoker.h"

namespace engine {

// The action is taken by value, so the coroutine keeps it across the pause.
Routine DelayInvoker::Invoke(std::function<void()> action, float delaySeconds) {
    co_await Seconds(delaySeconds);
    if (action) action();
}

} // namespace engine
