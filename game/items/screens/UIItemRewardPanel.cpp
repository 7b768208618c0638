#include "game/items/screens/UIItemRewardPanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIItemRewardPanel)

} // namespace game
