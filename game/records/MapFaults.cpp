/*
 * Searches a map for the first reason why no floor can be built from it. FindMapFault checks the
 * map's own size, then runs the passes for rooms, doors and things, and returns the first text
 * that isn't empty. The order matters: the door and thing passes use room IDs as indexes and do
 * sums with room sizes that the room pass has accepted by then.
 */
#include "game/records/MapFaults.h"

#include "engine/base/Text.h"
#include "game/records/GlobalDefinition.h"

#include <algorithm>

// A map refers to rooms and doors by index, to cells by coordinates and to things by their position in a room. These
// checks make sure that all of them are in range.

namespace game {

namespace {

// The limit for each side, so a map has at most 64 * 64 = 4096 cells.
constexpr unsigned kMostCells = 64;
constexpr unsigned kRoomInGrid = RoomWidthInGrid;

bool HasCell(const RoomParam& room, unsigned cellX, unsigned cellY) {
    // A room is one row of cells. The test against room.cellX comes before the subtraction, so the
    // difference can't fall below zero. A room at cell 2 with size 3 has the cells 2, 3 and 4.
    return cellY == room.cellY && cellX >= room.cellX && cellX - room.cellX < room.size;
}

bool Overlap(const RoomParam& a, const RoomParam& b) {
    // Rooms that merely touch don't overlap: with a at 0, size 2, and b at 2, the test 2 < 0 + 2
    // fails.
    return a.cellY == b.cellY && a.cellX < b.cellX + b.size && b.cellX < a.cellX + a.size;
}

std::string FindRoomFault(const LevelData& map) {
    for (std::size_t i = 0; i < map.roomParams.size(); ++i) {
        const RoomParam& room = map.roomParams[i];
        // Doors and things find their room by using its ID as an index, so the two must be equal.
        if (room.id != i) return Format("room {0} has the ID {1}", i, room.id);
        // The size is checked before it is subtracted, which keeps the difference from falling
        // below zero. On a map 10 cells wide, a room of size 3 can start at cell 7 at the latest.
        if (room.size < 1 || room.size > map.cellSizeX || room.cellX > map.cellSizeX - room.size ||
            room.cellY >= map.cellSizeY)
            return Format("room {0} lies outside the map", i);
        // Comparing with earlier rooms only is enough to test each pair once.
        for (std::size_t other = 0; other < i; ++other)
            if (Overlap(room, map.roomParams[other])) return Format("rooms {0} and {1} overlap", other, i);
    }
    return "";
}

std::string FindDoorFault(const LevelData& map) {
    for (std::size_t i = 0; i < map.doorParams.size(); ++i) {
        const DoorParam& door = map.doorParams[i];
        if (door.id != i) return Format("door {0} has the ID {1}", i, door.id);
        if (door.type >= unsigned(DoorType::Count)) return Format("door {0} is of no known kind", i);
        // Must come before the cell check, which indexes roomParams with both IDs.
        if (door.roomId1 >= map.roomParams.size() || door.roomId2 >= map.roomParams.size())
            return Format("door {0} leads to a room that isn't there", i);
        if (!HasCell(map.roomParams[door.roomId1], door.room1CellX, door.room1CellY) ||
            !HasCell(map.roomParams[door.roomId2], door.room2CellX, door.room2CellY))
            return Format("door {0} stands at a cell that isn't its room's", i);
        const auto [left, right] = std::minmax(door.room1CellX, door.room2CellX);
        const auto [front, back] = std::minmax(door.room1CellY, door.room2CellY);
        // An opposite door joins cells in neighbouring rows of one column, any other door cells in
        // neighbouring columns of one row. Cells (3, 1) and (3, 2) thus need isOpposite.
        const bool joins = door.isOpposite ? left == right && back - front == 1 : front == back && right - left == 1;
        if (!joins) return Format("door {0} joins two cells that don't touch there", i);
    }
    return "";
}

std::string FindThingFault(const LevelData& map) {
    for (const PlaceholderParam& thing : map.placeholderParams) {
        if (thing.roomId >= map.roomParams.size())
            return Format("placeholder {0} is in a room that isn't there", thing.id);
        // Each cell is kRoomInGrid wide, with one more grid unit between neighbours. If a cell
        // were 9 wide, a room of 2 cells would have 2 * 10 - 1 = 19.
        const unsigned width = map.roomParams[thing.roomId].size * (kRoomInGrid + 1) - 1;
        // The first test keeps both subtractions from falling below zero, as a room is at least
        // one cell wide.
        if (thing.borderLength > kRoomInGrid || thing.x > width - thing.borderLength ||
            thing.y > kRoomInGrid - thing.borderLength)
            return Format("placeholder {0} doesn't fit into its room", thing.id);
    }
    // A map without any placeholders fails here too.
    const bool hasStart = std::ranges::any_of(
        map.placeholderParams, [](const PlaceholderParam& thing) { return thing.type == unsigned(EnumType::Player); });
    return hasStart ? "" : "the player has no place to start from";
}

} // namespace

std::string FindMapFault(const LevelData& map) {
    if (map.cellSizeX < 1 || map.cellSizeX > kMostCells || map.cellSizeY < 1 || map.cellSizeY > kMostCells)
        return Format("a map of {0} by {1} cells can't be built", map.cellSizeX, map.cellSizeY);
    if (map.roomParams.empty()) return "there is no room";
    for (const auto& find : {FindRoomFault, FindDoorFault, FindThingFault})
        if (std::string fault = find(map); !fault.empty()) return fault;
    return "";
}

} // namespace game
