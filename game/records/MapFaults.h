#pragma once

#include "game/records/Floor.h"

#include <string>

namespace game {

/// Returns why no floor can be built from the map, or an empty text if it is valid.
std::string FindMapFault(const LevelData& map);

} // namespace game
