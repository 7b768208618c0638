#include "game/exploration/screens/JigsawPanelUI.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(JigsawPanelUI)

} // namespace game
