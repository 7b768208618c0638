#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/graphics/Sprite.h"

#include <memory>

namespace engine {

/// Draws an upright sprite at its object's position. Like a figure it leans toward the camera with its object, and has
/// the depth of its foot.
///
///     SpriteRenderer: {sprite: Sprites/Food/Bread, height: 0.8}
class SpriteRenderer final : public Renderer {
public:
    std::shared_ptr<const Sprite> sprite;
    /// The height in world units. The width follows from the sprite.
    float height = 1;
    FIELDS(SpriteRenderer, color, sprite, height)

    Ball Extent() const override;
    float Order(const RenderView& eye) const override;
    void Draw(RenderView& eye) const override;
};

} // namespace engine
