#pragma once

#include "game/exploration/scene/objects/Boxes.h"
#include "game/exploration/scene/objects/Pickups.h"

// How things from the floor get into the player's bag.

namespace game {

/// Puts the prop's item into the bag. Returns false if the bag is full; the prop then stays on the floor.
bool ProcessProp(const Prop& prop);

/// Opens the box and takes what is in it. A player whose bag is full has the choice to make room or to
/// leave the thing. Once that is settled the box vanishes.
void ProcessBoxItems(IBox& box);

} // namespace game
