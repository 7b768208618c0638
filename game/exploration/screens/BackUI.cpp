#include "game/exploration/screens/BackUI.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(BackUI)

} // namespace game
