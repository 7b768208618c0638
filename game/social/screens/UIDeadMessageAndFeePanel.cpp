#include "game/social/screens/UIDeadMessageAndFeePanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIDeadMessageAndFeePanel)

} // namespace game
