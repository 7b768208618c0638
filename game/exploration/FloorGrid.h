#pragma once

#include "game/records/Floor.h"
#include "game/records/GlobalDefinition.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <optional>
#include <vector>

// Where things are on a floor. Maps count in cells, each as wide as the smallest room with one wall; the
// grid counts in units, of which a cell has one for the wall and then sixteen for the room; the world has
// two units of the grid to one of its own. Rows of cells and of the grid run away from the camera.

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
    /// The unit below a place in the world; none outside the floor.
    const Unit* Find(float x, float z) const;
    /// The room below a place in the world; 0 in walls, in doors and outside the floor.
    int RoomIdAt(float x, float z) const;

private:
    Unit& At(int row, int column) { return units_[row * width_ + column]; }
    void AddRoom(const RoomParam& room);
    void AddDoor(const DoorParam& door);

    int width_ = 0;
    int depth_ = 0;
    std::vector<Unit> units_;
};

/// The middle of a placeholder's footprint, on the floor.
glm::vec3 PlaceOf(const PlaceholderParam& placeholder, const LevelData& map);

} // namespace game
