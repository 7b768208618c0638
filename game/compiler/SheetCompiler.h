#pragma once

#include "engine/compiler/Problems.h"
#include "game/compiler/Growth.h"
#include "game/compiler/Sheet.h"

namespace game {

/// Gives every row of a text table a text for every column of its row type. Tells of columns that
/// don't exist or are missing, and of IDs that stand twice.
SourceSheet CompileSheet(std::string_view name, const RowType& type, TextTable table, const Growth& growth,
                         engine::Problems& problems);

} // namespace game
