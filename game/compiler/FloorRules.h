#pragma once

#include "engine/compiler/Problems.h"
#include "game/compiler/Sheet.h"

namespace game {

/// Checks the tables of floor objects: their events, their loot and their story scripts.
void CheckFloors(const SourceSheets& sheets, engine::Problems& problems);

} // namespace game
