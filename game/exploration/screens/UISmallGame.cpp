#include "game/exploration/screens/UISmallGame.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UISmallGame)

} // namespace game
