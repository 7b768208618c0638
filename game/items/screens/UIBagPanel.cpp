#include "game/items/screens/UIBagPanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIBagPanel)

} // namespace game
