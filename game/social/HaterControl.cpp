/*
 * Marks the character as a hater before the shared Init, then starts it idling.
 */
#include "game/social/HaterControl.h"

namespace game {

void HaterControl::Init() {
    characterType = CharacterType::Hater;
    CharacterControl::Init();
    UpdateAnimation("idle");
}

} // namespace game
