#pragma once

#include "game/battle/BattleEnvironment.h"
#include "game/records/Utils.h"

// The formulas of the battle: rates from attributes, the damage of a hit, and the timing rule of shields. All of it is
// single precision, and the order of the operations is fixed: regrouping a formula changes results in the last bit.

namespace game {

/// The design constants of the formulas.
struct BattleConstants {
    /// Rows 0 to 2 of a column of Battle_Param: a constant, a factor for a level, and a base.
    using Param = std::array<float, 3>;
    Param InjuryFreeParam{}, PenetrationParam{}, PenetrationFactorParam{};
    Param CriticalParam{}, AntiCriticalParam{}, CriticalTimeParam{};

    /// From Battle_AttackRatio: the share of an expected hit that each kind of hit deals.
    float BasicAttack = 0, NormalAttack = 0, RightShield = 0, WrongSheild = 0, BeatBack = 0;
    /// From Skill_Attribute, in percent: how much of a hit an absorbing monster takes in, and a weak one adds.
    float AbsorbPercent = 0, WeakPercent = 0;

    /// Reads the tables. A missing row is logged and replaced by values with which a fight still ends.
    static BattleConstants Load();
};

/// Recomputes the derived rates of both sides from their current attributes.
void UpdateRates(BattleEnvironment& player, int playerLevel, BattleEnvironment& opponent,
                 const BattleConstants& constants);

/// Rolls whether the side's next hit is critical.
void CalculateCritical(BattleEnvironment& attacker);

/// The damage of the attacker's current hit before talents, elements, buffs and specials.
float BaseHurt(const BattleEnvironment& attacker, HurtType hurtType, const BattleConstants& constants);

/// Judges the player's answer to a strike whose first hit has landed: HT_BEATBACK, HT_RIGHTSHIELD or HT_WRONGSHIELD.
HurtType JudgeAnswer(const BattleEnvironment& opponent, KeyType key, float pressedAt);

} // namespace game
