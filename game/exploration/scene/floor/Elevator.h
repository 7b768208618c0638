#pragma once

#include "game/exploration/scene/objects/RoomObject.h"

namespace game {

/// Leads to the next floor, and from the hall to any floor that the role has reached.
class Elevator : public RoomObject {
public:
    FIELDS(Elevator)

    static void GoUpStairs(int nextLevel);

protected:
    void Do() override;
};

} // namespace game
