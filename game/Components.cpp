/*
 * Registers component classes with the engine in a single call: the engine's own first, then three
 * game classes named here directly, and last the groups that parts of the game add through
 * functions of their own.
 */
#include "game/Components.h"

#include "engine/app/Components.h"
#include "engine/scene/ComponentType.h"
#include "game/characters/AvatarControl.h"
#include "game/characters/screens/Components.h"
#include "game/core/app/GlobalInstance.h"
#include "game/core/app/Launcher.h"
#include "game/core/ui/Components.h"
#include "game/exploration/Components.h"
#include "game/net/screens/Components.h"
#include "game/yard/Yard.h"

namespace game {

void AddComponents() {
    engine::AddEngineComponents();
    engine::ComponentTypes::Add<AvatarControl>();
    engine::ComponentTypes::Add<Launcher>();
    engine::ComponentTypes::Add<GlobalInstance>();
    AddInterfaceComponents();
    AddFloorComponents();
    AddNetComponents();
    AddRoleScreenComponents();
    AddYardComponents();
}

} // namespace game
