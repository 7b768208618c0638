/*
 * Registers the story message panel with the engine's component types.
 */
#include "game/exploration/screens/UIStoryMessagePanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIStoryMessagePanel)

} // namespace game
