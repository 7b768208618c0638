/*
 * Turns notifications from the fighters' animations and effects into steps of the battle. The same
 * hit animations serve strikes, counters and items, so the handlers tell them apart by the state
 * of both sides: who is striking, each side's turnType, and the animation that a side awaits.
 * Start notifications deal damage, while completions move a side on to its next step.
 */
#include "game/battle/BattleControl.h"

#include "game/records/GameProgressData.h"

// The handlers of the fighters' animation events. A strike lands at its event "begin" and makes the other fighter play
// a hit animation, whose start deals the damage. The end of a death leads to the revive dialog or the settlement.

namespace game {

using enum TurnType;

namespace {

bool IsHitAnimation(const std::string& animation) {
    return animation == "hit_p" || animation == "hit_k" || animation == "defend_middle";
}

} // namespace

void BattleControl::ShowStruck(BattleRoleType side) {
    Fighter(side).View().FlashHit();
    Fighter(side).View().ReturnToAnchor();
    PlayUnderAttackShakeAnim(side);
}

// The player

void BattleControl::OnPlayerAnimEvent(const std::string& animation, std::string_view event, int number) {
    if (event == "end") return OnPlayerStrikeEnds();
    if (event != "begin") return;
    if (animation.starts_with("throw")) return HandOverItem(kPlayer);
    // The counter to an opponent's strike. The shield that the player raised picks the hit
    // animation, so a kick shield gives "hit_k". If the opponent is still striking when that
    // animation starts, OnMonsterAnimStart deals the hit as HT_BEATBACK.
    if (animation.find("beatback") != std::string::npos) {
        monsterBattle->PlayAnimationOnce(PlayerEnv().playerShieldType == KeyType::KT_KICK ? "hit_k" : "hit_p");
        monsterBattle->PlayEffectOnce(EffectSlot::Hit1, "hit1");
        return PlayHitSFX(kOpponent);
    }
    if (animation == PlayerEnv().AttackerAnimation) OnPlayerStrikeLands(number);
}

void BattleControl::OnPlayerAnimStart(const std::string& animation) {
    const BattleEnvironment& opponent = MonsterEnv();
    if (animation == "defend_p_begin" || animation == "defend_k_begin") {
        if (!GameProgressData::TutorialFinished(TutorialFlag::TF_GUIDE_DEFINE))
            InspectNeedNewGuide(BattleGuideTriggerType::monster, opponent.turnCount);
        return;
    }
    if (!IsHitAnimation(animation)) return;
    ShowStruck(kPlayer);
    // No damage outside the strike: an item has dealt its own, and the first hit of a skill's last key ends the action.
    if (!opponent.IsStriking()) return;
    // This check comes before the one for skills: a skill strike that was answered but still hits
    // counts as HT_WRONGSHIELD, not HT_SKILL.
    if (PlayerAnswered()) return CalculatePlayerSufferHurt(HurtType::HT_WRONGSHIELD);
    CalculatePlayerSufferHurt(opponent.IsComboAttack ? HurtType::HT_SKILL : HurtType::HT_NORMAL);
}

void BattleControl::OnPlayerAnimComplete(const std::string& animation) {
    // The round count keeps a later "stage" animation from opening the battle again.
    if (animation == "stage" && TotalRoundCount == 0) return InitPlayerTurn(TurnType::TT_BEFORE_DIALOG);
    if (animation == "die_dimian") return OnPlayerDied();
    if (animation.starts_with("defend")) return OnShieldAnimationComplete(animation);
    if (PlayerEnv().turnType == TT_PROP_ANIMATED && animation == PlayerEnv().awaitedAnimation)
        OnItemHitComplete(kPlayer);
}

// The opponent, a monster or a hater

void BattleControl::OnMonsterAnimEvent(const std::string& animation, std::string_view event) {
    BattleEnvironment& opponent = MonsterEnv();
    if (event != "begin" || animation != opponent.AttackerAnimation) return;
    // Reads and clears the flag at once, so that a single "begin" hands over the item and the next
    // one strikes again.
    if (std::exchange(opponent.MonsterUseProp, false)) return HandOverItem(kOpponent);
    DealWithMonsterAttack();
    if (opponent.IsComboAttack && Hater()) DetectionHitAomboBonus(kOpponent);
}

void BattleControl::OnMonsterAnimStart(const std::string& animation) {
    if (!IsHitAnimation(animation)) return;
    ShowStruck(kOpponent);
    // Raising the guard also plays an animation that passes the test above. Without this return,
    // the hit that caused it would be dealt a second time.
    if (changingStance_) return;
    const BattleEnvironment& player = PlayerEnv();
    // While the opponent is striking, a hit on it can only be the player's counter, so this is
    // asked before the player's own turnType.
    if (MonsterEnv().IsStriking()) {
        CalculateMonsterSufferHurt(HurtType::HT_BEATBACK);
        AfterPlayerAttackDetectionMonsterSpecialSkill(PlayerAttackType::Beatback);
    } else if (player.turnType == TurnType::TT_PLAYER_ATTACK || player.turnType == TurnType::TT_WAITFORANIMS) {
        CalculateMonsterSufferHurt(player.IsComboAttack ? HurtType::HT_SKILL : HurtType::HT_NORMAL);
        AfterPlayerAttackDetectionMonsterSpecialSkill(player.IsComboAttack ? PlayerAttackType::Skill
                                                                           : PlayerAttackType::Normal);
    }
}

void BattleControl::OnMonsterAnimComplete(const std::string& animation) {
    BattleEnvironment& opponent = MonsterEnv();
    if (animation == "die_dimian") return InitMonsterTurn(TurnType::TT_AFTER_DIALOG);
    if (animation == opponent.AttackerAnimation) opponent.monsterKeysCanPress = true;
    if (!IsHitAnimation(animation)) return;
    if (opponent.turnType == TT_PROP_ANIMATED && animation == opponent.awaitedAnimation) OnItemHitComplete(kOpponent);
    // A counter interrupts the opponent's strike, so the end of the hit animation has to finish
    // the action.
    if (opponent.IsStriking()) opponent.actionFinished = true;
    if (animation == "defend_middle") monsterBattle->PlayAnimationLoop("defend_middle_idle");
}

// Effects

/// Runs the step that has waited for an effect on the side's fighter.
void BattleControl::OnSkillOrPropEffectCompletePlay(BattleRoleType side, const std::string& animation) {
    BattleEnvironment& own = Env(side);
    // Comes before the comparison below because buff effects are not matched against
    // awaitedAnimation here; their name is passed on instead.
    if (own.turnType == TT_WAITFOR_BUFFICONEFFECT) return DealWithBuffAfterEffects(side, animation);
    if (animation != own.awaitedAnimation) return;
    // Cleared before the step runs, so that an effect which the step itself starts to await is not
    // wiped out afterwards.
    own.awaitedAnimation.clear();
    // Each branch returns because a step may change turnType. Falling through could then run the
    // following step at once, before its own effect has played.
    if (own.turnType == TT_PROP_THROWED) return DealWithBuffAfterEffect(side);
    if (own.turnType == TT_PROP_ANIMATED) return DealWithValueChangeOrBehaviourChangeBuffs(side);
    if (own.turnType == TT_PROP_DEALED) DealWithValueChangeOrBehaviourChangeBuffsAfterAnimated(side);
}

} // namespace game
