#include "game/stores/screens/ActivityUI.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(ActivityUI)

} // namespace game
