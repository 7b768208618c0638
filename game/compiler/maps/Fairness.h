#pragma once

#include "game/records/Floor.h"

#include <string>

namespace game {

/// What makes a floor unfair or impossible to finish, whichever monster carries a key; empty for a good one.
std::string FindUnfairness(const LevelData& map);

} // namespace game
