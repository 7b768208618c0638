#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "game/records/Engine.h"

#include <glm/vec3.hpp>

namespace game {

/// Shakes its object: it jumps a number of times to random points in a box around a centre, and ends on the centre.
class Shake final : public Component {
public:
    bool IsShaking = false;
    /// A world position.
    glm::vec3 ShakeCenter{0};
    float ShakeDuration = 0;
    /// The number of jumps. A frame makes one at most, so slow frames lengthen the shake.
    int ShakeTime = 1;
    /// Half the size of the box.
    glm::vec3 ShakeStrength{0};
    bool ShakeFadeOut = false;
    Event<> OnBegin, OnComplete;

    FIELDS(Shake, ShakeCenter, ShakeDuration, ShakeTime, ShakeStrength, ShakeFadeOut)

    void DoShake(const glm::vec3& center, float duration, int jumps, const glm::vec3& strength, bool fadeOut);
    /// Starts over with the stored values.
    void Begin();
    void ClearOnBeginEvents() { OnBegin.Clear(); }
    void ClearOnCompleteEvents() { OnComplete.Clear(); }

    void OnFrame(float seconds) override;

private:
    void Jump();

    float timer_ = 0;
    float updateDuration_ = 0;
    int updateCnt_ = 0;
};

} // namespace game
