#pragma once

#include "game/battle/BattleEnvironment.h"

// The rules of buffs that concern one side alone: what a buff changes, which conditions the listed buffs put the side
// in, and how they count down.

namespace game {

/// The buff's Delta, or that share of `base` if it is a percentage.
float BuffChange(const BuffInfo& buff, float base);
/// Whether a cleansing item takes the buff off its own user.
bool IsBuffHarmful(const BuffInfo& buff);

/// One of the seven attributes of a side.
struct BuffedAttribute {
    float BattleEnvironment::*original;
    float BattleEnvironment::*current;
};
/// The attribute that a buff changes. Null for HP changes and for buffs that change no value.
const BuffedAttribute* FindAttribute(const BuffInfo& buff);
/// Sets the attribute from its original value, so of several buffs on one attribute the last one holds. Returns the
/// change.
float ModifyOneBuffAffectProperty(BattleEnvironment& side, const BuffInfo& buff);
/// Restores the original value of the buff's attribute, even if another buff on it is still listed.
void RemoveBuff(BattleEnvironment& side, const BuffInfo& buff);
void RestoreAttributes(BattleEnvironment& side);

/// If a buff of the same type and name is listed, gives it the numbers of CurrentBuffInfo, makes it the current one and
/// returns true.
bool RefreshSameBuff(BattleEnvironment& side);
/// Puts CurrentBuffInfo in the place of the listed buff of that name. Returns false if there is none.
bool ReplaceBuff(BattleEnvironment& side, BuffInfoName name);

/// Recomputes the side's condition flags, and the effects that the start of its round waits for.
void InitRoleAbnormalCondition(BattleEnvironment& side);
/// Despair kills at the start of its last round.
bool IsDespairDue(const BattleEnvironment& side);
/// Whether the player can raise a shield.
bool CanMove(const BattleEnvironment& side);

/// Counts the buffs down at the end of a round, and fills BuffIdxToClear with those that have run out.
void CountBuffsDown(BattleEnvironment& side, bool isOwnRound);

} // namespace game
