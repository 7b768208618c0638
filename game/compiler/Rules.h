#pragma once

#include "engine/compiler/Problems.h"
#include "game/compiler/Sheet.h"

#include <map>

namespace game {

using SourceSheets = std::map<std::string_view, SourceSheet>;

/// Checks what the game takes for granted when it reads the tables: the rows that must be there, keys
/// that point to other rows, texts that are made of parts.
void CheckRules(const SourceSheets& sheets, engine::Problems& problems);

} // namespace game
