#pragma once

#include "engine/graphics/Values.h"
#include "engine/ui/Pointer.h"

#include <optional>

namespace engine {

/// Makes its object a button. While it is held down, everything on the object and below it sinks into
/// the shadow of its Image.
///
/// When it is not interactable it raises nothing, but still catches the click, and other listeners on the object get
/// it. It is then drawn pressed, and also pale unless it has a `disabledColor` (an open tab has one). The text colour
/// also applies to its descendants' texts.
class Button final : public Component, public PointerHandler {
public:
    bool interactable = true;
    std::optional<Color> disabledColor;
    std::optional<Color> disabledTextColor;

    Event<> clicked;

    bool LiesLow() const { return fingers_ > 0 || !interactable; }
    /// Returns the opacity for its current state.
    float Opacity() const { return interactable || disabledColor ? 1 : 0.5f; }

    void OnHidden() override { fingers_ = 0; }
    bool Handles(PointerAction action) const override;
    void Handle(PointerAction action, const PointerEvent& event) override;

    FIELDS(Button, interactable, disabledColor, disabledTextColor)

private:
    int fingers_ = 0;
};

} // namespace engine
