#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

struct LuckyWheelControl {
    static void GetLuckyWheelData() { NotBuiltYet(); }
};

class Panel_LuckyWheel final : public Component {
public:
    void Show() { NotBuiltYet(); }

    FIELDS(Panel_LuckyWheel)
};

} // namespace game
