#include "game/battle/screens/UIBattle.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIBattle)

} // namespace game
