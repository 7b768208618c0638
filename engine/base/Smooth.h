#pragma once

#include <cmath>

namespace engine {

/// Moves a value toward a target like a critically damped spring: it starts and ends gently, takes about
/// the smoothing time and never overshoots. The caller keeps the velocity from call to call.
inline float Smooth(float current, float target, float& velocity, float smoothingTime, float seconds) {
    constexpr float shortestTime = 0.0001f;
    const float stiffness = 2 / std::fmax(smoothingTime, shortestTime);
    const float distance = current - target;
    const float pull = velocity + stiffness * distance;
    const float decay = std::exp(-stiffness * seconds);
    const float next = target + (distance + pull * seconds) * decay;
    if ((next - target) * distance < 0) {
        velocity = 0;
        return target;
    }
    velocity = (velocity - stiffness * pull * seconds) * decay;
    return next;
}

} // namespace engine
