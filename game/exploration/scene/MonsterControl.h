#pragma once

#include "game/battle/Opponents.h"
#include "game/exploration/scene/CharacterControl.h"

#include <map>

namespace game {

/// A monster in its room. It stands where it was placed, and carries what a battle against it needs to know.
class MonsterControl : public CharacterControl, public MonsterStats {
public:
    bool isBoss = false;
    std::string showName;
    float speed = 0;
    float hateRange = 0;
    bool isStatic = false;
    /// Drop rates by item ID.
    std::map<int, float> itemRateDict;
    /// 0 none, 1 the elevator key, 2 the box key.
    int keyType = 0;
    /// True once the floor builder has set all fields, the key included.
    bool FieldsInited = false;

    FIELDS(MonsterControl)

    void Init() override;
    /// Copies stats, element reactions and rewards from the row, at full health.
    void TakeAttributes(const Monster_Monster& row);
};

} // namespace game
