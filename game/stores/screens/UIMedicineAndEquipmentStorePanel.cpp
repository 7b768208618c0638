#include "game/stores/screens/UIMedicineAndEquipmentStorePanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIMedicineAndEquipmentStorePanel)

} // namespace game
