/*
 * Paints the known part of a floor into a pixel buffer and uploads it as one texture. Draw clears
 * the buffer, then draws the visited rooms and after them the doors, whose strips lie on walls
 * that the rooms have painted. The drawing methods count y from the bottom, and DrawRectangle
 * turns that into the buffer's order from the top.
 */
#include "game/exploration/screens/FloorMap.h"

#include "engine/base/Color.h"
#include "game/exploration/FloorGrid.h"

#include <algorithm>

// The picture has 4 pixels for a unit of the floor's grid and is drawn from the lower left corner, like
// the floor itself: x to the right, y away from the camera.

namespace game {

namespace {

constexpr int GRID_WIDTH_IN_PIXEL = 4;
constexpr int CellInPixel = CellWidthInGrid * GRID_WIDTH_IN_PIXEL;
constexpr int RoomInPixel = RoomWidthInGrid * GRID_WIDTH_IN_PIXEL;

/// Transparent, so that the squared paper behind the picture shows.
const Texture::Pixel unknown = Color{0, 0, 0, 0}.Packed();
const Texture::Pixel wall = Color{0, 0, 0, 1}.Packed();
const Texture::Pixel visited = Color{0.5f, 0.5f, 0.5f, 1}.Packed();
const Texture::Pixel current = Color{1, 1, 1, 1}.Packed();
const Texture::Pixel doorway = Color{1, 0.92156863f, 0.015686275f, 1}.Packed();

} // namespace

// The extra unit holds the wall at the far right and top. picture_ is built from sizeInGrid_, so
// the members must stay declared in this order.
FloorMap::FloorMap(const LevelData& floor)
    : floor_(floor), sizeInGrid_(glm::ivec2(floor.cellSizeX, floor.cellSizeY) * CellWidthInGrid + 1),
      picture_(std::make_shared<Texture>(sizeInGrid_ * GRID_WIDTH_IN_PIXEL)) {
    pixels_.resize(picture_->Size().x * picture_->Size().y);
}

void FloorMap::Draw(const std::vector<int>& visitedRooms, int currentRoom, const IconOf& iconOf) {
    const auto known = [&](unsigned room) { return std::ranges::count(visitedRooms, int(room)) > 0; };
    std::ranges::fill(pixels_, unknown);
    for (const RoomParam& room : floor_.roomParams)
        if (known(room.id)) DrawRoom(room, int(room.id) == currentRoom, iconOf(room.id));
    for (const DoorParam& door : floor_.doorParams)
        if (known(door.roomId1) || known(door.roomId2)) DrawDoor(door);
    picture_->Write({0, 0}, picture_->Size(), pixels_);
}

// Clips to the picture, so callers may pass corners outside it. In a picture 40 pixels high, y = 0
// lands in buffer row 39.
void FloorMap::DrawRectangle(Texture::Pixel color, int x, int y, int width, int height) {
    const glm::ivec2 size = picture_->Size();
    for (int row = std::max(y, 0); row < std::min(y + height, size.y); ++row)
        for (int column = std::max(x, 0); column < std::min(x + width, size.x); ++column)
            pixels_[(size.y - 1 - row) * size.x + column] = color;
}

void FloorMap::DrawRoom(const RoomParam& room, bool isCurrent, const Texture* icon) {
    const int x = int(room.cellX) * CellInPixel + GRID_WIDTH_IN_PIXEL;
    const int y = int(room.cellY) * CellInPixel + GRID_WIDTH_IN_PIXEL;
    // The interior ends where the next cell begins, so the right wall covers the same pixels as
    // the left wall of a neighbour in that cell.
    const int width = int(room.size) * CellInPixel - GRID_WIDTH_IN_PIXEL;
    constexpr int thick = GRID_WIDTH_IN_PIXEL;
    DrawRectangle(wall, x - thick, y - thick, width + 2 * thick, RoomInPixel + 2 * thick);
    DrawRectangle(isCurrent ? current : visited, x, y, width, RoomInPixel);
    if (!icon) return;

    const glm::ivec2 size = icon->Size();
    const glm::ivec2 corner(x + width / 2 - size.x / 2, y + RoomInPixel / 2 - size.y / 2);
    for (int row = 0; row < size.y; ++row)
        for (int column = 0; column < size.x; ++column) {
            const Texture::Pixel pixel = icon->Pixels()[(size.y - 1 - row) * size.x + column];
            // The top byte is the opacity. Pixels with 0 are left out and let the room's colour
            // show; others replace it without blending.
            if (pixel >> 24) DrawRectangle(pixel, corner.x + column, corner.y + row, 1, 1);
        }
}

void FloorMap::DrawDoor(const DoorParam& door) {
    constexpr int middle = RoomInPixel / 2, length = 8;
    // The door lies on the lower or left wall of the farther room: between cells 2 and 3 side by
    // side, x is 3 * CellInPixel.
    const int x = int(door.isOpposite ? door.room1CellX : std::max(door.room1CellX, door.room2CellX)) * CellInPixel;
    const int y = int(door.isOpposite ? std::max(door.room1CellY, door.room2CellY) : door.room1CellY) * CellInPixel;
    if (door.isOpposite)
        DrawRectangle(doorway, x + middle, y, length, GRID_WIDTH_IN_PIXEL);
    else
        DrawRectangle(doorway, x, y + middle, GRID_WIDTH_IN_PIXEL, length);
}

} // namespace game
