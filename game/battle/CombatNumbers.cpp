#include "game/battle/CombatNumbers.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "game/designdata/rows/BattleRows.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace game {
namespace {

template <class Row> Row RowOr(int key, const char* sheet, const Row& fallback) {
    if (const Row* row = Row::GetData(key)) return *row;
    Log::Error("{0} has no row {1}; the battle uses a default", sheet, key);
    return fallback;
}

/// Turns an attribute into a share below 1. Each point counts less than the one before, and a higher level asks for
/// more points.
float Rate(float value, const BattleConstants::Param& param, float level) {
    return value / (value + param[0] + param[1] * level);
}

void UpdateDefence(BattleEnvironment& own, float ownLevel, const BattleEnvironment& other, float otherLevel,
                   const BattleConstants& constants) {
    const BattleConstants::Param& penetration = constants.PenetrationParam;
    own.InjuryFreeRate = Rate(own.CurrentArmor, constants.InjuryFreeParam, otherLevel);
    // Penetration is measured against the level of the armour's wearer, and reaches only so much of a thick armour.
    own.ArmorPenetrationRate = Rate(other.CurrentArmorPenetration, penetration, ownLevel);
    own.MaxPenetration =
        (own.CurrentArmor + penetration[0] + penetration[1] * ownLevel) / constants.PenetrationFactorParam[0];
    own.TargetPenetrationArmor = std::min(own.CurrentArmor, own.MaxPenetration);
    own.PenetrationArmor = own.TargetPenetrationArmor * own.ArmorPenetrationRate;
    own.RealArmor = own.CurrentArmor - own.PenetrationArmor;
    own.RealInjuryFreeRate = Rate(own.RealArmor, constants.InjuryFreeParam, otherLevel);
    own.AntiCriticalRate = Rate(own.CurrentAntiCritical, constants.AntiCriticalParam, otherLevel);
}

void UpdateOffence(BattleEnvironment& own, const BattleEnvironment& other, float otherLevel,
                   const BattleConstants& constants) {
    own.CriticalRate = Rate(own.CurrentCritical, constants.CriticalParam, otherLevel);
    own.CurrentRealCriticalRate = (1 - other.AntiCriticalRate) * own.CriticalRate;
    own.CriticalTimeRate =
        constants.CriticalTimeParam[2] + Rate(own.CurrentCriticalTimes, constants.CriticalTimeParam, otherLevel);
    // The expected hit already includes the average gain from critical hits; a rolled one multiplies it again. The
    // tables are balanced with the flat 6% on top.
    const float critical = own.CurrentRealCriticalRate;
    own.SingleExpectAttack =
        own.CurrentAttack * ((1 - critical) + critical * own.CriticalTimeRate) * 1.06f * (1 - other.RealInjuryFreeRate);
}

/// A skill of k keys is worth k quarters of the basic ratio, spread over the hits of its animation.
float SkillFactor(const BattleEnvironment& attacker, const BattleConstants& constants) {
    return constants.BasicAttack * (float(attacker.SkillComboCnt) * 0.25f) / float(attacker.AttackCntOfAnim);
}

} // namespace

BattleConstants BattleConstants::Load() {
    static const Battle_Param kDefaultParams[] = {
        {{}, 0, 100, 100, 2, 100, 100, 100}, {{}, 1, 10, 10, 0, 10, 10, 10}, {{}, 2, 0, 0, 0, 0, 0, 1.5f}};
    BattleConstants constants;
    for (int i = 0; i < 3; ++i) {
        const Battle_Param row = RowOr(i, "Battle_Param", kDefaultParams[i]);
        constants.InjuryFreeParam[i] = row.InjuryFree;
        constants.PenetrationParam[i] = row.Penetration;
        constants.PenetrationFactorParam[i] = row.PenetrationFactor;
        constants.CriticalParam[i] = row.Critical;
        constants.AntiCriticalParam[i] = row.AntiCritical;
        constants.CriticalTimeParam[i] = row.CriticalTime;
    }
    const auto ratio = RowOr<Battle_AttackRatio>(0, "Battle_AttackRatio", {{}, 0, 1, 1, 1, 1, 1});
    constants.BasicAttack = ratio.BasicAttack;
    constants.NormalAttack = ratio.NormalAttack;
    constants.RightShield = ratio.RightShield;
    constants.WrongSheild = ratio.WrongSheild;
    constants.BeatBack = ratio.BeatBack;
    constants.AbsorbPercent = RowOr<Skill_Attribute>(0, "Skill_Attribute", {}).Attack;
    constants.WeakPercent = RowOr<Skill_Attribute>(1, "Skill_Attribute", {}).Attack;
    return constants;
}

void UpdateRates(BattleEnvironment& player, int playerLevel, BattleEnvironment& opponent,
                 const BattleConstants& constants) {
    const float opponentLevel = float(opponent.MonsterLevel);
    UpdateDefence(player, float(playerLevel), opponent, opponentLevel, constants);
    UpdateDefence(opponent, opponentLevel, player, float(playerLevel), constants);
    UpdateOffence(player, opponent, opponentLevel, constants);
    UpdateOffence(opponent, player, float(playerLevel), constants);
}

/// A draw equal to the rate is critical.
void CalculateCritical(BattleEnvironment& attacker) {
    attacker.IsCritical = Random::Float() <= attacker.CurrentRealCriticalRate;
    attacker.hv = attacker.IsCritical ? HurtText_ValueType::HV_CRITICAL : HurtText_ValueType::HV_NORMAL;
    attacker.RealCriticalTime = attacker.IsCritical ? attacker.CriticalTimeRate : 1;
}

float BaseHurt(const BattleEnvironment& attacker, HurtType hurtType, const BattleConstants& constants) {
    const float expected = attacker.SingleExpectAttack;
    const float critical = attacker.RealCriticalTime;
    if (hurtType == HurtType::HT_NORMAL) return expected * constants.NormalAttack * critical;
    if (hurtType == HurtType::HT_BEATBACK) return expected * constants.BeatBack * critical;
    if (hurtType == HurtType::HT_SKILL) return expected * SkillFactor(attacker, constants) * critical;
    // A shield scales whatever the strike would have dealt without it.
    const float shield = hurtType == HurtType::HT_RIGHTSHIELD ? constants.RightShield : constants.WrongSheild;
    const float strike = attacker.IsComboAttack ? SkillFactor(attacker, constants) : constants.NormalAttack;
    return expected * shield * strike * critical;
}

HurtType JudgeAnswer(const BattleEnvironment& opponent, KeyType key, float pressedAt) {
    if (key != opponent.monsterAttackType) return HurtType::HT_WRONGSHIELD;
    if (std::abs(pressedAt - opponent.monsterFirstAttackTick) <= opponent.DeltaTimeBeatback1)
        return HurtType::HT_BEATBACK;
    // A key this soon after the flash is a guess rather than a reaction, and is punished like the wrong key.
    if (pressedAt - opponent.monsterShineTick <= opponent.DeltaTimeBeatback2) return HurtType::HT_WRONGSHIELD;
    return HurtType::HT_RIGHTSHIELD;
}

} // namespace game
