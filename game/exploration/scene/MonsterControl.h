#pragma once

#include "game/exploration/scene/CharacterControl.h"
#include "game/records/Bags.h"
#include "game/records/Battle.h"
#include "game/records/Vocabulary.h"

#include <map>
#include <vector>

namespace game {

struct Monster_Monster;

/// A monster in its room. It stands where it was placed, and carries what a battle against it needs to know.
class MonsterControl : public CharacterControl {
public:
    GlobalEnums::MonsterType monsterType{};
    int ID = 0;
    bool isBoss = false;
    std::string showName;
    int level = 0;
    float speed = 0;
    float HP = 0;
    float curHP = 0;
    float attack = 0, armor = 0, critical = 0, antiCritical = 0, criticalTime = 0, armorPenetration = 0;
    float hateRange = 0;
    bool isStatic = false;
    float battleSpeed = 0;
    /// By item.
    std::map<int, float> itemRateDict;
    // What beating it pays.
    int expLow = 0, expHigh = 0;
    int coinLow = 0, coinHigh = 0;
    std::optional<DropItemInfo> mustDropItem;
    std::vector<DropItemInfo> optionalDropItems;
    ElementCounter elementCounter;
    /// 0 none, 1 the elevator key, 2 the box key.
    int keyType = 0;

    FIELDS(MonsterControl)

    void Init() override;
    /// The strength, reactions and rewards of its kind, at full health.
    void TakeAttributes(const Monster_Monster& row);
};

} // namespace game
