#pragma once

#include "engine/base/Clock.h"

#include <algorithm>
#include <cmath>
#include <limits>

// The time stamps of saved games and messages.
//
// Arithmetic for numbers that come from a saved game or another player, and so can be anything.
//
// `Utils` is the inline namespace of the helpers that all subjects share. The others stand with their subject: prices,
// loot and weighted draws in game/items, GetMD5 in game/net/Cipher.h, HurtPlayer in exploration's Death.h.

namespace game {
inline namespace Utils {

/// Returns the seconds since 1970-01-01 00:00 UTC.
inline int GetTimestamp() {
    return static_cast<int>(engine::Clock::UnixTime());
}

/// Cuts a number toward zero. Unlike a cast, it is safe for NaN, which gives 0, and for what doesn't fit. The result
/// can always be negated.
inline int Truncate(double value) {
    constexpr double kLargest = std::numeric_limits<int>::max();
    return std::isnan(value) ? 0 : int(std::clamp(value, -kLargest, kLargest));
}

/// Adds two numbers. A sum that doesn't fit becomes the largest or the smallest one.
inline int AddSaturated(int a, int b) {
    return Truncate(double(a) + double(b));
}

/// Returns the device's local date and time at a time stamp.
inline engine::DateTime FromTimestamp(int timestamp) {
    return engine::Clock::LocalTime(timestamp);
}

} // namespace Utils
} // namespace game
