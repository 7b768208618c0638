#pragma once

#include "engine/base/Color.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <array>
#include <span>

// The painter takes the interface's textured quads back to front, in canvas units from the lower left corner. It
// batches consecutive quads with the same clip into one draw call, whatever their textures; only a camera's render
// target needs a call of its own. A quad costs no allocation.

namespace engine {

class Texture;

/// Corners in the order bottom left, top left, top right, bottom right.
struct PaintedQuad {
    std::array<glm::vec2, 4> corners;
    /// Left, top, right, bottom in the texture.
    glm::vec4 region;
    Color color;
};

class Painter {
public:
    virtual ~Painter() = default;

    virtual void Paint(const Texture& texture, std::span<const PaintedQuad> quads) = 0;
    /// Paints untextured triangles, three corners each, in one colour.
    virtual void PaintTriangles(std::span<const glm::vec2> corners, const Color& color) = 0;
    /// What is painted until the matching PopClip shows only inside the rectangle (left, bottom, right, top).
    virtual void PushClip(const glm::vec4& rectangle) = 0;
    virtual void PopClip() = 0;
};

} // namespace engine
