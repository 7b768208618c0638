#pragma once

#include "game/records/GameProgressData.h"

// Fetches and applies what the server has for a role that enters a floor.

namespace game {

/// Fetches the floor's haters, tombstones, last words and notifications. If that fails, returns false and changes
/// nothing.
bool FetchHaters(GameProgressData& savedGame);
/// Applies the bounty notifications: revives each role that another player has beaten, and credits its reward.
void TakeBackRoles(GameProgressData& savedGame);
/// Fetches the system mail, and shows its red dot if there is any.
void ReqSysMessage();

} // namespace game
