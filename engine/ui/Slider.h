#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"

namespace engine {

/// A number between two limits, as a bar that fills from the left. A finger on it sets the number.
///
///     Slider: {maximum: 10, value: 5, bar: Bar, knob: Knob}
class Slider final : public Component, public PointerHandler {
public:
    bool interactable = true;
    /// Raised inside the call that changes the value.
    Event<float> changed;

    float Maximum() const { return maximum; }
    void SetLimits(float lowest, float highest);

    float Value() const { return value; }
    /// Sets the value, clamped to the limits.
    void SetValue(float wanted);

    void OnCreated() override;
    bool Handles(PointerAction action) const override;
    void Handle(PointerAction action, const PointerEvent& event) override;

    FIELDS(Slider, interactable, minimum, maximum, value, bar, knob)

private:
    float Share() const { return maximum > minimum ? (value - minimum) / (maximum - minimum) : 0; }
    void Show();

    // The fields have the names that templates use.
    float minimum = 0;
    float maximum = 1;
    float value = 0;
    /// Filled up to the value.
    Ref<Image> bar;
    /// Positioned at the value.
    Ref<RectTransform> knob;
};

} // namespace engine
