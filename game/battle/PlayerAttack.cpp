#include "game/battle/BattleControl.h"

#include "game/battle/Buffs.h"
#include "game/battle/Skills.h"
#include "game/records/GameProgressData.h"

#include <algorithm>

// The punch and kick keys, and the player's round: every key is one strike, until the energy is used up or the player
// pauses for too long.

namespace game {
namespace {

/// How many different plain punches, plain kicks and hit sparks there are.
constexpr int kPlainAnimations = 3;
/// The longest pause between the end of a strike and the next key, in seconds.
constexpr float kMaxKeyPressInterval = 1;

} // namespace

// Keys

void BattleControl::OnKeyDown(KeyType key) {
    screen_.InitBuffDetail();
    if (!isFighting || !KeysCanPress) return;
    const BattleEnvironment& player = PlayerEnv();
    const bool continuesRound = player.turnType == TurnType::TT_PLAYER_ATTACK && player.firstKeyInBattlePressed;
    if (!continuesRound && !MonsterEnv().IsStriking()) return;
    RecordKey(key);
    TimeKeyByLesson();
}

void BattleControl::OnKeyClick(KeyType key) {
    screen_.InitBuffDetail();
    if (!isFighting || !KeysCanPress) return;
    BattleEnvironment& player = PlayerEnv();
    if (player.turnType != TurnType::TT_PLAYER_ATTACK || player.firstKeyInBattlePressed) return;
    player.firstKeyInBattlePressed = true;
    RecordKey(key);
}

void BattleControl::RecordKey(KeyType key) {
    BattleEnvironment& player = PlayerEnv();
    player.keyList.push_back(key);
    player.keyPressTimeList.push_back(stage_.Now());
    player.keyPressed = true;
    player.keyNeverPressed = false;
    isCanRecordPlayerPressToAttack = isPlayerUsedItem = false;
    if (player.turnType == TurnType::TT_PLAYER_ATTACK) screen_.TipImgShow(key);
}

/// A key that a lesson asked for counts as pressed at the right moment, however long the player took to read.
void BattleControl::TimeKeyByLesson() {
    const auto pressAt = [this](float moment) {
        PlayerEnv().keyPressTimeList = {moment};
        JudgeBattleNewGuideProgress();
    };
    if (std::exchange(IsGuideDefine, false)) pressAt(CurrentDefinePointDownTime);
    if (std::exchange(IsGuideBeatBack, false)) pressAt(CurrentBeatBackPointDownTime);
    if (IsGuideCombo) pressAt(CurrentComboTime);
}

bool BattleControl::AwaitsAnswer() const {
    return isFighting && MonsterEnv().IsStriking() && !playerShielded && MonsterEnv().monsterFirstAttackTick == 0 &&
           CanMove(PlayerEnv());
}

std::optional<float> BattleControl::TimeLeftToPress() const {
    if (!isFighting) return std::nullopt;
    const auto left = [this](float start, float length) {
        return std::clamp(1 - (stage_.Now() - start) / length, 0.0f, 1.0f);
    };
    const BattleEnvironment& player = PlayerEnv();
    if (player.turnType == TurnType::TT_PLAYER_ATTACK && !player.keyNeverPressed && isCanRecordPlayerPressToAttack)
        return left(LastAnimEndTick, kMaxKeyPressInterval);
    const BattleEnvironment& opponent = MonsterEnv();
    const float warning = opponent.MonsterAttackTick - opponent.ShiningTick;
    if (AwaitsAnswer() && opponent.monsterShineTick > 0 && warning > 0) return left(opponent.monsterShineTick, warning);
    return std::nullopt;
}

// The round

int BattleControl::AttackComboCount() const {
    if (CurrentGuideType == GuideTypeEnum::playerNormalAttack) return 1;
    if (CurrentGuideType == GuideTypeEnum::playerCombo) return 4;
    const RoleData* role = GameProgressData::Instance()->CurrentRole();
    return role ? role->maxEnergyCnt : 1;
}

void BattleControl::TT_PLAYER_ATTACK() {
    BattleEnvironment& player = PlayerEnv();
    if (player.isMoving || player.keyNeverPressed) return;
    if (!player.keyPressed) {
        if (isCanRecordPlayerPressToAttack && stage_.Now() - LastAnimEndTick > kMaxKeyPressInterval)
            player.turnType = TurnType::TT_WAITFORANIMS;
        return;
    }
    // The press stays pending during the walk. Of several made meanwhile, only the last one strikes.
    if (!player.movedBeforeAction) return StepIn(kPlayer);

    player.keyPressed = false;
    KeysCanPress = false;
    JudgeBattleNewGuideProgress();
    PlayerStrike(player.keyList.back());
    screen_.SpendEnergy();
    if (++player.attackCount >= AttackComboCount()) player.turnType = TurnType::TT_WAITFORANIMS;
}

void BattleControl::PlayerStrike(KeyType key) {
    BattleEnvironment& player = PlayerEnv();
    if (const SkillTreeNodeData* skill = player.CanUseCombo ? AdvanceCurrentSkillNode(player, key) : nullptr) {
        SetSkillStrike(player, *skill, int(player.keyList.size()));
    } else {
        const bool isKick = key == KeyType::KT_KICK;
        int& next = isKick ? player.kickCnt : player.punchCnt;
        SetPlainStrike(player, playerBattle->Prefixed(isKick ? "attack_k0" : "attack_p0") + std::to_string(next + 1));
        next = (next + 1) % kPlainAnimations;
    }
    CalculateCritical(player);
    playerBattle->PlayAnimationOnce(player.AttackerAnimation);
}

/// `hit` numbers the hits of the strike's animation from 0.
void BattleControl::OnPlayerStrikeLands(int hit) {
    const BattleEnvironment& player = PlayerEnv();
    // The element's buff is applied with a skill's last hit, before that hit's damage.
    if (player.IsComboAttack && (player.AttackCntOfAnim == 1 || hit == player.AttackCntOfAnim - 1))
        DetectionHitAomboBonus(kPlayer);
    EachAttackType();
}

/// Makes the opponent react to the player's latest key. The start of that animation deals the damage.
void BattleControl::EachAttackType() {
    const BattleEnvironment& player = PlayerEnv();
    if (player.keyList.empty()) return;
    const bool isKick = player.keyList.back() == KeyType::KT_KICK;
    monsterBattle->PlayAnimationOnce(HitAnimation(kOpponent, player.keyList.back()));
    const int spark = (isKick ? player.kickCnt : player.punchCnt) + 1;
    monsterBattle->PlayEffectOnce(isKick ? EffectSlot::Hit2 : EffectSlot::Hit1, "hit" + std::to_string(spark));
    PlayHitSFX(kOpponent);
}

/// Opens the time window for the next key.
void BattleControl::OnPlayerStrikeEnds() {
    KeysCanPress = isCanRecordPlayerPressToAttack = true;
    LastAnimEndTick = CurrentComboTime = stage_.Now();
    screen_.TipNextImg(LastAnimEndTick);
    InspectNeedNewGuide(BattleGuideTriggerType::player, PlayerEnv().turnCount);
}

} // namespace game
