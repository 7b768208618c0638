#include "engine/base/Clock.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>
#include <optional>

namespace engine {

namespace {

using Steady = std::chrono::steady_clock;

/// The time of the start, moved forward by the length of each pause.
Steady::time_point start = Steady::now();
std::optional<Steady::time_point> pausedAt;

float frameTime = 0;
double gameTime = 0;
double lastFrame = 0;

/// The time while Hold has frozen the clock.
struct Held {
    double realTime;
    double unixTime;
};
std::optional<Held> held;

} // namespace

float Clock::FrameTime() {
    return frameTime;
}
double Clock::GameTime() {
    return gameTime;
}

double Clock::RealTime() {
    if (held) return held->realTime;
    return std::chrono::duration<double>(pausedAt.value_or(Steady::now()) - start).count();
}

std::int64_t Clock::UnixTime() {
    return held ? static_cast<std::int64_t>(std::floor(held->unixTime)) : static_cast<std::int64_t>(std::time(nullptr));
}

DateTime Clock::LocalTime(std::int64_t unixTime) {
    const std::time_t time = unixTime;
    std::tm local{};
    tzset();
    localtime_r(&time, &local);
    return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min, local.tm_sec};
}

void Clock::BeginFrame() {
    const double now = RealTime();
    frameTime = std::clamp(static_cast<float>(now - lastFrame), 0.0f, kLongestFrame);
    gameTime += frameTime;
    lastFrame = now;
}

void Clock::BeginFrame(float seconds) {
    Pass(seconds);
    frameTime = std::clamp(seconds, 0.0f, kLongestFrame);
    gameTime += frameTime;
    lastFrame = RealTime();
}

void Clock::Pause() {
    if (!pausedAt) pausedAt = Steady::now();
}

void Clock::Resume() {
    if (pausedAt) start += Steady::now() - *pausedAt;
    pausedAt.reset();
}

void Clock::Hold(std::int64_t unixTime) {
    // Real time restarts at 0, so that times round the same way in every run and a seeded fight is reproducible.
    held = {held ? held->realTime : 0, static_cast<double>(unixTime)};
}

void Clock::Pass(double seconds) {
    if (!held) return;
    held->realTime += seconds;
    held->unixTime += seconds;
}

void Clock::Release() {
    held.reset();
}

} // namespace engine
