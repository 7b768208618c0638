#pragma once

#include "game/records/Haters.h"
#include "game/records/Vocabulary.h"

// What a battle is told about the monster or hater that the player touched.

namespace game {

struct Monster_Monster;

/// The strength and the rewards of one monster. The monster on the floor, MonsterControl, is one.
struct MonsterStats {
    int ID = 0;
    GlobalEnums::MonsterType monsterType{};
    int level = 0;
    float HP = 0;
    float curHP = 0;
    float attack = 0, armor = 0, critical = 0, antiCritical = 0, criticalTime = 0, armorPenetration = 0;
    float battleSpeed = 0;
    ElementCounter elementCounter;

    int expLow = 0, expHigh = 0;
    int coinLow = 0, coinHigh = 0;
    std::optional<DropItemInfo> mustDropItem;
    std::vector<DropItemInfo> optionalDropItems;

    /// A monster of that kind at full health. Draws its element reactions.
    static MonsterStats FromRow(const Monster_Monster& row);
};

/// Another player's dead role. The snapshot comes from the server and may hold anything.
struct HaterOpponent {
    std::shared_ptr<const HaterTaskInfo> haterTaskInfo;
    HaterType haterType = HaterType::HT_NONREWARD;
    float BattlePower = 0;
};

} // namespace game
