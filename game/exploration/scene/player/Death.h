#pragma once

#include "game/core/screens/Callback.h"
#include "game/items/Prices.h"

// HP that the exploring player loses outside battles, and the choice after any death.

namespace game {

inline namespace Utils {
/// Takes HP, by hunger or a trap, and shows how many. The figure can turn red for some seconds. Does nothing to a role
/// that is dead already.
void HurtPlayer(float value, bool changeColor, float shineDuration);
} // namespace Utils

/// Lets a dead player choose: to pay for its life, or to stay dead, with a bounty or without one.
/// `revive` runs once the price is paid, `stayDead` when the window for the last words has opened.
void AskHowToGoOn(Callback revive, Callback stayDead);
/// The same for a death outside battles.
void AskHowToGoOn();

/// Returns the price of a revival, which is 0 if the table lacks it.
Price RevivePrice();

} // namespace game
