#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

/// What a role keeps when it returns to the hall.
class BackUI final : public Component {
public:
    void LoadData(int) { NotBuiltYet(); }

    FIELDS(BackUI)
};

} // namespace game
