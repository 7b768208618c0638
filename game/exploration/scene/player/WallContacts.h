#pragma once

#include "engine/scene/Object.h"
#include "game/records/Engine.h"

#include <glm/vec2.hpp>

#include <vector>

namespace game {

/// The walls that a character touches, and which way it slides along them.
class WallContacts {
public:
    /// Walls are told apart from everything else by their names alone. Returns false for any other object, and
    /// for a wall that is already listed.
    bool Add(Object& wall, const glm::vec3& character);
    void Remove(const Object& wall);
    void Clear() { walls_.clear(); }

    /// Turns a direction that points into a touched wall along that wall, keeping its length.
    glm::vec2 Slide(const glm::vec2& dir) const;

private:
    enum class Side { Up, Down, Left, Right };
    struct Wall {
        Ref<Object> object;
        Side side;
    };

    bool Touches(Side side) const;

    std::vector<Wall> walls_;
};

} // namespace game
