#pragma once

#include "engine/base/Json.h"

#include <string>
#include <string_view>

// Some columns hold JSON, which nobody likes to write in a spreadsheet. There people write
//     in Skills           101|102,103 Fire     a weapon's skills in order; of 102 and 103 it gets one
//     in ElementCounter   Fire: Weak, Ice: Absorb|Wind: Weak
//     in a List           65000|65003
// where | separates what is equally likely (in Skills the commas do), or YAML in one line. The members of an object can
// stand in columns of their own: "Usage.Name", "BattleBehaviour.Prop.List".

namespace game {

bool HoldsJson(std::string_view sheet, std::string_view column);

/// `member` is the last part of the column's name. Throws ContentError or JsonError.
engine::Json CellToJson(std::string_view member, const std::string& cell);

} // namespace game
