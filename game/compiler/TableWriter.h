#pragma once

#include "game/compiler/Rules.h"

namespace game {

/// Writes compiled sheets into one table file. Tells of cells that don't fit the type of their column.
std::string WriteTableFile(const SourceSheets& sheets, engine::Problems& problems);

} // namespace game
