#pragma once

#include "game/records/Floor.h"

#include <string>

namespace game {

/// Returns what makes a floor unfair or impossible to finish, whichever monster carries a key, or an empty text.
std::string FindUnfairness(const LevelData& map);

} // namespace game
