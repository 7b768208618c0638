#include "engine/contacts/Plane.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

// The circle moves in steps of at most half its radius, so its centre can't enter a rectangle, however thin. After each
// step it is pushed out of the rectangles that it overlaps, the deepest first: in that order it doesn't catch on the
// seam between two wall pieces. A push is perpendicular to the wall, so the circle slides along it.

namespace engine {

namespace {

constexpr float kTolerance = 1e-5f;
constexpr int kMaxPushes = 32;

const Rectangle* Nearest(const glm::vec2& center, std::span<const Rectangle> solids) {
    const auto nearer = [&](const Rectangle& a, const Rectangle& b) { return Gap(center, 0, a) < Gap(center, 0, b); };
    const auto found = std::min_element(solids.begin(), solids.end(), nearer);
    return found == solids.end() ? nullptr : &*found;
}

float DepthInWalls(const glm::vec2& center, float radius, std::span<const Rectangle> solids) {
    const Rectangle* wall = Nearest(center, solids);
    return wall ? std::max(0.0f, -Gap(center, radius, *wall)) : 0;
}

/// Returns the nearest centre at which the circle only touches the rectangle.
glm::vec2 PushOut(glm::vec2 center, float radius, const Rectangle& wall) {
    const glm::vec2 nearest = glm::clamp(center, wall.min, wall.max);
    const glm::vec2 away = center - nearest;
    const float distance = glm::length(away);
    if (distance > 0) return nearest + away / distance * radius;

    // The centre is inside the rectangle: leave through the nearest side.
    const glm::vec2 below = center - wall.min;
    const glm::vec2 above = wall.max - center;
    const float shortest = std::min({below.x, below.y, above.x, above.y});
    if (shortest == below.x)
        center.x = wall.min.x - radius;
    else if (shortest == above.x)
        center.x = wall.max.x + radius;
    else if (shortest == below.y)
        center.y = wall.min.y - radius;
    else
        center.y = wall.max.y + radius;
    return center;
}

glm::vec2 PushOutOfAll(glm::vec2 center, float radius, std::span<const Rectangle> solids) {
    for (int i = 0; i < kMaxPushes; ++i) {
        const Rectangle* wall = Nearest(center, solids);
        if (!wall || Gap(center, radius, *wall) >= -kTolerance) break;
        center = PushOut(center, radius, *wall);
    }
    return center;
}

} // namespace

float Gap(const glm::vec2& center, float radius, const Rectangle& rectangle) {
    const glm::vec2 outside = glm::max(rectangle.min - center, center - rectangle.max);
    const float inside = std::min(0.0f, std::max(outside.x, outside.y));
    return glm::length(glm::max(outside, glm::vec2(0))) + inside - radius;
}

glm::vec2 Slide(const glm::vec2& center, float radius, const glm::vec2& move, std::span<const Rectangle> solids) {
    const int steps = std::max(1, static_cast<int>(std::ceil(glm::length(move) / (radius / 2))));
    glm::vec2 position = center;
    for (int i = 0; i < steps; ++i) {
        const glm::vec2 next = PushOutOfAll(position + move / static_cast<float>(steps), radius, solids);
        // The circle stops before a gap that is too narrow. If it is stuck already, it may move as long as it gets no
        // deeper.
        const float before = DepthInWalls(position, radius, solids);
        if (DepthInWalls(next, radius, solids) > before + kTolerance) break;
        position = next;
    }
    return position;
}

} // namespace engine
