#pragma once

#include <glm/vec2.hpp>

#include <vector>

namespace engine {

/// A glyph as it is drawn: how opaque each pixel is, from 0 to 1, row by row from the top.
struct GlyphShape {
    explicit GlyphShape(glm::ivec2 extent) : size(extent), pixels(static_cast<std::size_t>(extent.x) * extent.y) {}

    glm::ivec2 size;
    std::vector<float> pixels;

    /// 0 outside.
    float At(glm::ivec2 at) const;

    /// Strokes get wider by so many pixels on each side. The shape grows by the next whole number.
    GlyphShape Bold(float width) const;
    /// All that is within so many pixels of the glyph.
    GlyphShape Outline(int width) const;
};

} // namespace engine
