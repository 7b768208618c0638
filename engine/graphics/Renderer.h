#pragma once

#include "engine/graphics/Values.h"
#include "engine/motion/Colored.h"
#include "engine/scene/Component.h"

#include <glm/vec3.hpp>

namespace engine {

class RenderView;

/// Where something is, roughly: all of it lies inside a ball.
struct Ball {
    glm::vec3 middle;
    float radius;
};

/// Something that cameras see. Switched off (SetEnabled), it stays in the world and only isn't drawn.
class Renderer : public Component, public Colored {
public:
    /// Belongs to this renderer alone, however many share its material.
    Color color;

    Color GetColor() const override { return color; }
    void SetColor(const Color& value) override { color = value; }

    virtual Ball Extent() const = 0;
    /// What is higher is drawn earlier.
    virtual float Order(const RenderView& eye) const = 0;
    virtual void Draw(RenderView& eye) const = 0;

    void OnShown() override;
    void OnHidden() override;
};

} // namespace engine
