#include "game/social/scene/HaterControl.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(HaterControl)

void HaterControl::Init() {
    characterType = CharacterType::Hater;
    CharacterControl::Init();
    UpdateAnimation("idle");
}

} // namespace game
