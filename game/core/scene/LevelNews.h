#pragma once

#include "game/records/GameProgressData.h"

// Fetches and applies what the server has for a role that enters a floor, and for the role screen.

namespace game {

/// Fetches the floor's haters, tombstones, last words and notifications. If that fails, returns false and changes
/// nothing.
bool FetchHaters(GameProgressData& savedGame);
/// Applies the bounty notifications: revives each role that another player has beaten, and credits its reward. Returns
/// whether a role came back.
bool TakeBackRoles(GameProgressData& savedGame);
/// Fetches and applies the bounty notifications without a floor's haters. Returns whether a role came back; then the
/// game is saved and uploaded. Sends nothing while no role is dead.
bool FetchFreedRoles(GameProgressData& savedGame);
/// Fetches the system mail, and shows its red dot if there is any.
void ReqSysMessage();

} // namespace game
