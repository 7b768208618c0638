#include "game/social/screens/SystemNotificationUI.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(SystemNotificationUI)

} // namespace game
