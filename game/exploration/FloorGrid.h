#pragma once

#include "game/records/Floor.h"
#include "game/records/GlobalDefinition.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <optional>
#include <vector>

// Positions on a floor come in three units. A map cell is as wide as the smallest room plus one wall. The grid divides
// a cell into 17 units: one for the wall, then 16 for the room. Two grid units make one world unit. Rows of cells and
// of the grid are numbered away from the camera.

namespace game {

/// For each unit of the floor: which room or door it belongs to, and what stands there.
class FloorGrid {
public:
    struct Unit {
        CellWord cell = 0;
        GridObstacle obstacle = OT_EMPTY;

        std::optional<int> RoomID() const { return IsRoom(cell) ? std::optional(GetID(cell, ROOM_TAG)) : std::nullopt; }
        std::optional<int> DoorID() const { return IsDoor(cell) ? std::optional(GetID(cell, DOOR_TAG)) : std::nullopt; }
    };

    FloorGrid() = default;
    explicit FloorGrid(const LevelData& map);

    int Width() const { return width_; }
    int Depth() const { return depth_; }
    const Unit& At(int row, int column) const { return units_[row * width_ + column]; }
    /// Returns the unit at a world position, or null outside the floor.
    const Unit* Find(float x, float z) const;
    /// Returns the room at a world position, or 0 in walls, in doors and outside the floor.
    int RoomIdAt(float x, float z) const;

private:
    Unit& At(int row, int column) { return units_[row * width_ + column]; }
    void AddRoom(const RoomParam& room);
    void AddDoor(const DoorParam& door);

    int width_ = 0;
    int depth_ = 0;
    std::vector<Unit> units_;
};

/// Returns the world position of the middle of a placeholder's footprint.
glm::vec3 PlaceOf(const PlaceholderParam& placeholder, const LevelData& map);

} // namespace game
