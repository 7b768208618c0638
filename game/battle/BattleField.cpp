/*
 * Turns a side's turnType into one call of a BattleControl step, so a side's turn machine moves by
 * at most one step per Dispatch. The step receives the whole BattleControl, and a turnType that it
 * sets is acted on at this side's next Dispatch. A state without a case does nothing here and
 * lasts until something else changes turnType.
 */
#include "game/battle/BattleField.h"

#include "game/battle/BattleControl.h"

namespace game {

using enum TurnType;

// A pause skips the step without touching turnType, so the side goes on from its current state
// once IsPause is cleared.
void BattleField::Dispatch(BattleControl& battleControl) {
    if (!IsPause && battleControl.isFighting) RunStep(battleControl);
}

void PlayerBattleField::RunStep(BattleControl& battleControl) {
    switch (battleEnv.turnType) {
    case TT_AFTER_BUFFICONEFFECT:
        return battleControl.TT_AFTER_PLAYER_BUFFICONEFFECT();
    case TT_PLAYER_ATTACK:
        return battleControl.TT_PLAYER_ATTACK();
    case TT_PROP_USED:
        return battleControl.TT_PROP_USED(BattleRoleType::Player);
    case TT_WAITFORANIMS:
        return battleControl.TT_WAITFORANIMS(BattleRoleType::Player);
    case TT_WAITFOR_CLEARBUFFICON:
        return battleControl.TT_WAITFOR_CLEARBUFFICON(BattleRoleType::Player);
    default:
        return;
    }
}

void HaterBattleField::RunStep(BattleControl& battleControl) {
    switch (battleEnv.turnType) {
    case TT_BEFORE_DIALOG:
        return battleControl.TT_BEFORE_DIALOG();
    case TT_MonsterStartAttack:
        return battleControl.TT_MonsterStartAttack();
    case TT_AFTER_BUFFICONEFFECT:
        return battleControl.TT_AFTER_MONSTER_BUFFICONEFFECT();
    case TT_MONSTER_NORMALATTACK:
        return battleControl.TT_MONSTER_NORMALATTACK();
    case TT_MONSTER_SKILL:
        return battleControl.TT_MONSTER_SKILL();
    case TT_MONSTER_PROP:
        return battleControl.TT_MONSTER_PROP();
    case TT_PROP_USED:
        return battleControl.TT_PROP_USED(BattleRoleType::Monster);
    case TT_WAITFORANIMS:
        return battleControl.TT_WAITFORANIMS(BattleRoleType::Monster);
    case TT_WAITFOR_CLEARBUFFICON:
        return battleControl.TT_WAITFOR_CLEARBUFFICON(BattleRoleType::Monster);
    case TT_AFTER_DIALOG:
        return battleControl.TT_AFTER_DIALOG();
    case TT_SETTLEMENT:
        return battleControl.TT_SETTLEMENT();
    // A plain hater in TT_Immediately or TT_DetectionSpecial ends up here and stands still.
    default:
        return;
    }
}

// Tests its two extra states first because the inherited switch would ignore them.
void MonsterBattleField::RunStep(BattleControl& battleControl) {
    if (battleEnv.turnType == TT_Immediately) return battleControl.TT_Immediately();
    if (battleEnv.turnType == TT_DetectionSpecial) return battleControl.TT_DetectionSpecial();
    HaterBattleField::RunStep(battleControl);
}

} // namespace game
