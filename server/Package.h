#pragma once

#include "game/records/Haters.h"

// Reads the maps and the avatar parts of the game's package, to place and dress the invented players.

namespace server {

using namespace game;

/// Returns a free place on that map, or nothing if there is none. An even and an odd `number` get places that are far
/// apart.
std::optional<Position> PlaceOnFloor(int floor, int mapIdx, int number);

/// Returns a look that varies with `number`. Parts that the package doesn't have are left out.
AvatarAttachmentAttributes LookOf(AvatarGender gender, int number);

} // namespace server
