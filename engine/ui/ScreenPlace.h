#pragma once

#include <glm/vec2.hpp>

namespace engine {

/// A rectangle's transform on the screen: its origin, and its unit vectors to the right and up.
struct ScreenPlace {
    glm::vec2 origin{0};
    glm::vec2 right{1, 0};
    glm::vec2 up{0, 1};

    bool operator==(const ScreenPlace&) const = default;

    glm::vec2 ToScreen(glm::vec2 local) const { return origin + right * local.x + up * local.y; }
    glm::vec2 FromScreen(glm::vec2 point) const {
        const glm::vec2 away = point - origin;
        const float area = Area();
        if (area == 0) return glm::vec2(0);
        return glm::vec2(away.x * up.y - away.y * up.x, away.y * right.x - away.x * right.y) / area;
    }
    /// Returns 0 if the rectangle is scaled to nothing.
    float Area() const { return right.x * up.y - right.y * up.x; }
    ScreenPlace MovedBy(glm::vec2 local) const { return {ToScreen(local), right, up}; }
};

} // namespace engine
