#include "game/stores/screens/UIDiamondAndCoinStorePanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIDiamondAndCoinStorePanel)

} // namespace game
