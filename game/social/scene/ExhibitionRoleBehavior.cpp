/*
 * Registers the component that ties a figure to its player's record.
 */
#include "game/social/scene/ExhibitionRoleBehavior.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(ExhibitionRoleBehavior)

} // namespace game
