#include "game/stores/screens/LuckyWheel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(Panel_LuckyWheel)

} // namespace game
