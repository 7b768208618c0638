#include "game/exploration/scene/objects/HoloGraphicTrigger.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(HoloGraphicTrigger)

} // namespace game
