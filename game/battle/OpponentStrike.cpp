#include "game/battle/BattleControl.h"

#include "engine/base/Random.h"
#include "game/battle/Buffs.h"
#include "game/battle/Skills.h"
#include "game/designdata/rows/MonsterRows.h"
#include "game/items/WeightedDraw.h"

#include <algorithm>

// The opponent's strike and the player's answer. The opponent flashes the colour of a key, steps in and strikes. The
// player's first key is the answer to all hits of the action: a shield, a beat-back or a mistake.

namespace game {

using enum ShieldStageType;

namespace {

/// `stage` is "begin", "middle" or "end".
std::string ShieldAnimation(KeyType key, std::string_view stage) {
    return (key == KeyType::KT_KICK ? "defend_k_" : "defend_p_") + std::string(stage);
}

} // namespace

void BattleControl::TT_MONSTER_NORMALATTACK() {
    BattleEnvironment& opponent = MonsterEnv();
    const float elapsed = stage_.Now() - opponent.timeSinceTurnStart;
    RunStrikeLessons(true);
    TakePlayerAnswer(!opponent.actionFinished);
    switch (opponent.shieldStage) {
    case SST_BEGIN:
        CalculateCritical(opponent);
        if (elapsed >= opponent.ShiningTick) Flash(ChoosePlainKey());
        return;
    case SST_AFTERSHINING:
        if (!opponent.isMoving && elapsed >= opponent.MoveTick) MonsterStepIn();
        return;
    case SST_AFTERMOVE: {
        const bool inLesson = IsGuideDefine || IsGuideBeatBack;
        if (elapsed < opponent.MonsterAttackTick || waitsForFlash || (inLesson && !IsCanContinueCalculate)) return;
        MonsterPlainStrike(inLesson ? KeyType::KT_PUNCH : opponent.monsterAttackType);
        if (inLesson) playerShielded = true;
        opponent.shieldStage = SST_AFTERATTACK;
        return;
    }
    case SST_AFTERATTACK:
        return FinishMonsterStrike();
    }
}

void BattleControl::TT_MONSTER_SKILL() {
    BattleEnvironment& opponent = MonsterEnv();
    const float elapsed = stage_.Now() - opponent.timeSinceTurnStart;
    RunStrikeLessons(false);
    TakePlayerAnswer(opponent.monsterFirstAttackTick == 0);
    switch (opponent.shieldStage) {
    case SST_BEGIN:
        if (elapsed < opponent.ShiningTick) return;
        opponent.keyList = ChooseSkillKeys();
        opponent.monsterSkillKeyIdx = 0;
        if (!opponent.keyList.empty()) return Flash(opponent.keyList.front());
        screen_.HideSlogn();
        return InitMonsterTurn(TurnType::TT_MONSTER_NORMALATTACK);
    case SST_AFTERSHINING:
        if (opponent.isMoving || elapsed < opponent.MoveTick) return;
        screen_.HideSlogn();
        return MonsterStepIn();
    case SST_AFTERMOVE:
        if (elapsed < opponent.MonsterAttackTick) return;
        // A beat-back cuts off the remaining keys.
        if (std::exchange(playerBeatBacked, false))
            opponent.shieldStage = SST_AFTERATTACK;
        else if (opponent.monsterKeysCanPress)
            StrikeNextSkillKey();
        return;
    case SST_AFTERATTACK:
        return FinishMonsterStrike();
    }
}

/// The shield and beat-back lessons show their step at the first moment at which the key would be right.
void BattleControl::RunStrikeLessons(bool answersForPlayer) {
    const BattleEnvironment& opponent = MonsterEnv();
    const float now = stage_.Now();
    const auto wouldBe = [&](HurtType outcome) {
        return JudgeAnswer(opponent, opponent.monsterAttackType, now) == outcome;
    };
    const auto reachMoment = [&] {
        InspectNeedNewGuide(BattleGuideTriggerType::monster, opponent.turnCount);
        IsCanContinueCalculate = true;
        if (answersForPlayer) PlayerEnv().keyPressedTick = now;
    };
    if (IsGuideDefine) {
        CurrentDefinePointDownTime = now;
        if (wouldBe(HurtType::HT_RIGHTSHIELD)) {
            reachMoment();
            if (answersForPlayer) playerShielded = true;
        }
    }
    if (IsGuideBeatBack) {
        // The blow stays due until the lesson has reached its moment, so that a slow frame can't miss it.
        if (!IsCanContinueCalculate) MonsterEnv().monsterFirstAttackTick = now;
        CurrentBeatBackPointDownTime = now;
        if (wouldBe(HurtType::HT_BEATBACK)) reachMoment();
    }
}

// The opponent

KeyType BattleControl::ChoosePlainKey() const {
    // The first two rounds are fixed, so that the player sees both colours early.
    const int round = MonsterEnv().turnCount;
    if (round == 1) return KeyType::KT_PUNCH;
    if (round == 2) return KeyType::KT_KICK;
    return Random::Float() < monsterBattle->battleBehaviour.NormalAttack.PKP.P ? KeyType::KT_PUNCH : KeyType::KT_KICK;
}

/// Returns no keys if the skill that was drawn has no row or no keys.
std::vector<KeyType> BattleControl::ChooseSkillKeys() const {
    const std::vector<IDProbabilityPair>& skills = monsterBattle->battleBehaviour.Skill.List;
    const int drawn = RandomAmongList(skills, false);
    if (drawn < 0) return {};
    if (Monster()) {
        const Skill_Monster* row = Skill_Monster::GetData(skills[drawn].ID);
        return row ? SkillKeys(row->KeyList) : std::vector<KeyType>();
    }
    std::vector<KeyType> keys = KeysOfSkill(skills[drawn].ID);
    keys.resize(std::min(int(keys.size()), std::max(1, Hater()->Role().maxEnergyCnt)));
    return keys;
}

void BattleControl::Flash(KeyType key) {
    BattleEnvironment& opponent = MonsterEnv();
    const bool isKick = key == KeyType::KT_KICK;
    opponent.monsterAttackType = key;
    opponent.monsterShineTick = stage_.Now();
    opponent.shieldStage = SST_AFTERSHINING;
    waitsForFlash = Monster() && !BattleNewGuideIDList.empty();
    monsterBattle->PlayEffectOnce(EffectSlot::Eye, isKick ? "yellow" : "blue");
    monsterBattle->View().SetColor(isKick ? FighterTint::Yellow : FighterTint::Blue);
    stage_.PlaySFX(kOpponent, BattleSound::Warn);
}

void BattleControl::MonsterStepIn() {
    // The opponent's animations keep this speed until it walks back.
    constexpr float kStrikeSpeed = 1.3f;
    monsterBattle->View().SetColor(FighterTint::White);
    ModifyskeletonAnimationTimeQuicly(kOpponent, kStrikeSpeed);
    StepIn(kOpponent, [this] {
        MonsterEnv().shieldStage = SST_AFTERMOVE;
        MonsterEnv().monsterKeysCanPress = true;
    });
}

void BattleControl::MonsterPlainStrike(KeyType key) {
    SetPlainStrike(MonsterEnv(), monsterBattle->Prefixed(key == KeyType::KT_KICK ? "attack_k01" : "attack_p01"));
    monsterBattle->PlayAnimationOnce(MonsterEnv().AttackerAnimation);
}

void BattleControl::StrikeNextSkillKey() {
    BattleEnvironment& opponent = MonsterEnv();
    const KeyType key = opponent.keyList[opponent.monsterSkillKeyIdx++];
    opponent.monsterKeysCanPress = false;
    if (opponent.monsterSkillKeyIdx == std::ssize(opponent.keyList)) opponent.shieldStage = SST_AFTERATTACK;
    CalculateCritical(opponent);
    const SkillTreeNodeData* skill = AdvanceCurrentSkillNode(opponent, key);
    if (!skill) return MonsterPlainStrike(key);
    SetSkillStrike(opponent, *skill, opponent.monsterSkillKeyIdx);
    monsterBattle->PlayAnimationOnce(opponent.AttackerAnimation);
}

void BattleControl::FinishMonsterStrike() {
    BattleEnvironment& opponent = MonsterEnv();
    if (!opponent.actionFinished) return;
    opponent.isMoving = opponent.movedBeforeAction = opponent.movedAfterAction = false;
    opponent.turnType = TurnType::TT_WAITFORANIMS;
    PlayerCanPutDownShield = true;
}

// The player's answer

/// The keys are only emptied when the player's own round ends. So when the opponent acts twice in a row, the answer to
/// its first strike also answers the second.
void BattleControl::TakePlayerAnswer(bool inTime) {
    BattleEnvironment& player = PlayerEnv();
    if (!player.keyPressed || playerShielded || !CanMove(player)) return;
    player.keyPressedTick = player.keyPressTimeList.front();
    if (!inTime) return;
    playerShielded = true;
    player.playerShieldType = player.keyList.front();
    RaiseShield();
}

/// A recorded key is required too, because the shield lesson sets playerShielded before the player has pressed one.
bool BattleControl::PlayerAnswered() const {
    return playerShielded && !PlayerEnv().keyList.empty();
}

void BattleControl::RaiseShield() {
    PlayerCanPutDownShield = false;
    playerBattle->PlayAnimationOnce(ShieldAnimation(PlayerEnv().playerShieldType, "begin"));
}

/// Judges one hit of the opponent's strike.
void BattleControl::DealWithMonsterAttack() {
    BattleEnvironment& player = PlayerEnv();
    BattleEnvironment& opponent = MonsterEnv();
    if (opponent.monsterFirstAttackTick == 0) opponent.monsterFirstAttackTick = stage_.Now();

    HurtType outcome = HurtType::HT_NORMAL;
    if (PlayerAnswered()) {
        player.playerShieldType = player.keyList.front();
        outcome = JudgeAnswer(opponent, player.playerShieldType, player.keyPressedTick);
    }
    if (outcome == HurtType::HT_BEATBACK) return BeatBack();
    if (outcome == HurtType::HT_RIGHTSHIELD)
        ShieldHit();
    else // The start of this animation deals the damage.
        playerBattle->PlayAnimationOnce(HitAnimation(kPlayer, opponent.monsterAttackType));
    playerBattle->PlayEffectOnce(EffectSlot::Hit1, "hit1");
    PlayHitSFX(kPlayer);
    if (opponent.IsStriking() && opponent.shieldStage == SST_AFTERATTACK) opponent.actionFinished = true;
}

/// Starts the player's counter-blow. The strike ends when the hit animation that it causes is complete.
void BattleControl::BeatBack() {
    if (std::exchange(playerBeatBacked, true)) return;
    const bool isKick = MonsterEnv().monsterAttackType == KeyType::KT_KICK;
    playerBattle->PlayAnimationOnce(playerBattle->Prefixed(isKick ? "beatback_k" : "beatback_p"));
    stage_.PlaySFX(kPlayer, BattleSound::StepBack);
}

void BattleControl::ShieldHit() {
    const bool isShieldUp = playerBattle->View().CurrentAnimation().find("defend") != std::string_view::npos;
    if (!isShieldUp && MonsterEnv().turnType != TurnType::TT_WAITFORANIMS) RaiseShield();
    CalculatePlayerSufferHurt(HurtType::HT_RIGHTSHIELD);
    ShowStruck(kPlayer);
}

/// Holds the shield until the strike is over, then lowers it. A shield that was raised too early drops at once.
void BattleControl::OnShieldAnimationComplete(const std::string& animation) {
    const BattleEnvironment& player = PlayerEnv();
    const BattleEnvironment& opponent = MonsterEnv();
    const bool wasRaised = animation.ends_with("begin");
    if (!wasRaised && !animation.ends_with("middle")) return;
    const auto lower = [&] { playerBattle->PlayAnimationOnce(ShieldAnimation(player.playerShieldType, "end")); };

    if (opponent.IsStriking() && wasRaised) {
        constexpr float kTooEarly = 0.2f;
        const bool isTooEarly =
            opponent.monsterShineTick == 0 ||
            (opponent.monsterFirstAttackTick == 0 && player.keyPressedTick - opponent.monsterShineTick <= kTooEarly);
        return isTooEarly ? lower()
                          : playerBattle->PlayAnimationLoop(ShieldAnimation(player.playerShieldType, "middle"));
    }
    if (opponent.turnType != TurnType::TT_WAITFORANIMS || !PlayerCanPutDownShield || IsGuideDefine) return;
    PlayerCanPutDownShield = false;
    lower();
}

} // namespace game
