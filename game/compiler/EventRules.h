#pragma once

#include "engine/compiler/Problems.h"
#include "game/compiler/Sheet.h"

namespace game {

/// Reports every random event that its dialog can't show or the player can't settle.
void CheckEvents(const SourceSheets& sheets, engine::Problems& problems);

} // namespace game
