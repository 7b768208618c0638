#pragma once

#include "game/records/Floor.h"

#include <string>

namespace game {

/// What makes it impossible to build a floor of a map; empty for a sound one.
std::string FindMapFault(const LevelData& map);

} // namespace game
