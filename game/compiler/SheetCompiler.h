#pragma once

#include "engine/compiler/Problems.h"
#include "game/compiler/Growth.h"
#include "game/compiler/Sheet.h"

namespace game {

/// Gives every row of a text table a text for every column of its row type. Reports unknown and missing columns, and
/// duplicate IDs.
SourceSheet CompileSheet(std::string_view name, const RowType& type, TextTable table, const Growth& growth,
                         engine::Problems& problems);

} // namespace game
