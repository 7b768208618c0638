#pragma once

#include "game/designdata/SheetRow.h"

// The player's side: professions, levels, skills, talents, hunger.

namespace game {

/// A profession, by design ID.
struct Player_Player : SheetRow<Player_Player> {
    int ID = 0;
    std::string Name, ExplorePath, BattlePath;
    /// Left empty.
    std::string EnumName;
    int Type = 0;
    std::string SubEnumName;
    /// The PlayerType value.
    int SubType = 0;
    IntList Skills;
    /// How fast the time bar fills.
    float BattleSpeed = 0;
    FIELDS(Player_Player, ID, Name, ExplorePath, BattlePath, EnumName, Type, SubEnumName, SubType, Skills, BattleSpeed)
};

/// What one level of a profession gives. Each profession has a sheet of its own, by level.
struct PlayerLevel {
    int ID = 0;
    /// The experience needed for the next level.
    int Exp = 0;
    /// Walking, in units a second.
    float Speed = 0;
    float HP = 0, Attack = 0, Armor = 0, Critical = 0, AntiCritical = 0, CriticalTime = 0, ArmorPenetration = 0;
    FIELDS(PlayerLevel, ID, Exp, Speed, HP, Attack, Armor, Critical, AntiCritical, CriticalTime, ArmorPenetration)
};

struct Player_Player20000 : SheetRow<Player_Player20000>, PlayerLevel {
    FIELDS_AFTER(PlayerLevel, Player_Player20000)
};
struct Player_Player20001 : SheetRow<Player_Player20001>, PlayerLevel {
    FIELDS_AFTER(PlayerLevel, Player_Player20001)
};
struct Player_Player20002 : SheetRow<Player_Player20002>, PlayerLevel {
    FIELDS_AFTER(PlayerLevel, Player_Player20002)
};
struct Player_Player20003 : SheetRow<Player_Player20003>, PlayerLevel {
    FIELDS_AFTER(PlayerLevel, Player_Player20003)
};
struct Player_Player20004 : SheetRow<Player_Player20004>, PlayerLevel {
    FIELDS_AFTER(PlayerLevel, Player_Player20004)
};
struct Player_Player20005 : SheetRow<Player_Player20005>, PlayerLevel {
    FIELDS_AFTER(PlayerLevel, Player_Player20005)
};

/// A skill that a weapon can bring.
struct Skill_Skill : SheetRow<Skill_Skill> {
    int ID = 0;
    /// The animation of the attack.
    std::string MovieClipName;
    /// Keys that trigger it: 0 punch, 1 kick.
    IntList KeyList;
    /// Weapon family: 0 gloves, 1 daggers, 2 katanas.
    int AvatarWeaponType = 0;
    /// Strikes it deals.
    int AttackCount = 0;
    FIELDS(Skill_Skill, ID, MovieClipName, KeyList, AvatarWeaponType, AttackCount)
};

/// A talent, by TalentType. The lists hold one element a level, from level 0 on.
struct Talent_Talent : SheetRow<Talent_Talent> {
    int ID = 0, enumType = 0;
    std::string Name, Desc, UpDesc;
    /// 0 battle, 1 exploring, 2 items, 3 level limit.
    int Type = 0;
    /// 1: its values are percentages.
    int Percent = 0;
    /// The points needed to go from each level to the next.
    IntList TalentPointNum;
    /// Its value at each level, by profession.
    IntList Balancer;
    IntList Attacker, Defender, Indignant, Luckydog, Collector;
    FIELDS(Talent_Talent, ID, enumType, Name, Desc, UpDesc, Type, Percent, TalentPointNum, Balancer, Attacker, Defender,
           Indignant, Luckydog, Collector)
};

/// Row 0: the talent points of a level-up.
struct Talent_TalentPoint : SheetRow<Talent_TalentPoint> {
    int ID = 0, TalentPointNum = 0;
    FIELDS(Talent_TalentPoint, ID, TalentPointNum)
};

/// A constant of hunger.
struct Hunger_Hunger : SheetRow<Hunger_Hunger, std::string_view> {
    std::string ID, Desc;
    float Value = 0;
    FIELDS(Hunger_Hunger, ID, Desc, Value)
};

} // namespace game
