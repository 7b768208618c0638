#pragma once

#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"
#include "game/records/Engine.h"

// The on-screen joystick. It jumps under the finger that presses its area, and the player walks in the direction of the
// drag. Floor hazards slow the player down or invert the controls for a while.

namespace game {

class PlayerControl;

class UIJoystickPanel : public Component, public PointerHandler {
public:
    /// Returns the direction for a knob offset. Its length is always 1, however small the offset.
    static glm::vec2 Direction(glm::vec2 knob);

    FIELDS(UIJoystickPanel, BackGroudImage, SilderImage)

    /// Releases the joystick, even if the finger is still down. Does nothing before the first drag.
    void OnEndDrag();

    // The timers of both effects run only during a drag. A new call replaces the running effect of its kind.

    void Slowdown(float seconds, float scale);
    void Dizzy(float seconds) { dizzySeconds_ = seconds; }
    void ResetBuffStatus();
    bool IsSlowDown() const { return slowSeconds_ > 0; }
    bool IsDizzy() const { return dizzySeconds_ > 0; }

    /// Returns whether a window covers the joystick.
    bool IsBehindWindow() const;

    /// Starts the guided walk to the rapper in the hall. It ignores walls.
    void LoadData() { isGuideMove_ = true; }
    void CancelGuidedWalk() { isGuideMove_ = false; }

    void OnCreated() override;
    void OnStep(float seconds) override;
    void OnFrame(float seconds) override;
    bool Handles(PointerAction) const override { return true; }
    void Handle(PointerAction action, const PointerEvent& event) override;

private:
    void Pull(const PointerEvent& event);
    void Release();

    // The joystick, which hangs from the lower left corner of the screen, and its knob.
    Ref<RectTransform> BackGroudImage, SilderImage;

    glm::vec2 restingPlace_{0};
    bool isDraging_ = false;
    /// True once a drag has ever begun.
    bool isFirstDrag_ = false;
    glm::vec2 direction_{0};
    float slowSeconds_ = 0;
    float slowScale_ = 1;
    float dizzySeconds_ = 0;
    bool isGuideMove_ = false;
};

} // namespace game
