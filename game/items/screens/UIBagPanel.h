#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Object.h"
#include "game/core/NotBuiltYet.h"
#include "game/core/screens/UIManager.h"
#include "game/records/Bags.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

class UIBagPanel final : public Component {
public:
    PanelType bagType = PanelType::PT_BAG;
    void SetPickItem(bool) { NotBuiltYet(); }
    void SetPickedData(ItemPointer) { NotBuiltYet(); }
    void SetBox(Object*) { NotBuiltYet(); }
    Ref<Object> purifyAltar;
    void UpdatePlayerInfo() { NotBuiltYet(); }

    FIELDS(UIBagPanel)
};

} // namespace game
