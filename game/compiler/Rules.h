#pragma once

#include "engine/compiler/Problems.h"
#include "game/compiler/Sheet.h"

namespace game {

/// Checks what the game takes for granted when it reads the tables: the rows that must be there, and what
/// has to fit together.
void CheckRules(const SourceSheets& sheets, engine::Problems& problems);

} // namespace game
