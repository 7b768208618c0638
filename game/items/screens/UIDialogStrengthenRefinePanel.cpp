/*
 * Registers a component that has no fields or behaviour yet.
 */
#include "game/items/screens/UIDialogStrengthenRefinePanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIDialogStrengthenRefinePanel)

} // namespace game
