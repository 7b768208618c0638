#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"
#include "game/records/Bags.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

class UIBattleSettlementPanel final : public Component {
public:
    void SetData(ItemPointer) { NotBuiltYet(); }
    void SetExp(int) { NotBuiltYet(); }
    void SetCoin(int) { NotBuiltYet(); }
    void SetHaterCoin(int) { NotBuiltYet(); }

    FIELDS(UIBattleSettlementPanel)
};

} // namespace game
