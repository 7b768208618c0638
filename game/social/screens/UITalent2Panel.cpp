#include "game/social/screens/UITalent2Panel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UITalent2Panel)

} // namespace game
