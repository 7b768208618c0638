#pragma once

#include "engine/compiler/Problems.h"
#include "game/compiler/Sheet.h"

namespace game {

/// Checks what the game assumes about the tables: that required rows exist, and that related cells agree.
void CheckRules(const SourceSheets& sheets, engine::Problems& problems);

} // namespace game
