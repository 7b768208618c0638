#include "game/battle/screens/UIDetail.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIDetail)

} // namespace game
