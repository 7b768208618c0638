#pragma once

#include "game/compiler/Sheet.h"

#include <optional>

namespace game {

/// What a cell that was left empty stands for: what the design ID says, what another cell says, or what is
/// usual. None if somebody has to fill it. `before` holds the cells of the row up to this one.
std::optional<std::string> TextOfEmpty(const SourceSheet& sheet, const Column& column, int id,
                                       const std::vector<std::string>& before);

} // namespace game
