/*
 * Moves its object around a centre in evenly spaced jumps. Begin divides the duration by the
 * number of jumps, OnFrame counts the time and the jumps, and the last one ends the shake on the
 * centre.
 */
#include "game/battle/scene/Shake.h"

#include "engine/base/Random.h"
#include "engine/scene/Object.h"

namespace game {

REGISTER_COMPONENTS(Shake)

void Shake::DoShake(const glm::vec3& center, float duration, int jumps, const glm::vec3& strength, bool fadeOut) {
    ShakeCenter = center;
    ShakeDuration = duration;
    ShakeTime = jumps;
    ShakeStrength = strength;
    ShakeFadeOut = fadeOut;
    Begin();
}

void Shake::Begin() {
    OnBegin.Raise();
    IsShaking = true;
    timer_ = 0;
    updateDuration_ = ShakeTime > 0 ? ShakeDuration / float(ShakeTime) : 0;
    updateCnt_ = 0;
}

void Shake::OnFrame(float seconds) {
    if (!IsShaking) return;
    timer_ += seconds;
    if (timer_ < updateDuration_) return;
    // The excess is kept for the next jump: with 4 jumps in 1 s, a frame of 0.3 s leaves 0.05 s.
    timer_ -= updateDuration_;
    Jump();
    if (++updateCnt_ < ShakeTime) return;
    IsShaking = false;
    Owner()->Place().SetPosition(ShakeCenter);
    OnComplete.Raise();
}

void Shake::Jump() {
    glm::vec3 strength = ShakeStrength;
    if (ShakeFadeOut && ShakeDuration > 0) strength *= 1 - timer_ / ShakeDuration;
    glm::vec3 position = ShakeCenter;
    for (int axis = 0; axis < 3; ++axis) position[axis] += strength[axis] * Random::Float(-1, 1);
    Owner()->Place().SetPosition(position);
}

} // namespace game
