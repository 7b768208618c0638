#pragma once

#include "game/exploration/scene/objects/Pickups.h"
#include "game/exploration/scene/objects/TreasureBox.h"

// How things from the floor get into the player's bag.

namespace game {

/// False if the bag is full: then the thing stays where it lies.
bool PickUp(const Prop& prop);

/// Opens the box and takes what is in it. A player whose bag is full has the choice to make room or to
/// leave the thing. Once that is settled the box vanishes.
void TakeFrom(TreasureBox& box);

} // namespace game
