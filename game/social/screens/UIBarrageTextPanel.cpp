#include "game/social/screens/UIBarrageTextPanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIBarrageTextPanel)

} // namespace game
