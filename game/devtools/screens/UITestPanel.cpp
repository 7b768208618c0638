#include "game/devtools/screens/UITestPanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UITestPanel)

} // namespace game
