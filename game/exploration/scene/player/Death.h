#pragma once

// What happens to the exploring player outside battle when HP are lost, down to the last one.

namespace game {

/// Takes HP, by hunger or a trap, and shows how many. The figure can turn red for some seconds.
void HurtPlayer(float value, bool changeColor, float shineDuration);

/// Lets a dead player choose: to pay for its life, or to stay dead, with a bounty or without one.
void AskHowToGoOn();

} // namespace game
