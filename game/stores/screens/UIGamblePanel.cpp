#include "game/stores/screens/UIGamblePanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIGamblePanel)

} // namespace game
