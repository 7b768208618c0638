#pragma once

#include "engine/motion/Colored.h"
#include "engine/scene/Component.h"

namespace engine {

/// The root of an interface: its descendants are drawn over the world and receive pointers. It covers the whole screen.
/// In the interface's world space (orthographic, 5 units up and down) it is centred on the origin. Canvases are drawn
/// in order of creation.
class Canvas final : public Component {
public:
    static constexpr float kUnitsPerWorldUnit = 72;

    void OnCreated() override;

    FIELDS(Canvas)
};

/// Lifts its object, with all below it, out of the drawing order of the tree: it is drawn over all canvases and
/// is hit first. It keeps its place, opacity and input switch from its parents, but no Mask above clips it.
class SortingCanvas final : public Component {
public:
    /// A higher order lies on top. Of two equal ones, the one that was created later does.
    int order = 1;

    void OnCreated() override;

    FIELDS(SortingCanvas, order)
};

/// Multiplies the opacity of its whole tree, and can disable its input.
class CanvasGroup final : public Component, public Colored {
public:
    float opacity = 1;
    /// While false, no pointer and no typed text reaches its tree.
    bool takesInput = true;

    /// Only the colour's alpha is used.
    Color GetColor() const override { return {1, 1, 1, opacity}; }
    void SetColor(const Color& color) override { opacity = color.a; }

    FIELDS(CanvasGroup, opacity, takesInput)
};

/// Clips its descendants, and their pointer hits, to its rectangle.
class Mask final : public Component {
public:
    FIELDS(Mask)
};

} // namespace engine
