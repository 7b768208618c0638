#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"
#include "game/records/Battle.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

/// The buffs of one side of the battle.
class UIBuffIconsPanel final : public Component {
public:
    std::vector<BuffInfoName> CurrentBuffInfoList;

    FIELDS(UIBuffIconsPanel)
};

} // namespace game
