#pragma once

#include "engine/base/Clock.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <limits>

// The time stamps of saved games and messages, and what renews once a day.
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

/// Returns a date as a number of days since 1970.
inline int DayNumber(const engine::DateTime& date) {
    using namespace std::chrono;
    return int(sys_days(year(date.year) / date.month / date.day).time_since_epoch().count());
}

/// Returns whether a date was noted while the clock was wrong, because it lies more than a day ahead. A date that is
/// only one day ahead can come from a journey to the west.
inline bool IsDaysAhead(int notedDay, int today) {
    return notedDay > today + 1;
}

/// Returns whether something that renews once a day, and did so last on the noted day, renews again today.
inline bool IsNewDay(int notedDay, int today) {
    return notedDay < today || IsDaysAhead(notedDay, today);
}

} // namespace Utils
} // namespace game
