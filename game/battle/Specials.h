#pragma once

#include "game/records/Battle.h"

// The four profession specials that a monster can have:
//   - the police shield weakens the player's hits until its layers are worn down, and returns after a cool-down;
//   - the prison breaker changes between an attack stance and a defence stance that hurts the attacker;
//   - the doctor grows stronger with each hit it takes, heals a share of the damage and revives once;
//   - the mathematician, within certain HP sections, lets a guess decide whether it attacks.

namespace game {

/// Whose round starts count a cool-down, seen from the opponent.
enum class CoolType : int { Self, Enemy, Both };

bool CoolsIn(CoolType type, BattleRoleType round);

enum class SpecialSkillMappingType : int {
    PoliceSkill,
    /// The prison breaker.
    MonsterHPDecreaseTotal,
    DoctorSpecialSkill,
    MathematicianSpeciaclSkill,
};

enum class PlayerAttackType : int { Normal, Skill, Prop, Beatback };

struct SpecialSkillInfo {
    int ID = 0;
    CoolType coolType = CoolType::Self;
    int CoolTime = 0;
    SpecialSkillMappingType specialSkillMappingType = SpecialSkillMappingType::PoliceSkill;
    /// The row in the profession's own sheet.
    int MappingID = 0;
};

struct PoliceSkill {
    int PoliceSkillID = 0;
    /// Layers left.
    int ShieldLayer = 0;
    /// The factor on damage while the shield is up.
    float IncreaseBossDefense = 0;
};

struct PrisonBreakerProfessor {
    float ReboundDamage = 0;
    /// The share of its HP whose loss starts the defence stance, and also the share of damage which that stance stops.
    float ChangedDefenseCoefficient = 0;
    /// The share of its HP whose loss ends the defence stance.
    float ChangedAttackCoefficient = 0;
};

struct Doctor {
    float RestoreHealth = 0;
    float AddAttack = 0;
};

struct Mathematician {
    /// HP sections as shares of the maximum, from upper bound to lower bound.
    std::map<float, float> TriggerBlood;
    int DurationTime = 0;
    int CoolTime = 0;
};

/// Reads "[0.8:0.6],[0.4:0.2]". Malformed sections are skipped; of two with one upper bound the first holds.
std::map<float, float> ParseBloodSections(std::string_view text);

/// Part of BattleControl. Every battle starts with a new one.
struct SpecialsState {
    std::vector<SpecialSkillInfo> MonsterSpecialSkillInfo;
    /// The specials that are in force now: a raised police shield.
    std::vector<int> CurrentMonsterSpecialSkillInfoId;

    bool IsHasPSpeciality = false;
    PoliceSkill policeSkill;
    /// True while the shield is down.
    bool IsInPoliceSkillCoolTime = true;

    bool IsHasPBPSpeciality = false;
    PrisonBreakerProfessor prisonBreakerProfessor;
    bool IsDefense = false;
    /// The damage taken in the current attack stance, and in the current defence stance.
    float AttackAddUpHP = 0, DefineAddUpHP = 0;

    bool IsHasDSpeciality = false;
    Doctor doctor;
    /// The doctor has used its revival.
    bool IsAwaken = false;
    /// The attack bonus that the doctor has gathered, as a fraction.
    float TotalAttack = 0;
    /// The damage that the doctor has taken since it last healed.
    float CurrentPlayerAttack = 0;

    bool IsHasMSpeciality = false;
    Mathematician mathematician;
    bool IsUseSkill = false;
    int UseSkillCount = 0;
    bool IsCool = false;
    int CoolCount = 0;
    /// The player has hit the mathematician since its skill started.
    bool IsAfterPlayerAttack = false;
};

} // namespace game
