#pragma once

#include "engine/compiler/Problems.h"
#include "game/compiler/Sheet.h"

namespace game {

/// Checks the things on floors: what happens at them, what is found in them, what is said there.
void CheckFloors(const SourceSheets& sheets, engine::Problems& problems);

} // namespace game
