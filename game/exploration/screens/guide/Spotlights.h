#pragma once

#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"
#include "game/records/Engine.h"

// The masks that darken the screen around a guide step's target. The hole starts larger than the screen and shrinks
// onto the target, which it follows while a window is still coming in.

namespace game {

/// Lets pointers on the target through the mask, and keeps all others on it.
class GuidanceEventPenetrate final : public Component, public RaycastFilter {
public:
    /// Passing null makes the mask catch every pointer.
    void SetTargetImage(RectTransform* target) { targetImage_ = target; }
    bool CatchesPointerAt(glm::vec2 screenPoint) const override;

    FIELDS(GuidanceEventPenetrate)

private:
    Ref<RectTransform> targetImage_;
};

/// What the two shapes have in common. Its object also has a HoleMask and a GuidanceEventPenetrate.
class Spotlight : public Component, public PointerHandler {
public:
    /// A box, counted from the middle of the screen.
    struct Hole {
        glm::vec2 center{0}, halfSize{0};
    };

    /// Returns where the hole comes to rest.
    const Hole& RestingHole() const { return resting_; }
    /// Returns null once the target is destroyed.
    const RectTransform* Target() const { return target_; }
    /// Returns whether the step asks the player to press its target.
    bool WaitsForTarget() const { return waitsForTarget_; }
    /// Returns whether a tap on the mask would advance the guide now.
    bool ClosesOnTap() const;

    void OnFrame(float seconds) override;
    bool Handles(PointerAction action) const override { return action == PointerAction::Click; }
    void Handle(PointerAction action, const PointerEvent& event) override;

    FIELDS(Spotlight)

protected:
    void Show(RectTransform& target, bool closesOnAnyTap);
    /// Returns the hole's half size around a target of that half size.
    virtual glm::vec2 HoleAround(glm::vec2 halfSize) const = 0;

    /// The delay has passed, so a tap on the mask closes the step.
    bool IsCanClickHide = false;
    /// The seconds counted toward that delay.
    float StartComputationTime = 0;

private:
    void FollowTarget();
    void CountDelay(float seconds);
    bool IsTargetOutOfReach() const;

    /// The delay is being counted.
    bool IsCanClickHideTog = false;
    bool waitsForTarget_ = false;
    /// Seconds since the target could last be pressed.
    float outOfReachTime_ = 0;
    Ref<RectTransform> target_;
    Hole resting_;
    glm::vec2 shrinkVelocity_{0};
};

class RectGuidanceController final : public Spotlight {
public:
    /// With `closesOnAnyTap` a tap on the mask advances the guide after a second; otherwise only the target does.
    void ShowRectGuide(RectTransform& target, bool closesOnAnyTap) { Show(target, closesOnAnyTap); }

    FIELDS_AFTER(Spotlight, RectGuidanceController)

private:
    glm::vec2 HoleAround(glm::vec2 halfSize) const override { return halfSize; }
};

/// Its circle passes through the target's corners.
class CircleGuidanceController final : public Spotlight {
public:
    /// The same as ShowRectGuide, except that no delay is carried over from an earlier step.
    void ShowCircleGuide(RectTransform& target, bool closesOnAnyTap);

    FIELDS_AFTER(Spotlight, CircleGuidanceController)

private:
    glm::vec2 HoleAround(glm::vec2 halfSize) const override;
};

} // namespace game
