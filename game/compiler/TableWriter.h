#pragma once

#include "game/compiler/Rules.h"

namespace game {

/// Returns the bytes of the table file. Reports cells that don't fit the type of their column.
std::string WriteTableFile(const SourceSheets& sheets, engine::Problems& problems);

} // namespace game
