/*
 * Registers UIBack as a component; its methods are inline in the header.
 */
#include "game/exploration/screens/UIBack.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIBack)

} // namespace game
