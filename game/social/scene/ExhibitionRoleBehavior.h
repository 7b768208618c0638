#pragma once

#include "engine/scene/Component.h"
#include "game/records/Rankings.h"

namespace game {

/// Marks the statue of a strong player in the hall. A tap on it shows `Data` in the exhibition panel.
struct ExhibitionRoleBehavior final : Component {
    TopPlayerDataItem Data;

    FIELDS(ExhibitionRoleBehavior)
};

} // namespace game
