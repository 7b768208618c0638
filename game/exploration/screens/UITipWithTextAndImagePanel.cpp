#include "game/exploration/screens/UITipWithTextAndImagePanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UITipWithTextAndImagePanel)

} // namespace game
