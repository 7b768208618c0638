/*
 * Registers the component types for naming the account and for managing and creating roles, one
 * call per type; a new component of these screens needs its own call here.
 */
#include "game/characters/screens/Components.h"

#include "engine/scene/ComponentType.h"
#include "game/characters/screens/UIRegister.h"

namespace game {

void AddRoleScreenComponents() {
    ComponentTypes::Add<UINamePanel>();
    ComponentTypes::Add<UIRoleManagementPanel>();
    ComponentTypes::Add<RoleCreateOrChoice>();
    ComponentTypes::Add<RegisterAvatorControl>();
    ComponentTypes::Add<UIRoleCreationProfessionPanel>();
    ComponentTypes::Add<AvatarData>();
    ComponentTypes::Add<UIRoleCreationAvatarPanel>();
    ComponentTypes::Add<UISwitchBar>();
}

} // namespace game
