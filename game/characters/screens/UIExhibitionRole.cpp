#include "game/characters/screens/UIExhibitionRole.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(ExhibitionRoleInfo, UIExhibitionRole)

} // namespace game
