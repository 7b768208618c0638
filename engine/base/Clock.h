#pragma once

#include <cstdint>

// The clocks of the game.
//
// Game time is the sum of the frame times, each capped at a third of a second: a request to the server may block a
// frame for seconds, and movement must not jump that far. Real time is not capped. Both stand still while the game is
// in the background, so a fight goes on where it was left.
//
// A test freezes the clock with Hold. Then only frames of a given length and Pass advance it.

namespace engine {

struct DateTime {
    int year = 1970;
    int month = 1;
    int day = 1;
    int hour = 0;
    int minute = 0;
    int second = 0;

    bool operator==(const DateTime&) const = default;
};

class Clock {
public:
    static constexpr float kLongestFrame = 0.33f;

    /// The length of the running frame in game time.
    static float FrameTime();
    /// Seconds of game time since start.
    static double GameTime();
    /// Seconds since start without pauses, read at the moment of the call.
    static double RealTime();

    /// Seconds since 1970-01-01 00:00 UTC.
    static std::int64_t UnixTime();
    /// Converts a Unix time to the device's local date and time.
    static DateTime LocalTime(std::int64_t unixTime);
    static DateTime LocalTime() { return LocalTime(UnixTime()); }

    /// Begins a frame whose length is the real time since the last one began.
    static void BeginFrame();
    /// Begins a frame of a given length.
    static void BeginFrame(float seconds);

    /// Stops game time and real time until Resume. The date goes on.
    static void Pause();
    static void Resume();

    static void Hold(std::int64_t unixTime);
    /// Advances a held clock without running a frame. Does nothing unless the clock is held.
    static void Pass(double seconds);
    /// Ends Hold.
    static void Release();
};

} // namespace engine
