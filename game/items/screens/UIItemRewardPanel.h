#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"
#include "game/records/Bags.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

class UIItemRewardPanel final : public Component {
public:
    void SetData(ItemPointer) { NotBuiltYet(); }

    FIELDS(UIItemRewardPanel)
};

} // namespace game
