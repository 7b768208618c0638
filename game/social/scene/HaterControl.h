#pragma once

#include "game/exploration/scene/CharacterControl.h"
#include "game/records/Haters.h"

namespace game {

/// A dead role of some player, as it stands on the floor where it fell. Who touches it fights it.
class HaterControl : public CharacterControl {
public:
    HaterType haterType = HaterType::HT_NONREWARD;
    /// Shared with the list that it came from.
    std::shared_ptr<HaterTaskInfo> haterTaskInfo;

    FIELDS(HaterControl)

    void Init() override;
};

} // namespace game
