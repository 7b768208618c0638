#pragma once

#include "engine/motion/Colored.h"
#include "engine/scene/Component.h"

namespace engine {

/// The root of an interface: what lies below it is drawn over the world and takes pointers. It covers
/// the whole screen. In the interface camera's world (orthographic, 5 units up and down) it stands
/// around the origin. Several canvases are drawn in the order in which they were created.
class Canvas final : public Component {
public:
    static constexpr float unitsPerWorldUnit = 72;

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

/// Fades all that is below it and shuts its input off.
class CanvasGroup final : public Component, public Colored {
public:
    float opacity = 1;
    /// Off: no pointer and no typed text reaches anything below.
    bool takesInput = true;

    /// Of the colour only the opacity counts.
    Color GetColor() const override { return {1, 1, 1, opacity}; }
    void SetColor(const Color& color) override { opacity = color.a; }

    FIELDS(CanvasGroup, opacity, takesInput)
};

/// Lets what is below it show and take pointers only inside its rectangle.
class Mask final : public Component {
public:
    FIELDS(Mask)
};

} // namespace engine
