#pragma once

#include "game/records/GameProgressData.h"

// What the server has to tell a role that comes to a floor.

namespace game {

/// Dead roles, tombstones, last words and notices of the floor. False, with everything as it was, when the
/// server doesn't tell.
bool FetchHaters(GameProgressData& savedGame);
/// Dead roles that other players have beaten come back, and bring their bounty.
void TakeBackRoles(GameProgressData& savedGame);
/// System mail.
void ReqSysMessage();

} // namespace game
