#pragma once

#include "engine/base/Clock.h"

// The time stamps of saved games and messages.
//
// `Utils` is the inline namespace of the helpers that all subjects share. The others stand with their subject: prices,
// loot and weighted draws in game/items, GetMD5 in game/net/Cipher.h, HurtPlayer in exploration's Death.h.

namespace game {
inline namespace Utils {

/// Returns the seconds since 1970-01-01 00:00 UTC.
inline int GetTimestamp() {
    return static_cast<int>(engine::Clock::UnixTime());
}

/// Returns the device's local date and time at a time stamp.
inline engine::DateTime FromTimestamp(int timestamp) {
    return engine::Clock::LocalTime(timestamp);
}

} // namespace Utils
} // namespace game
