#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"
#include "game/core/screens/UIManager.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

class UIDeadMessageAndFeePanel final : public Component {
public:
    void RandomizeMushroomAndInitData() { NotBuiltYet(); }
    void SetType(DeadMessageAndFeeType) { NotBuiltYet(); }

    FIELDS(UIDeadMessageAndFeePanel)
};

} // namespace game
