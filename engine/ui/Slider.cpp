/*
 * Keeps a number within its limits and shows it through a bar and a knob. A touch becomes a share
 * of the track's width, and SetValue clamps the result, updates the display and then raises the
 * event, but only if the value changes.
 */
#include "engine/ui/Slider.h"

#include <algorithm>

namespace engine {

void Slider::OnCreated() {
    Show();
}

void Slider::SetLimits(float lowest, float highest) {
    minimum = lowest;
    maximum = std::max(lowest, highest);
    SetValue(value);
    // New limits change the share even when the value stays and SetValue returns early.
    Show();
}

void Slider::SetValue(float wanted) {
    // The comparison is written so that NaN becomes the minimum.
    const float held = wanted >= minimum ? std::min(wanted, maximum) : minimum;
    if (held == value) return;
    value = held;
    Show();
    changed.Raise(value);
}

void Slider::Show() {
    if (bar) bar->fillAmount = Share();
    if (!knob) return;
    const Anchors& there = knob->GetAnchors();
    knob->SetAnchors({{Share(), there.lower.y}, {Share(), there.upper.y}});
}

bool Slider::Handles(PointerAction action) const {
    return interactable && (action == PointerAction::Down || action == PointerAction::BeginDrag ||
                            action == PointerAction::Drag || action == PointerAction::EndDrag);
}

void Slider::Handle(PointerAction, const PointerEvent& event) {
    const RectTransform* track = RectTransform::Of(Owner());
    if (!track || track->Size().x <= 0) return;
    // Adding the pivot counts from the left edge: x = 50 on a track 200 wide with pivot 0.5 gives
    // 0.75.
    const float share = track->FromScreen(event.position).x / track->Size().x + track->Pivot().x;
    SetValue(minimum + std::clamp(share, 0.0f, 1.0f) * (maximum - minimum));
}

} // namespace engine
