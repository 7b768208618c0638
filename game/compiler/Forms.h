#pragma once

#include "engine/compiler/Problems.h"
#include "game/compiler/Sheet.h"

namespace game {

/// Checks the texts that are made of parts, such as "60001:0.5,1,3", and the keys that point to rows of
/// other sheets.
void CheckForms(const SourceSheets& sheets, engine::Problems& problems);

} // namespace game
