#pragma once

#include "engine/graphics/Texture.h"
#include "game/records/Floor.h"

#include <functional>
#include <vector>

// The plan of a floor as far as the player knows it: the rooms that were visited, the present one
// brighter, their doors, and an icon in special rooms.

namespace game {

class FloorMap {
public:
    explicit FloorMap(const LevelData& floor);

    /// In units of the floor's grid, with the wall at the far sides.
    glm::ivec2 SizeInGrid() const { return sizeInGrid_; }

    /// Returns a room's icon, or null.
    using IconOf = std::function<const Texture*(unsigned roomId)>;
    /// Redraws the picture. `currentRoom` is -1 while the player is in no room.
    void Draw(const std::vector<int>& visitedRooms, int currentRoom, const IconOf& iconOf);

    const std::shared_ptr<Texture>& Picture() const { return picture_; }

private:
    void DrawRectangle(Texture::Pixel color, int x, int y, int width, int height);
    void DrawRoom(const RoomParam& room, bool isCurrent, const Texture* icon);
    void DrawDoor(const DoorParam& door);

    LevelData floor_;
    glm::ivec2 sizeInGrid_;
    std::shared_ptr<Texture> picture_;
    /// Row by row from the top.
    std::vector<Texture::Pixel> pixels_;
};

} // namespace game
