#include "game/social/screens/UIDialogHaterPanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIDialogHaterPanel)

} // namespace game
