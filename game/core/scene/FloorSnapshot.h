#pragma once

#include "game/records/GameProgressData.h"

// What a save remembers of the floor, taken from what stands on it.

namespace game {

/// Doors, monsters, haters, the battle in progress, and all that was not yet opened or picked up.
void SnapshotFloor(GameProgressData& savedGame);
/// The hall has neither monsters nor haters, and leaves the doors of the last floor as they were.
void SnapshotHall(GameProgressData& savedGame);
/// Where the current role stands and how strong it is.
void SnapshotRole(GameProgressData& savedGame);

} // namespace game
