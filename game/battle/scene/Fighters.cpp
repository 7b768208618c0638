/*
 * Registers the fighter components, so that the engine knows their types.
 */
#include "game/battle/scene/Fighters.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(CharacterBattleControl, MonsterBattleControl)

} // namespace game
