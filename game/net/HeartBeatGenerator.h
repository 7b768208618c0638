#pragma once

#include "game/net/TransportMessages.h"

namespace game {

/// Tells a lasting connection when to send a sign of life. After each one it rests until that is answered.
struct HeartBeatGenerator {
    static inline bool enabled = true;

    /// Called once a frame; none while it isn't time.
    static std::optional<HeartbeatReqMessage> Poll();
    static void Reset() { last_heartbeat_tick = 0; }

private:
    /// Real seconds since start.
    static inline double last_heartbeat_tick = 0;
};

} // namespace game
