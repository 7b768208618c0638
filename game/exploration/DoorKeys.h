#pragma once

#include "game/records/Floor.h"

#include <vector>

namespace game {

/// The key that each of so many monsters carries: a `DoorType`, `Unlocked` for none. There is one key for
/// each kind of key door that the map has, and no monster carries two; a key that nobody is left for is
/// not given out.
std::vector<DoorType> DrawKeys(std::size_t monsters, const std::vector<DoorParam>& doors);

} // namespace game
