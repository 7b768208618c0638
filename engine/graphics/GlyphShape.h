#pragma once

#include <glm/vec2.hpp>

#include <vector>

namespace engine {

/// A rasterised glyph: each pixel's coverage from 0 to 1, row by row from the top.
struct GlyphShape {
    explicit GlyphShape(glm::ivec2 extent) : size(extent), pixels(static_cast<std::size_t>(extent.x) * extent.y) {}

    glm::ivec2 size;
    std::vector<float> pixels;

    /// Returns 0 outside the shape.
    float At(glm::ivec2 at) const;

    /// Returns the shape with strokes that are wider by that many pixels to the left and right, and by half as many
    /// above and below. It grows on every side by that width, rounded up.
    GlyphShape Bold(float width) const;
    /// Returns the area within that many pixels of the glyph.
    GlyphShape Outline(int width) const;
};

} // namespace engine
