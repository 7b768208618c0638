#pragma once

#include "game/designdata/SheetRow.h"

// The rows for monsters: their stats, their behaviour in battle and their drops.

namespace game {

/// A monster kind, by design ID.
struct Monster_Monster : SheetRow<Monster_Monster> {
    int ID = 0;
    std::string Name;
    /// Not 0: drawn with the elite look on its floor.
    int IsEliteMonster = 0;
    std::string ExplorePath, BattlePath;
    /// Left empty.
    std::string EnumName;
    int Type = 0;
    /// Its kind, by name and by number: a MonsterType.
    std::string SubEnumName;
    int SubType = 0;
    /// Width of its footprint in grid cells.
    int BorderLen = 0;
    IntList Color;
    int Level = 0;
    /// Walking, in units a second.
    float Speed = 0;
    float HP = 0;
    float Attack = 0, Armor = 0, Critical = 0, AntiCritical = 0, CriticalTime = 0, ArmorPenetration = 0;
    /// How near the player may come before it gives chase.
    float HateRange = 0;
    /// Pairs of an item ID and its rate.
    IntList ItemRate;
    /// Keys of Dialog_Dialog, or 0.
    int BeforeBattleDialogID = 0, AfterBattleDialogID = 0;
    /// Not 0: never walks.
    int Static = 0;
    /// How fast its time bar fills.
    float BattleSpeed = 0;
    /// The chances that it strikes, uses an item or uses a skill, as JSON.
    std::string BattleBehaviour;
    /// Sets of reactions to the elements, as JSON. One is drawn for each monster.
    std::string ElementCounter;
    int IsBoss = 0;
    /// When an attack flashes, steps forward and strikes, in seconds, rising.
    float ShiningTick = 0, MoveTick = 0, MonsterAttackTick = 0;
    /// The two windows for a beat-back.
    float DeltaTimeBeatback1 = 0, DeltaTimeBeatback2 = 0;
    /// Reward ranges, as "low,high".
    std::string Exp, Coin;
    /// "item:chance,fewest,most". If it is set, the other drop rules are ignored. A monster without any drop rule gives
    /// neither experience nor coins.
    std::string MustDropItem;
    /// Rules of the same form, separated by |, of which one is drawn.
    std::string OptionalDropItem;
    /// Keys of SpecificSkill_SpecificSkill. A -1 anywhere means that it has none.
    IntList SpecialSkill;
    /// Keys of Tutorial_BattleGuideStage. A leading -1 means that it has none.
    IntList NewGuideStage;
    /// A key of Monster_MonsterSlogan, or -1.
    int MonsterSlogan = 0;
    FIELDS(Monster_Monster, ID, Name, IsEliteMonster, ExplorePath, BattlePath, EnumName, Type, SubEnumName, SubType,
           BorderLen, Color, Level, Speed, HP, Attack, Armor, Critical, AntiCritical, CriticalTime, ArmorPenetration,
           HateRange, ItemRate, BeforeBattleDialogID, AfterBattleDialogID, Static, BattleSpeed, BattleBehaviour,
           ElementCounter, IsBoss, ShiningTick, MoveTick, MonsterAttackTick, DeltaTimeBeatback1, DeltaTimeBeatback2,
           Exp, Coin, MustDropItem, OptionalDropItem, SpecialSkill, NewGuideStage, MonsterSlogan)
};

/// What a monster shouts when it first uses a skill.
struct Monster_MonsterSlogan : SheetRow<Monster_MonsterSlogan> {
    int ID = 0;
    std::string SloganContent;
    FIELDS(Monster_MonsterSlogan, ID, SloganContent)
};

/// A skill of a monster.
struct Skill_Monster : SheetRow<Skill_Monster> {
    int ID = 0;
    std::string MovieClipName;
    /// Keys that lead to it in the skill tree: 0 punch, 1 kick.
    IntList KeyList;
    /// Strikes it deals.
    int AttackCount = 0;
    FIELDS(Skill_Monster, ID, MovieClipName, KeyList, AttackCount)
};

/// The trigger of a monster's special skill, and the row that holds its numbers.
struct SpecificSkill_SpecificSkill : SheetRow<SpecificSkill_SpecificSkill> {
    int ID = 0;
    std::string Name;
    /// 0 before the round, 1 after it.
    std::int8_t TriggerboutTimeType = 0;
    /// Whose rounds count: 0 its own, 1 the enemy's, 2 both.
    std::int8_t TriggerboutType = 0;
    std::int8_t TriggerboutNum = 0;
    /// HP sections "[upper:lower],..." as fractions, or "-1" for no section.
    std::string Triggerblood;
    /// Whose rounds count toward its cooldown, numbered as above.
    std::int8_t CoolType = 0;
    std::int8_t CoolTime = 0;
    /// 0 PoliceSkill_Police, 1 PrisonBreakerProfessor_..., 2 Doctor_Doctor, 3 Mathematician_...
    std::uint8_t SpecialSkillmappingType = 0;
    /// The key in that sheet. This sheet needs a row with the same key too.
    int MappingID = 0;
    FIELDS(SpecificSkill_SpecificSkill, ID, Name, TriggerboutTimeType, TriggerboutType, TriggerboutNum, Triggerblood,
           CoolType, CoolTime, SpecialSkillmappingType, MappingID)
};

/// The night cop's shield.
struct PoliceSkill_Police : SheetRow<PoliceSkill_Police> {
    int ID = 0;
    std::uint8_t ShieldLayer = 0;
    std::uint8_t CoolTime = 0;
    /// Damage is multiplied by this while the shield is up.
    float IncreaseBossDefense = 0;
    FIELDS(PoliceSkill_Police, ID, ShieldLayer, CoolTime, IncreaseBossDefense)
};

/// The jailbreaker's stances.
struct PrisonBreakerProfessor_PrisonBreakerProfessor : SheetRow<PrisonBreakerProfessor_PrisonBreakerProfessor> {
    int ID = 0;
    float ReboundDamage = 0, StrengthenDefense = 0, ChangedDefenseCoefficient = 0, ChangedAttackCoefficient = 0;
    FIELDS(PrisonBreakerProfessor_PrisonBreakerProfessor, ID, ReboundDamage, StrengthenDefense,
           ChangedDefenseCoefficient, ChangedAttackCoefficient)
};

/// The doctor, who heals on the player's blows.
struct Doctor_Doctor : SheetRow<Doctor_Doctor> {
    int ID = 0;
    /// Share of the player's attack that it heals.
    float RestoreHealth = 0;
    /// Gained with each blow until it awakens.
    float AddAttack = 0;
    FIELDS(Doctor_Doctor, ID, RestoreHealth, AddAttack)
};

/// The mathematician's riddle.
struct Mathematician_Mathematician : SheetRow<Mathematician_Mathematician> {
    int ID = 0;
    /// HP sections, as in SpecificSkill_SpecificSkill.
    std::string TriggerBlood;
    /// The number of uses before its cooldown.
    std::uint8_t DurationTime = 0;
    /// The cooldown in rounds.
    std::uint8_t CoolTime = 0;
    float PunishBlood = 0;
    FIELDS(Mathematician_Mathematician, ID, TriggerBlood, DurationTime, CoolTime, PunishBlood)
};

} // namespace game
