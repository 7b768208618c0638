#pragma once

#include "game/records/Haters.h"

// What the server takes from the game's package, so that the people whom it invents fit in: the maps of the
// floors and the parts of which figures are made.

namespace server {

using namespace game;

/// A free place in a room of that map, for each number another one. None where the package has no such map.
std::optional<Position> PlaceOnFloor(int floor, int mapIdx, int number);

/// For each number another look. Parts that the package doesn't have are absent.
AvatarAttachmentAttributes LookOf(AvatarGender gender, int number);

} // namespace server
