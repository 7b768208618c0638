#pragma once

#include "game/records/Battle.h"

#include <vector>

// The random choices behind every loot table, wheel, roll and opponent's decision.

namespace game {
inline namespace Utils {

/// Draws one entry by its probability `P` and returns its index, or -1 for an empty list. If the `P` add up to less
/// than 1, the remainder gives -1 when the draw may be empty, and otherwise the last entry.
int RandomAmongList(const std::vector<IDProbabilityPair>& list, bool enableEmpty);

/// Draws up to `num` entries, each at most once, in the order in which they were drawn.
std::vector<int> RandomAmongList(std::vector<int> list, int num);

} // namespace Utils
} // namespace game
