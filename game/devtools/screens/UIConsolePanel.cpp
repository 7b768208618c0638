#include "game/devtools/screens/UIConsolePanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIConsolePanel)

} // namespace game
