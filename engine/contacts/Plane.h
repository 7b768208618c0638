#pragma once

#include <glm/vec2.hpp>

#include <span>

// Geometry of the floor plane: a circle that moves among rectangles.

namespace engine {

/// Its sides run along the axes.
struct Rectangle {
    glm::vec2 min;
    glm::vec2 max;
};

/// From the circle's edge to the rectangle; below 0 if they overlap.
float Gap(const glm::vec2& center, float radius, const Rectangle& rectangle);

/// Where the circle gets to if it wants to move by that much. Rectangles stop it, and it slides along
/// them; one that has come over the circle pushes it out.
glm::vec2 Slide(const glm::vec2& center, float radius, const glm::vec2& move, std::span<const Rectangle> solids);

} // namespace engine
