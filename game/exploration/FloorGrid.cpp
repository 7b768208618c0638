/*
 * Lays out a map's rooms and doors on a grid, and tells which unit or room lies at a world
 * position. The constructor sizes the grid, then adds all rooms before the first door, since a
 * room added later would turn door openings back into wall. Position lookups go through Find.
 * PlaceOf needs no grid and works from the map alone.
 */
#include "game/exploration/FloorGrid.h"

#include "game/records/GlobalDefinition.h"

#include <algorithm>

// A room's ID covers its units and the gaps between its own cells; the ring around it is wall. Doors are added last:
// they replace a piece of wall, and belong to no room.

namespace game {

static void ReplaceID(CellWord& cell, CellWord tag, unsigned id) {
    ClearTag(cell, tag);
    SetID(cell, tag, int(id));
}

FloorGrid::FloorGrid(const LevelData& map)
    : width_(calcGridWidthByCellX(int(map.cellSizeX))), depth_(calcGridDepthByCellY(int(map.cellSizeY))),
      units_(std::size_t(width_) * depth_) {
    for (const RoomParam& room : map.roomParams) AddRoom(room);
    for (const DoorParam& door : map.doorParams) AddDoor(door);
}

void FloorGrid::AddRoom(const RoomParam& room) {
    // The last column and row are the wall behind the room. With 17 units to a cell, a room of
    // size 2 has 33 columns inside: 16, the gap of 1, and 16.
    const int left = calcLeftGridByCellX(int(room.cellX)), right = left + int(room.size) * CellWidthInGrid - 1;
    const int front = calcUpGridByCellY(int(room.cellY)), back = front + RoomDepthInGrid;
    for (int row = front - 1; row <= back; ++row)
        for (int column = left - 1; column <= right; ++column) {
            const bool isInside = row >= front && row < back && column >= left && column < right;
            if (isInside)
                ReplaceID(At(row, column).cell, ROOM_TAG, room.id);
            else
                At(row, column).obstacle = OT_WALL;
        }
}

void FloorGrid::AddDoor(const DoorParam& door) {
    // Rooms in the same column of cells lie one behind the other, and rooms in the same row lie
    // side by side. A door between any others is left out.
    const bool isOpposite = door.room1CellX == door.room2CellX;
    if (!isOpposite && door.room1CellY != door.room2CellY) return;

    constexpr int openingWidth = 5;
    const int opening = isOpposite ? 5 : 2;
    const int line = CellWidthInGrid * int(isOpposite ? std::max(door.room1CellY, door.room2CellY)
                                                      : std::max(door.room1CellX, door.room2CellX));
    const int first = isOpposite ? calcLeftGridByCellX(int(door.room1CellX)) : calcUpGridByCellY(int(door.room1CellY));
    for (int i = 0; i < RoomWidthInGrid; ++i) {
        Unit& unit = isOpposite ? At(line, first + i) : At(first + i, line);
        ReplaceID(unit.cell, DOOR_TAG, door.id);
        // The whole stretch of wall carries the door's ID, but only five units open: 5 to 9
        // between rooms behind each other, 2 to 6 between rooms side by side.
        if (i >= opening && i < opening + openingWidth) unit.obstacle = OT_DOOR;
    }
}

const FloorGrid::Unit* FloorGrid::Find(float x, float z) const {
    // Written as a negation so that NaN is refused too. Negative values must go before the casts
    // below, which would round -0.5 up to 0.
    if (!(x >= 0 && z >= 0)) return nullptr;
    const float column = x / UnitPerGrid, row = z / UnitPerGrid;
    return column < float(width_) && row < float(depth_) ? &At(int(row), int(column)) : nullptr;
}

int FloorGrid::RoomIdAt(float x, float z) const {
    const Unit* unit = Find(x, z);
    return unit ? unit->RoomID().value_or(0) : 0;
}

glm::vec3 PlaceOf(const PlaceholderParam& placeholder, const LevelData& map) {
    const RoomParam& room = map.roomParams[placeholder.roomId];
    // The same sum serves both axes. Cell 1, offset 4 and length 2 give 17 + 1 + 4 + 1 = 23 grid
    // units, or 11.5 in the world.
    const auto middle = [&](unsigned cell, unsigned offset) {
        return float(cell) * CellWidth + WallThick + float(offset) * UnitPerGrid +
               float(placeholder.borderLength) * UnitPerGrid / 2;
    };
    return {middle(room.cellX, placeholder.x), 0, middle(room.cellY, placeholder.y)};
}

} // namespace game
