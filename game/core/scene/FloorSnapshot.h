#pragma once

#include "game/records/GameProgressData.h"

// Copies the live floor's state into the saved game.

namespace game {

/// Records doors, monsters, haters, the battle in progress, and everything not yet opened or picked up.
void SnapshotFloor(GameProgressData& savedGame);
/// Records the hall, which has no monsters or haters. The doors of the last floor stay as they were.
void SnapshotHall(GameProgressData& savedGame);
/// Records the current role's position, level, experience, HP and battle power.
void SnapshotRole(GameProgressData& savedGame);
/// Marks the saved floor as none that the current role could resume at a login.
void ForgetFloor(GameProgressData& savedGame);

} // namespace game
