#include "game/exploration/scene/objects/RadomEventBox.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(RadomEventBox)

} // namespace game
