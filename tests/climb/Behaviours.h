#pragma once

#include "tests/climb/Climber.h"

// What the climber does. A behaviour looks at the game; if it has something to do, it does one short piece of that and
// returns true. Climb.cpp lists the behaviours by priority, and starts again at the top after each piece.
//
// A behaviour never insists: when a tap fails because a guide or a dialog has come between, it gives up, and those
// further up the list deal with what is on the screen.

namespace game::climb {

// Windows.cpp

bool WaitForInput(Climber& climber);
bool FollowGuide(Climber& climber);
bool ReadStory(Climber& climber);
bool GoOnAfterDeath(Climber& climber);
bool AnswerEvent(Climber& climber);
bool DismissWindow(Climber& climber);
bool SignIn(Climber& climber);
/// Returns whether the joystick is there and nothing asks for the player's attention.
bool IsFreeToWalk(Climber& climber);

// Fighting.cpp

bool FightOn(Climber& climber);
/// Returns whether the player is letting itself be killed: it doesn't shield or cure, and strikes once a round.
bool Dozes(const Climber& climber);

// Belongings.cpp

bool Eat(Climber& climber);
bool Heal(Climber& climber);
bool WearWhatIsBetter(Climber& climber);
bool ClearOutBag(Climber& climber);
bool SpendTalents(Climber& climber);

/// Returns the HP that an item gives back; 0 if it is no cure.
int HealingOf(const BagItemData& item);
bool HasReturnCard();
void UseReturnCard(Climber& climber);
/// Returns whether something is worn that a return to the hall would cost.
bool WearsUnpurified();
bool CanStrengthenWeapon();

// These work in a window that is open already.

void Purify(Climber& climber);
void Shop(Climber& climber, bool forEquipment);
void Strengthen(Climber& climber);

// Exploring.cpp

bool RunErrandsInHall(Climber& climber);
bool ExploreFloor(Climber& climber);

} // namespace game::climb
