#include "game/battle/BattleControl.h"

#include "game/net/Message.h"

#include <algorithm>
#include <cmath>

// The frame of a battle, and the small operations that all of its steps share.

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
    return side == kPlayer ? float(player_.HP + player_.deltaHP) : MonsterEnv().MonsterMaxHP;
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
        screen_.SetMonsterHP(HP(side) / MaxHP(side));
}

// Figures and keys

void BattleControl::PopHurtText(BattleRoleType side, const HurtNumber& number) const {
    Fighter(side).View().PopHurtText(number);
}

/// Shows or hides the punch and kick keys together with the skill hints.
void BattleControl::ShowKeys(bool isShow) {
    screen_.ShowBattlePanel(isShow);
    screen_.ShowTipSkillControl(isShow);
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

void BattleControl::BackToStart(BattleRoleType side) {
    if (side == kOpponent) monsterBattle->View().SetTimeScale(1);
    Walk(side, 0, [this, side] { Env(side).movedAfterAction = true; });
}

/// The struck fighter's animation runs at double speed while it shakes.
void BattleControl::PlayUnderAttackShakeAnim(BattleRoleType side) {
    FighterView& view = Fighter(side).View();
    view.SetTimeScale(2);
    view.Shake(InThisBattle([&view] {
        view.ReturnToAnchor();
        view.SetTimeScale(1);
    }));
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
    for (BattleRoleType side : {kPlayer, kOpponent}) Fighter(side).View().SetTimeScale(float(AnimPlayTime));
    playerBattleField->IsPause = monsterBattleField->IsPause = isNeedStopTime != 0;
}

} // namespace game
