#include "game/Components.h"

#include "engine/app/Components.h"
#include "engine/scene/ComponentType.h"
#include "game/characters/AvatarControl.h"
#include "game/yard/Yard.h"

namespace game {

void AddComponents() {
    engine::AddEngineComponents();
    engine::ComponentTypes::Add<AvatarControl>();
    AddYardComponents();
}

} // namespace game
