#pragma once

#include <atomic>

// Developer mode shows the tools that players don't get, and prints the whole log. It is off unless the game
// was started with `./play --developer`, or a tour has the step `developer`.

namespace engine {

class DeveloperMode {
public:
    static bool On() { return on_; }
    static void Set(bool on) { on_ = on; }

private:
    static inline std::atomic<bool> on_ = false;
};

} // namespace engine
