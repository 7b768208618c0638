#include "game/items/screens/UIRightTabPanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIRightTabPanel)

} // namespace game
