#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

class UITalent2Panel final : public Component {
public:
    void Init() { NotBuiltYet(); }
    void UpdateRedPoints() { NotBuiltYet(); }

    FIELDS(UITalent2Panel)
};

} // namespace game
