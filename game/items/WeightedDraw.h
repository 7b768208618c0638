#pragma once

#include "game/records/Battle.h"

#include <vector>

// The random choices behind every loot table, wheel, roll and opponent's decision.

namespace game::inline Utils {

/// Draws one entry by its `P` and gives its place in the list. What the `P` leave below 1 means no entry
/// (-1) when the choice can come out empty; otherwise it belongs to the last one. -1 for an empty list.
int RandomAmongList(const std::vector<IDProbabilityPair>& list, bool enableEmpty);

/// Draws up to `num` entries, each at most once, in the order in which they were drawn.
std::vector<int> RandomAmongList(std::vector<int> list, int num);

} // namespace game::inline Utils
