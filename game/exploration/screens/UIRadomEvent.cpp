#include "game/exploration/screens/UIRadomEvent.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIRadomEvent)

} // namespace game
