/*
 * Works out where walls stand from the rooms and doors of a map. Rooms are one row deep and `size`
 * cells wide; each adds its outline, and the doors then cut their lines out.
 */
#include "game/exploration/WallLine.h"

#include "game/records/GlobalDefinition.h"

#include <algorithm>
#include <set>
#include <tuple>

namespace game {

glm::vec3 WallLine::Middle() const {
    const float left = float(x) * CellWidth, front = float(y) * CellWidth;
    // A wall fills the start of its cell, and `inCell` is the middle of the rest. Were a cell 8
    // wide and a wall 1 thick, the rest would run from 1 to 8 with its middle at 4.5.
    const float inWall = WallThick / 2, inCell = WallThick / 2 + CellWidth / 2;
    return {left + (isOpposite ? inCell : inWall), RoomHeight / 2.0f, front + (isOpposite ? inWall : inCell)};
}

WallLine LineOf(const DoorParam& door) {
    if (door.isOpposite) return {true, int(door.room1CellX), int(std::max(door.room1CellY, door.room2CellY))};
    return {false, int(std::max(door.room1CellX, door.room2CellX)), int(door.room1CellY)};
}

std::vector<WallLine> WallsOf(const LevelData& map) {
    const auto order = [](const WallLine& a, const WallLine& b) {
        return std::tuple(a.isOpposite, a.y, a.x) < std::tuple(b.isOpposite, b.y, b.x);
    };
    // Being a set, it keeps a wall shared by two rooms once.
    std::set<WallLine, decltype(order)> lines(order);
    for (const RoomParam& room : map.roomParams) {
        const int left = int(room.cellX), right = left + int(room.size), y = int(room.cellY);
        // A room at x 2 with size 3 has its side lines at 2 and 5, and none in between.
        lines.insert({{false, left, y}, {false, right, y}});
        for (int x = left; x < right; ++x) lines.insert({{true, x, y}, {true, x, y + 1}});
    }
    // Doors come last, because a neighbouring room would insert the shared line again.
    for (const DoorParam& door : map.doorParams) lines.erase(LineOf(door));
    return {lines.begin(), lines.end()};
}

} // namespace game
