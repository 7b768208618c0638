#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/graphics/Sprite.h"

#include <memory>

namespace engine {

/// Stands a sprite up in the world, on the object's place. Like a figure it leans toward the camera with its
/// object, and hides and is hidden where it stands.
///
///     SpriteRenderer: {sprite: Sprites/Food/Bread, height: 0.8}
class SpriteRenderer final : public Renderer {
public:
    std::shared_ptr<const Sprite> sprite;
    /// In units of the world; the width follows.
    float height = 1;
    FIELDS(SpriteRenderer, color, sprite, height)

    Ball Extent() const override;
    float Order(const RenderView& eye) const override;
    void Draw(RenderView& eye) const override;
};

} // namespace engine
