#pragma once

#include "engine/graphics/Values.h"
#include "engine/ui/Pointer.h"

#include <optional>

namespace engine {

/// Makes its object a button. While it is held down, everything on the object and below it sinks into
/// the shadow of its Image.
///
/// Not interactable it raises nothing, but still catches the click, and other listeners on the object
/// hear of it. It lies low and pale then, unless it has colours for this state: a tab that is open, say.
/// The one for texts also holds for those below the object.
class Button final : public Component, public PointerHandler {
public:
    bool interactable = true;
    std::optional<Color> disabledColor;
    std::optional<Color> disabledTextColor;

    Event<> clicked;

    bool LiesLow() const { return fingers_ > 0 || !interactable; }
    /// How visible it is in its state.
    float Opacity() const { return interactable || disabledColor ? 1 : 0.5f; }

    void OnHidden() override { fingers_ = 0; }
    bool Handles(PointerAction action) const override;
    void Handle(PointerAction action, const PointerEvent& event) override;

    FIELDS(Button, interactable, disabledColor, disabledTextColor)

private:
    int fingers_ = 0;
};

} // namespace engine
