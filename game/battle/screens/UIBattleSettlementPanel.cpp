#include "game/battle/screens/UIBattleSettlementPanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIBattleSettlementPanel)

} // namespace game
