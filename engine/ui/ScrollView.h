#pragma once

#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"

namespace engine {

/// A viewport onto larger content, which a finger drags and which then coasts. The content always covers the viewport,
/// or sits in its upper left corner if it is smaller.
///
///     Mask:
///     ScrollView: {content: Content, bar: Bar}
class ScrollView final : public Component, public PointerHandler {
public:
    Ref<RectTransform> content;
    bool horizontal = false;
    bool vertical = true;
    /// The scroll bar, which covers the visible share of its parent's height. It is hidden while all content fits.
    Ref<RectTransform> bar;

    void OnFrame(float seconds) override;
    void OnHidden() override;
    bool Handles(PointerAction action) const override;
    void Handle(PointerAction action, const PointerEvent& event) override;

    FIELDS(ScrollView, content, horizontal, vertical, bar)

private:
    void Move(glm::vec2 way);
    void ShowBar() const;

    /// The finger's position in this view's units.
    glm::vec2 finger_{0};
    bool dragged_ = false;
    /// How far the finger has moved since the last frame.
    glm::vec2 moved_{0};
    /// Units a second.
    glm::vec2 speed_{0};
};

} // namespace engine
