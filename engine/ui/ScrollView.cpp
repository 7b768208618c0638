/*
 * Moves content behind a window by dragging and coasting. Handle shifts the content at once and
 * adds the way up in moved_, from which OnFrame derives a speed while the drag lasts and coasts
 * with it afterwards. Both go through Move, which corrects the ends.
 */
#include "engine/ui/ScrollView.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

/// The fraction of its speed that coasting content keeps after one second.
constexpr float kKeptSpeed = 0.03f;
constexpr float kMinSpeed = 10;

/// Returns how far the content must move to close a gap at either end. Content shorter than the window aligns with the
/// first end.
float Correction(float gapAtFirst, float gapAtLast) {
    if (gapAtFirst > 0) return gapAtFirst;
    // Moves back no further than the first end allows: gaps of -30 and 50 give -30, not -50.
    return gapAtLast > 0 ? -std::min(gapAtLast, -gapAtFirst) : 0;
}

} // namespace

bool ScrollView::Handles(PointerAction action) const {
    using Is = PointerAction;
    return action == Is::BeginDrag || action == Is::Drag || action == Is::EndDrag;
}

void ScrollView::Handle(PointerAction action, const PointerEvent& event) {
    const RectTransform* window = RectTransform::Of(Owner());
    if (!window || !content) return;
    const glm::vec2 finger = window->FromScreen(event.position);
    if (action == PointerAction::BeginDrag) {
        // Starting from event.start makes the first Move include the way to the current position.
        finger_ = window->FromScreen(event.start);
        speed_ = glm::vec2(0);
    }
    dragged_ = action != PointerAction::EndDrag;
    Move(finger - finger_);
    moved_ += finger - finger_;
    finger_ = finger;
}

void ScrollView::OnFrame(float seconds) {
    if (!content || seconds <= 0) return;
    if (dragged_) {
        // Averages old and new speed: 10 units in 0.02 seconds from rest give 250, not 500. A
        // finger that rests before release halves the speed each frame, so the content hardly
        // coasts.
        speed_ = glm::mix(speed_, moved_ / seconds, 0.5f);
        moved_ = glm::vec2(0);
    } else if (glm::length(speed_) > kMinSpeed) {
        Move(speed_ * seconds);
        // The power makes the slowdown independent of the frame rate.
        speed_ *= std::pow(kKeptSpeed, seconds);
    }
    ShowBar();
}

void ScrollView::OnHidden() {
    dragged_ = false;
    speed_ = moved_ = glm::vec2(0);
}

void ScrollView::Move(glm::vec2 way) {
    const RectTransform& window = *RectTransform::Of(Owner());
    const glm::vec2 wanted = way * glm::vec2(horizontal, vertical);
    const glm::vec2 lower = -window.Pivot() * window.Size(), upper = lower + window.Size();
    const glm::vec2 contentLower = window.FromScreen(content->ToScreen(-content->Pivot() * content->Size())) + wanted;
    const glm::vec2 contentUpper = contentLower + content->Size();
    // The first end is the left one across but the top one down, hence the opposite signs.
    const glm::vec2 back(-Correction(contentLower.x - lower.x, upper.x - contentUpper.x),
                         Correction(upper.y - contentUpper.y, contentLower.y - lower.y));
    content->SetAnchoredPosition(content->AnchoredPosition() + wanted + back * glm::vec2(horizontal, vertical));
}

void ScrollView::ShowBar() const {
    if (!bar) return;
    const RectTransform& window = *RectTransform::Of(Owner());
    const float all = content->Size().y, seen = window.Size().y;
    // How far the content's top lies above the window's. With 400 units of content, 100 seen and a
    // top of 100, the bar spans 0.5 to 0.75.
    const float top = window.FromScreen(content->ToScreen((1.0f - content->Pivot()) * content->Size())).y -
                      (1 - window.Pivot().y) * seen;
    const bool needed = all > seen + 1;
    const float from = needed ? std::clamp(1 - (top + seen) / all, 0.0f, 1.0f) : 0;
    const float to = needed ? std::clamp(1 - top / all, 0.0f, 1.0f) : 1;
    const Anchors& there = bar->GetAnchors();
    bar->SetAnchors({{there.lower.x, from}, {there.upper.x, to}});
    if (bar->Owner()) bar->Owner()->SetActive(needed);
}

} // namespace engine
