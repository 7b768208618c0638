#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"
#include "game/records/Rankings.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

class ExhibitionRoleInfo final : public Component {
public:
    void InitWithData(const TopPlayerDataItem&) { NotBuiltYet(); }

    FIELDS(ExhibitionRoleInfo)
};

class UIExhibitionRole final : public Component {
public:
    ExhibitionRoleInfo exhibitionRoleInfo;

    FIELDS(UIExhibitionRole)
};

} // namespace game
