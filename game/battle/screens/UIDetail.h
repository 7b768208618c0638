#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"
#include "game/records/Battle.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

/// What there is to know about somebody whom the player presses.
class UIDetail final : public Component {
public:
    void LoadElementDetail(const ElementCounter&) { NotBuiltYet(); }
    void InitElementDetail() { NotBuiltYet(); }
    void LoadBuffDetail(const std::vector<BuffInfoName>&) { NotBuiltYet(); }
    void LoadBuffDetail(const std::vector<BuffInfoName>&, const ElementCounter&) { NotBuiltYet(); }

    FIELDS(UIDetail)
};

} // namespace game
