#pragma once

#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"

namespace engine {

/// A window onto something larger: a finger moves the content, which coasts on after it. The content
/// always covers the window, or lies in its upper left corner if it is smaller.
///
///     Mask:
///     ScrollView: {content: Content, bar: Bar}
class ScrollView final : public Component, public PointerHandler {
public:
    Ref<RectTransform> content;
    bool horizontal = false;
    bool vertical = true;
    /// Shows which part is in sight, as a piece of its parent's height.
    Ref<RectTransform> bar;

    void OnFrame(float seconds) override;
    void OnHidden() override;
    bool Handles(PointerAction action) const override;
    void Handle(PointerAction action, const PointerEvent& event) override;

    FIELDS(ScrollView, content, horizontal, vertical, bar)

private:
    void Move(glm::vec2 way);
    void ShowBar() const;

    /// Where the finger is, in units of this window.
    glm::vec2 finger_{0};
    bool dragged_ = false;
    /// By the finger, since the last frame.
    glm::vec2 moved_{0};
    /// Units a second.
    glm::vec2 speed_{0};
};

} // namespace engine
