#include "game/social/screens/UIIllustrationPanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIIllustrationPanel)

} // namespace game
