#include "game/exploration/scene/objects/LeadBuildingBox.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(LeadBuildingBox)

} // namespace game
