#pragma once

#include "game/records/Battle.h"

// Adjusts a loot table to the role's luck and bag before it is drawn from.

namespace game {
inline namespace Utils {

/// The lucky talent moves a share of the worst equipment's chance to the better pieces.
void TuneEquipProbability(std::vector<IDProbabilityPair>& loot);
/// A role that already carries a return card finds no second one.
void TuneReturnCardProbability(std::vector<IDProbabilityPair>& loot);

} // namespace Utils
} // namespace game
