#pragma once

#include "engine/graphics/Texture.h"
#include "game/records/Floor.h"

#include <functional>
#include <vector>

// The plan of a floor as far as the player knows it: the rooms that were visited, the present one
// brighter, their doors, and a mark in special rooms.

namespace game {

class FloorMap {
public:
    explicit FloorMap(const LevelData& floor);

    /// In units of the floor's grid, with the wall at the far sides.
    glm::ivec2 SizeInGrid() const { return sizeInGrid_; }

    /// The mark of a room, or none.
    using MarkOf = std::function<const Texture*(unsigned roomId)>;
    /// -1 for a player who isn't in any room yet.
    void Draw(const std::vector<int>& visitedRooms, int currentRoom, const MarkOf& markOf);

    const std::shared_ptr<Texture>& Picture() const { return picture_; }

private:
    void DrawRectangle(Texture::Pixel color, int x, int y, int width, int height);
    void DrawRoom(const RoomParam& room, bool isCurrent, const Texture* mark);
    void DrawDoor(const DoorParam& door);

    LevelData floor_;
    glm::ivec2 sizeInGrid_;
    std::shared_ptr<Texture> picture_;
    /// Row by row from the top.
    std::vector<Texture::Pixel> pixels_;
};

} // namespace game
