/*
 * Registers the two chip panels, so that the engine knows their types.
 */
#include "game/battle/screens/ChipPanels.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIChipSelectPanel, UIChipInBagPanel)

} // namespace game
