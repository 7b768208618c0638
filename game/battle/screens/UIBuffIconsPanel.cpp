#include "game/battle/screens/UIBuffIconsPanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIBuffIconsPanel)

} // namespace game
