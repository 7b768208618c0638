#include "game/battle/screens/UIDialogRevivePanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIDialogRevivePanel)

} // namespace game
