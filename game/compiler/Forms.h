#pragma once

#include "engine/compiler/Problems.h"
#include "game/compiler/Sheet.h"

namespace game {

/// Checks the format of structured cells, such as "60001:0.5,1,3", and that keys of other sheets exist.
void CheckForms(const SourceSheets& sheets, engine::Problems& problems);

} // namespace game
