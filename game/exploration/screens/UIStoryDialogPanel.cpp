/*
 * Registers the story dialog panel with the engine's component types.
 */
#include "game/exploration/screens/UIStoryDialogPanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIStoryDialogPanel)

} // namespace game
