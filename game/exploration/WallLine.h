#pragma once

#include "game/exploration/FloorGrid.h"

#include <vector>

namespace game {

/// One side of a map cell, where a wall or a door can stand. An opposite line runs along x and closes the
/// cell (x, y) toward the camera; a side line runs along z and closes it on the left.
struct WallLine {
    bool isOpposite;
    int x;
    int y;

    bool operator==(const WallLine&) const = default;

    /// Returns the line's middle in the world, at half the height of a wall.
    glm::vec3 Middle() const;
    float Length() const { return isOpposite ? CellWidth : CellWidth - WallThick; }
    /// Returns the first row in which this line covers the player: see WallFading.
    int Front() const { return isOpposite ? y : y + 1; }
};

WallLine LineOf(const DoorParam& door);
/// All sides of rooms that have no door: the side lines first, then the opposite ones, each row by row.
std::vector<WallLine> WallsOf(const LevelData& map);

} // namespace game
