#include "game/social/screens/UIIntegrated.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIIntegrated)

} // namespace game
