#include "game/Components.h"

#include "engine/app/Components.h"
#include "engine/scene/ComponentType.h"
#include "game/characters/AvatarControl.h"

namespace game {

void AddComponents() {
    engine::AddEngineComponents();
    engine::ComponentTypes::Add<AvatarControl>();
}

} // namespace game
