#pragma once

#include <glm/vec2.hpp>

#include <span>

// Geometry of the floor plane: a circle that moves among rectangles.

namespace engine {

/// An axis-aligned rectangle.
struct Rectangle {
    glm::vec2 min;
    glm::vec2 max;
};

/// Returns the distance from the circle's edge to the rectangle, which is negative if they overlap.
float Gap(const glm::vec2& center, float radius, const Rectangle& rectangle);

/// Returns the circle's centre after the move. Rectangles block the circle, which slides along them; one that already
/// overlaps it pushes it out.
glm::vec2 Slide(const glm::vec2& center, float radius, const glm::vec2& move, std::span<const Rectangle> solids);

} // namespace engine
