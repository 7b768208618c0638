#pragma once

#include "engine/graphics/Values.h"
#include "engine/motion/Colored.h"
#include "engine/scene/Component.h"

#include <glm/vec3.hpp>

namespace engine {

class RenderView;

/// A bounding sphere.
struct Ball {
    glm::vec3 middle;
    float radius;
};

/// The base of everything that cameras draw. A disabled renderer stays in the world but isn't drawn.
class Renderer : public Component, public Colored {
public:
    /// The tint of this renderer alone, however many share its material.
    Color color;

    Color GetColor() const override { return color; }
    void SetColor(const Color& value) override { color = value; }

    virtual Ball Extent() const = 0;
    /// Returns the sort key. A higher one is drawn earlier.
    virtual float Order(const RenderView& eye) const = 0;
    virtual void Draw(RenderView& eye) const = 0;

    void OnShown() override;
    void OnHidden() override;
};

} // namespace engine
