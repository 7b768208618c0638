#pragma once

#include "game/records/Floor.h"

#include <vector>

namespace game {

/// Returns the key that each monster carries, as a `DoorType` (`Unlocked` for none). There is one key for each kind of
/// key door on the map, and no monster carries two. If there are too few monsters, the remaining keys are dropped.
std::vector<DoorType> DrawKeys(std::size_t monsters, const std::vector<DoorParam>& doors);

} // namespace game
