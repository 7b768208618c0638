#pragma once

#include "game/compiler/Sheet.h"

#include <optional>

namespace game {

/// Returns the default of an empty cell: one derived from the design ID, a copy of another cell, or a constant. Returns
/// nothing if the cell is required. `before` holds the row's earlier cells.
std::optional<std::string> DefaultText(const SourceSheet& sheet, const Column& column, int id,
                                       const std::vector<std::string>& before);

} // namespace game
