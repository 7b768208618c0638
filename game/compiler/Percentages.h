#pragma once

#include "game/compiler/Growth.h"

namespace game {

/// Returns the cell with its percentages converted to numbers: "1:20%,25%", "60000:1:15%C" or "120%". A column that has
/// no planned quantity stays unchanged.
std::string WithoutPercentages(const std::string& cell, std::string_view sheet, std::string_view column,
                               const Growth& growth, int level);

} // namespace game
