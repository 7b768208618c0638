#pragma once

#include "game/net/TransportMessages.h"

namespace game {

/// Decides when a persistent connection sends a heartbeat. NetMgr clears `enabled` after each one, and the reply sets
/// it again.
struct HeartBeatGenerator {
    static inline bool enabled = true;

    /// Called once a frame. Returns a heartbeat if one is due.
    static std::optional<HeartbeatReqMessage> Poll();
    static void Reset() { last_heartbeat_tick = 0; }

private:
    /// Real seconds since start.
    static inline double last_heartbeat_tick = 0;
};

} // namespace game
