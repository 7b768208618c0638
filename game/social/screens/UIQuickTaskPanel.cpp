/*
 * Registers UIQuickTaskPanel with the engine as a component type.
 */
#include "game/social/screens/UIQuickTaskPanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIQuickTaskPanel)

} // namespace game
