/*
 * Paces heartbeats by real time, and counts one as sent as soon as it is handed out, before the
 * caller sends it.
 */
#include "game/net/HeartBeatGenerator.h"

#include "engine/base/Clock.h"

namespace game {

std::optional<HeartbeatReqMessage> HeartBeatGenerator::Poll() {
    const double now = Clock::RealTime();
    if (!enabled || now - last_heartbeat_tick < HEARTBEAT_INTERVAL) return std::nullopt;
    last_heartbeat_tick = now;
    HeartbeatReqMessage heartbeat;
    heartbeat.MsgID = MsgIDGenerator::NextID();
    return heartbeat;
}

} // namespace game
