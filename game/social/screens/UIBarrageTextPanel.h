#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"
#include "game/records/Haters.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

class UIBarrageTextPanel final : public Component {
public:
    void SetDeadMessageInfos(const std::vector<DeadMessageInfo>&) { NotBuiltYet(); }
    void ShowBarrages(bool) { NotBuiltYet(); }

    FIELDS(UIBarrageTextPanel)
};

} // namespace game
