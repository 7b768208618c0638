#pragma once

#include "game/designdata/SheetRow.h"

// Constants of the battle formulas, and the icons of buffs.

namespace game {

/// Row 0 holds the share of an expected hit that each kind of hit deals.
struct Battle_AttackRatio : SheetRow<Battle_AttackRatio> {
    int ID = 0;
    /// A skill.
    float BasicAttack = 0;
    /// A plain strike.
    float NormalAttack = 0;
    /// A strike at the player that met the right, or the wrong, shield.
    float RightShield = 0, WrongSheild = 0;
    float BeatBack = 0;
    FIELDS(Battle_AttackRatio, ID, BasicAttack, NormalAttack, RightShield, WrongSheild, BeatBack)
};

/// Rows 0, 1 and 2 are the constant, the factor of the level and the base in the battle's rates.
struct Battle_Param : SheetRow<Battle_Param> {
    int ID = 0;
    float InjuryFree = 0, Penetration = 0, PenetrationFactor = 0, Critical = 0, AntiCritical = 0, CriticalTime = 0;
    FIELDS(Battle_Param, ID, InjuryFree, Penetration, PenetrationFactor, Critical, AntiCritical, CriticalTime)
};

struct Battle_Growth : SheetRow<Battle_Growth> {
    int ID = 0;
    float Attack = 0, Armor = 0, HP = 0, Critical = 0, AntiCritical = 0, CriticalTime = 0, ArmorPenetration = 0;
    FIELDS(Battle_Growth, ID, Attack, Armor, HP, Critical, AntiCritical, CriticalTime, ArmorPenetration)
};

/// Colours of quality, 0 to 4.
struct Skill_Quality : SheetRow<Skill_Quality> {
    int ID = 0;
    std::string QaualityColor;
    float Attack = 0;
    FIELDS(Skill_Quality, ID, QaualityColor, Attack)
};

/// How a monster reacts to an element, in percent: row 0 is for absorbing it, row 1 for being weak to it.
struct Skill_Attribute : SheetRow<Skill_Attribute> {
    int ID = 0;
    std::string Desc;
    float Attack = 0;
    FIELDS(Skill_Attribute, ID, Desc, Attack)
};

/// A buff as the battle shows it. The IDs run from 0 without a gap.
struct Buff_Icon : SheetRow<Buff_Icon> {
    int ID = 0;
    /// The BuffInfoName.
    std::string Name;
    std::string Path;
    /// The displayed name and description.
    std::string CName, Intro;
    FIELDS(Buff_Icon, ID, Name, Path, CName, Intro)
};

} // namespace game
