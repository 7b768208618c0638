/*
 * Counts the pointers that hold the button down, and turns a click into an event.
 */
#include "engine/ui/Button.h"

#include <algorithm>

namespace engine {

bool Button::Handles(PointerAction action) const {
    return action == PointerAction::Down || action == PointerAction::Up || action == PointerAction::Click;
}

void Button::Handle(PointerAction action, const PointerEvent&) {
    if (action == PointerAction::Down) ++fingers_;
    // OnHidden may have reset the count before this pointer is lifted.
    if (action == PointerAction::Up) fingers_ = std::max(fingers_ - 1, 0);
    if (action == PointerAction::Click && interactable) clicked.Raise();
}

} // namespace engine
