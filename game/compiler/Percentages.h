#pragma once

#include "game/compiler/Growth.h"

namespace game {

/// Works out the percentages in a cell: "1:20%,25%" or "60000:1:15%C" or "120%". Columns that don't
/// grow keep theirs.
std::string WithoutPercentages(const std::string& cell, std::string_view sheet, std::string_view column,
                               const Growth& growth, int level);

} // namespace game
