#include "game/battle/BattleControl.h"

#include "game/items/RoleStats.h"
#include "game/net/Message.h"

#include <algorithm>
#include <cmath>

// The per-frame update of a battle, and the small operations that all of its steps share.

namespace game {

BattleControl::BattleControl(PlayerInfo& player, BattleStage& stage, BattleScreen& screen, BattleReports& reports)
    : player_(player), stage_(stage), screen_(screen), reports_(reports) {}

BattleControl::~BattleControl() = default;

void BattleControl::Advance(float seconds) {
    if (!isFighting) return;
    if (const auto side = timeBar.Advance(seconds)) OnTimeBarSliderFull(*side);
    playerBattleField->Dispatch(*this);
    monsterBattleField->Dispatch(*this);
}

BattleEnvironment& BattleControl::Env(BattleRoleType side) const {
    return side == kPlayer ? PlayerEnv() : MonsterEnv();
}

CharacterBattleControl& BattleControl::Fighter(BattleRoleType side) const {
    return side == kPlayer ? *playerBattle : *monsterBattle;
}

const MonsterBattleControl* BattleControl::Monster() const {
    return dynamic_cast<const MonsterBattleControl*>(monsterBattle.get());
}

const HaterBattleControl* BattleControl::Hater() const {
    return dynamic_cast<const HaterBattleControl*>(monsterBattle.get());
}

/// Wraps a callback so that it does nothing once this battle is over. Windows outlive the battles that they serve.
BattleCallback BattleControl::InThisBattle(BattleCallback callback) const {
    return [running = std::weak_ptr(running_), callback = std::move(callback)] {
        if (!running.expired()) callback();
    };
}

void BattleControl::UpdateBattleData() {
    UpdateRates(PlayerEnv(), player_.level, MonsterEnv(), constants_);
}

// HP

float BattleControl::HP(BattleRoleType side) const {
    return side == kPlayer ? float(player_.curHP) : MonsterEnv().MonsterHP;
}

float BattleControl::MaxHP(BattleRoleType side) const {
    return side == kPlayer ? float(game::MaxHP(player_)) : MonsterEnv().MonsterMaxHP;
}

float BattleControl::MonsterHPShare() const {
    return HP(kOpponent) / MaxHP(kOpponent);
}

/// Keeps the HP between 0 and the maximum. The player's are cut to a whole number; the opponent's keep their fraction.
void BattleControl::SetHP(BattleRoleType side, float hp) {
    if (std::isnan(hp)) return;
    const float clamped = std::max(0.0f, std::min(hp, MaxHP(side)));
    if (side == kPlayer)
        player_.curHP = Truncate(clamped);
    else
        MonsterEnv().MonsterHP = clamped;
}

void BattleControl::ShowHP(BattleRoleType side) {
    if (side == kPlayer)
        screen_.UpdateHP();
    else
        screen_.SetMonsterHP(MonsterHPShare());
}

/// Takes all of the side's HP outside a strike. Its next step plays the death, or revives a doctor.
void BattleControl::Kill(BattleRoleType side) {
    SetHP(side, 0);
    ShowHP(side);
    Env(side).result = DieResult::Die;
    Env(side).turnType = TurnType::TT_AFTER_BUFFICONEFFECT;
}

// Figures and keys

void BattleControl::PopHurtText(BattleRoleType side, const HurtNumber& number) const {
    Fighter(side).View().PopHurtText(number);
}

/// Shows or hides the punch and kick keys together with the skill hints. A player who has forgotten the skills gets no
/// hints.
void BattleControl::ShowKeys(bool isShow) {
    screen_.ShowBattlePanel(isShow);
    screen_.ShowTipSkillControl(isShow && PlayerEnv().CanUseCombo);
}

void BattleControl::Walk(BattleRoleType side, float distance, BattleCallback arrived) {
    constexpr float kMoveDuration = 0.03f;
    Fighter(side).View().WalkTo(distance, kMoveDuration, InThisBattle([this, side, arrived = std::move(arrived)] {
                                    Env(side).isMoving = false;
                                    arrived();
                                }));
}

void BattleControl::StepIn(BattleRoleType side, BattleCallback arrived) {
    // A fighter stops this far in front of the other's anchor.
    constexpr float kReach = 2;
    Env(side).isMoving = true;
    Walk(side, stage_.AnchorDistance() - kReach, [this, side, arrived = std::move(arrived)] {
        Env(side).movedBeforeAction = true;
        if (arrived) arrived();
    });
}

/// Walks the side back to its anchor.
void BattleControl::BackToStart(BattleRoleType side) {
    if (side == kOpponent) ModifyskeletonAnimationTimeQuicly(side, 1);
    Walk(side, 0, [this, side] { Env(side).movedAfterAction = true; });
}

/// Sets the speed of the side's body animation: 1 is normal and 0 freezes it.
void BattleControl::ModifyskeletonAnimationTimeQuicly(BattleRoleType side, float timeScale) {
    Fighter(side).View().SetTimeScale(timeScale);
}

/// Shakes the struck fighter, whose animation runs at double speed meanwhile.
void BattleControl::PlayUnderAttackShakeAnim(BattleRoleType side) {
    ModifyskeletonAnimationTimeQuicly(side, 2);
    Fighter(side).View().PlayOnUnderAttackAnim(InThisBattle([this, side] {
        Fighter(side).View().ReturnToAnchor();
        ModifyskeletonAnimationTimeQuicly(side, 1);
    }));
}

/// Plays the sound of the attacker's weapon on the struck side's channel.
void BattleControl::PlayHitSFX(BattleRoleType struck) {
    stage_.PlayHitSFX(struck, struck == kPlayer ? CurrentHaterWeaponSFXAudioID : CurrentWeaponSFXAudioID);
}

std::string BattleControl::HitAnimation(BattleRoleType side, KeyType key) const {
    if (side == kOpponent && IsDefense) return "defend_middle";
    return key == KeyType::KT_KICK ? "hit_k" : "hit_p";
}

// The tutorial

void BattleControl::InspectNeedNewGuide(BattleGuideTriggerType type, int round) {
    if (guide && isFighting) guide->InspectNeedNewGuide(type, std::uint8_t(round));
}

void BattleControl::JudgeBattleNewGuideProgress() {
    if (guide && isFighting) guide->JudgeBattleNewGuideProgress();
}

void BattleControl::StopGame(int AnimPlayTime, int isNeedStopTime) {
    if (!isFighting) return;
    for (BattleRoleType side : {kPlayer, kOpponent}) ModifyskeletonAnimationTimeQuicly(side, float(AnimPlayTime));
    playerBattleField->IsPause = monsterBattleField->IsPause = isNeedStopTime != 0;
}

} // namespace game
