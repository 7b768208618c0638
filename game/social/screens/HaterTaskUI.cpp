#include "game/social/screens/HaterTaskUI.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(HaterTaskUI)

} // namespace game
