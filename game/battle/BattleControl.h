#pragma once

#include "game/battle/BattleField.h"
#include "game/battle/BattleGuide.h"
#include "game/battle/CombatNumbers.h"
#include "game/battle/Fighters.h"
#include "game/battle/Specials.h"
#include "game/battle/TimeBar.h"
#include "game/records/Roles.h"

// The rules of a fight between the current role and one monster or hater. They need no scene, window, sound or real
// time; what they show and wait for goes through the interfaces of BattleServices.h.
//
//     BattleControl battle(playerInfo, stage, screen, reports);
//     battle.InitCharacters(monster);
//     battle.OnKeyClick(KeyType::KT_PUNCH);  // whenever the player presses
//     battle.Advance(seconds);               // once a frame, until isFighting is false
//
// The order within a frame is: input, Advance (the time bar, the player's field, the opponent's field), then the motion
// of the stage (tweens, the player's animations, the opponent's, shakes).
//
// Each side is a state machine over TurnType. A full time bar starts a side's round:
//   - the player's round goes through 9, 100, 12, 10 and back to 7;
//   - a monster's round goes through 3, 4, 9, 200 or 201, 12, 10 and back to 7;
//   - an item takes the side that it lands on through 50, 51, perhaps 52, and ends in 53.
//
// The hard case is that many transitions happen inside animation notifications and not in Advance. An unshielded hit,
// for one, deals its damage when the struck fighter's hit animation starts, within the call that sets it.

namespace game {

/// The two mushrooms that a frozen player may still use.
bool IsThawItem(int itemID);

class BattleControl : public BattleGuideState, public SpecialsState {
public:
    /// All four must outlive the controller, which serves one battle after the other.
    BattleControl(PlayerInfo& player, BattleStage& stage, BattleScreen& screen, BattleReports& reports);
    ~BattleControl();

    bool isFighting = false;
    TimeBar timeBar;
    // Null before the first battle. They stay readable after a battle, until the next one starts.
    std::unique_ptr<BattleField> playerBattleField, monsterBattleField;
    std::unique_ptr<CharacterBattleControl> playerBattle, monsterBattle;
    /// Whose round is running, or ran last.
    BattleRoleType CurrentRoundRoleType = BattleRoleType::Player;
    int TotalRoundCount = 0;
    /// Whether a punch or kick would be recorded now.
    bool KeysCanPress = false;
    /// Rolled when a monster battle starts; a hater's are set at the victory.
    BattleRewards rewards;
    /// Null runs every battle without lessons.
    BattleGuide* guide = nullptr;

    BattleEnvironment& Env(BattleRoleType side) const;
    BattleEnvironment& PlayerEnv() const { return playerBattleField->battleEnv; }
    BattleEnvironment& MonsterEnv() const { return monsterBattleField->battleEnv; }
    CharacterBattleControl& Fighter(BattleRoleType side) const;
    /// The opponent if it is of this kind, else null.
    const MonsterBattleControl* Monster() const;
    const HaterBattleControl* Hater() const;

    // Starting and running. The saved game must have a current role with a bag.

    void InitCharacters(const MonsterStats& monster);
    void InitCharacters(const HaterOpponent& hater);
    /// Runs one frame of game time. Does nothing between battles.
    void Advance(float seconds);

    // The player's input. All of it may be called at any time and is ignored when it doesn't count.

    /// Takes the answer to the opponent's strike, and every key of the player's round but the first.
    void OnKeyDown(KeyType key);
    /// Takes the first key of the player's round, when it is released.
    void OnKeyClick(KeyType key);
    /// True in the player's round before its first key. A frozen player may use thaw items only.
    bool CanUseItem(int itemID) const;
    /// Returns whether the item was used. The caller then takes it out of the bag.
    bool UseItem(const BuffInfo& buff);
    /// How many strikes the player's round allows.
    int AttackComboCount() const;
    /// True while the opponent's thorns turn the player's strikes against the player, who isn't in chaos.
    bool StrikesComeBack() const;
    /// True while the opponent strikes and a key would still count as the answer.
    bool AwaitsAnswer() const;
    /// The detail popup's words for what the opponent will do in its next round.
    std::string NextBehaviour() const;
    /// Runs from 1 to 0 during the pause after the player's strike, and from the opponent's flash to its strike. Empty
    /// at all other times.
    std::optional<float> TimeLeftToPress() const;

    // Death.

    /// Continues the fight at full HP. The caller takes the price.
    void Revive();
    /// The player has chosen to become a hater, but can still come back to the revive dialog.
    void StayDead();
    /// Returns the coins that SendRequestAfterPlayerDie would take now.
    int UnpaidLoss() const;
    /// Reports a lost hater fight, and pays for it once the server knows. Later calls only repeat what has failed.
    void SendRequestAfterPlayerDie();
    /// Ends the battle after the dead role was published.
    void SwitchToExplore();

    /// Ends the battle without rewards, as an escape does.
    void BackToExplore();
    /// The developer's shortcut: wins the battle without reports or achievements.
    void KillMonsrer();

    // The tutorial.

    void InspectNeedNewGuide(BattleGuideTriggerType type, int round);
    void JudgeBattleNewGuideProgress();
    /// Sets the animation speed of both fighters, and pauses or resumes both fields.
    void StopGame(int AnimPlayTime, int isNeedStopTime);

private:
    friend class PlayerBattleField;
    friend class HaterBattleField;
    friend class MonsterBattleField;

    static constexpr BattleRoleType kPlayer = BattleRoleType::Player;
    static constexpr BattleRoleType kOpponent = BattleRoleType::Monster;

    /// The cool-down of one of the opponent's items.
    struct MonsterUseItmeCoolTimeStruct {
        /// Set when the item's buff is removed. Rounds are counted only from then on.
        bool IsInCoolTime = false;
        int CoolTime = 0;
    };

    // BattleControl.cpp
    BattleCallback InThisBattle(BattleCallback callback) const;
    float HP(BattleRoleType side) const;
    float MaxHP(BattleRoleType side) const;
    float MonsterHPShare() const;
    void SetHP(BattleRoleType side, float hp);
    void ShowHP(BattleRoleType side);
    void Kill(BattleRoleType side);
    void PopHurtText(BattleRoleType side, const HurtNumber& number) const;
    void ShowKeys(bool isShow);
    void Walk(BattleRoleType side, float distance, BattleCallback arrived);
    void StepIn(BattleRoleType side, BattleCallback arrived = {});
    void BackToStart(BattleRoleType side);
    void ModifyskeletonAnimationTimeQuicly(BattleRoleType side, float timeScale);
    void PlayUnderAttackShakeAnim(BattleRoleType side);
    void PlayHitSFX(BattleRoleType struck);
    std::string HitAnimation(BattleRoleType side, KeyType key) const;
    void UpdateBattleData();

    // SetUp.cpp
    void InitPlayerCharacter();
    void InitPlayerEnv(const WeaponData* weapon);
    void InitMonsterCharacter(const MonsterStats& monster);
    void InitMonsterEnv(const MonsterStats& monster);
    void InitHaterCharacter(const HaterOpponent& hater);
    void InitHaterEnv();
    void InitOpponent(std::unique_ptr<CharacterBattleControl> fighter, std::unique_ptr<BattleField> field);
    void InitCommonEnv(BattleRoleType side);
    void StartFighting();

    // Rounds.cpp
    void InitPlayerTurn(TurnType turnType);
    void InitMonsterTurn(TurnType turnType);
    void TT_BEFORE_DIALOG();
    void TT_AFTER_DIALOG();
    void HideRoundPanels();
    void StartTimeBar();
    void ResumeTimeBar();
    void OnTimeBarSliderFull(BattleRoleType side);
    bool StartRoundConditions(BattleRoleType side);
    void IncreasePlayerRound();
    void StartFrozenRound();
    void IncreaseMonsterRound();
    void ContinueMonsterRound();
    void TT_MonsterStartAttack();
    void TT_AFTER_PLAYER_BUFFICONEFFECT();
    void TT_AFTER_MONSTER_BUFFICONEFFECT();
    void StartPlayerAttack();
    bool WalkedBack(BattleRoleType side);
    void TT_WAITFORANIMS(BattleRoleType side);
    void Die(BattleRoleType side);
    void EndRound(BattleRoleType side);
    void TT_WAITFOR_CLEARBUFFICON(BattleRoleType side);
    void RestartTimeBar();

    // PlayerAttack.cpp
    void RecordKey(KeyType key);
    void TimeKeyByLesson();
    void TT_PLAYER_ATTACK();
    void PlayerStrike(KeyType key);
    void OnPlayerStrikeLands(int hit);
    void OnPlayerStrikeEnds();
    void EachAttackType();

    // OpponentChoice.cpp
    void RadomMonsterBehiever();
    TurnType MonsterRandomTurnType();
    TurnType SkillOrPlainStrike() const;
    TurnType PlannedAction() const;
    bool LosesNextRound() const;
    bool RefusesItem(const BuffInfo& buff) const;
    void InitMonsterUseItemCoolTime();
    void TurnMonsterUseItemToCoolTime(int itemID);
    void CountItemCoolTimes(BattleRoleType round);
    void StartMonsterAction();
    void SaySlogan();

    // OpponentStrike.cpp
    void TT_MONSTER_NORMALATTACK();
    void TT_MONSTER_SKILL();
    void RunStrikeLessons(bool answersForPlayer);
    void TakePlayerAnswer(bool inTime);
    bool PlayerAnswered() const;
    void RaiseShield();
    KeyType ChoosePlainKey() const;
    std::vector<KeyType> ChooseSkillKeys() const;
    void Flash(KeyType key);
    void MonsterStepIn();
    void MonsterPlainStrike(KeyType key);
    void StrikeNextSkillKey();
    void FinishMonsterStrike();
    void DealWithMonsterAttack();
    void BeatBack();
    void ShieldHit();
    void OnShieldAnimationComplete(const std::string& animation);

    // AnimationEvents.cpp
    void OnPlayerAnimEvent(const std::string& animation, std::string_view event, int number);
    void OnPlayerAnimStart(const std::string& animation);
    void OnPlayerAnimComplete(const std::string& animation);
    void OnMonsterAnimEvent(const std::string& animation, std::string_view event);
    void OnMonsterAnimStart(const std::string& animation);
    void OnMonsterAnimComplete(const std::string& animation);
    void OnSkillOrPropEffectCompletePlay(BattleRoleType side, const std::string& animation);
    void ShowStruck(BattleRoleType side);

    // Damage.cpp
    void CalculatePlayerSufferHurt(HurtType hurtType);
    void CalculateMonsterSufferHurt(HurtType hurtType);
    ElementCounterType ReactToElement(float& hurt);
    void ApplyHurt(BattleRoleType side, HurtType hurtType, HurtText_HurtType hh);

    // Elements.cpp
    void DetectionHitAomboBonus(BattleRoleType attacker);
    void PlayElementEffectAndAddBuff(BattleRoleType side, SkillOrPropEffectType effect, const BuffInfo& buff);
    void DealWithIce();
    void ShowFrozen(BattleRoleType side);

    // Specials.cpp
    void LoadSpecials(const std::vector<int>& specialIDs);
    void TT_Immediately();
    void TT_DetectionSpecial();
    void ActivateSpecial(const SpecialSkillInfo& special);
    void RaisePoliceShield(int key);
    void ClearBuffWithPlayerAttack(PlayerAttackType attackType);
    void AddCoolSpecialSkil(int specialSkillID);
    void AddCoolSpecialSkilBout(BattleRoleType round);
    void ApplySpecialsToHurt(HurtType hurtType);
    void TakeHitInAttackStance(HurtType hurtType);
    void TakeHitInDefenceStance();
    void AfterPlayerAttackDetectionMonsterSpecialSkill(PlayerAttackType attackType);
    bool MathematicianAsks();
    void PlayerChooseTrue();
    void PlayerChooseFalse();
    void AddAttackWithPlayerAttack();
    void DoctorAddUpHp();
    bool DoctorRevives();
    void ResetSpecials();

    // Items.cpp
    void TT_MONSTER_PROP();
    void DealWithBuff(BattleRoleType user, BuffInfo buff);
    void HandOverItem(BattleRoleType user);
    void AwaitEffect(BattleRoleType side, SkillOrPropEffectType effect);
    void DealWithBuffAfterEffect(BattleRoleType side);
    void DealWithOneBuff(BattleRoleType side);
    void ChangeHPByItem(BattleRoleType side, const BuffInfo& buff);
    void OnItemHitComplete(BattleRoleType side);
    void ChangeAttributeByItem(BattleRoleType side, const BuffInfo& buff);
    void DealWithAttributeChange(BattleRoleType side, SkillOrPropEffectType effect, float delta,
                                 EquipAttribute attribute);
    void DealWithValueChangeOrBehaviourChangeBuffs(BattleRoleType side);
    void PlaySecondBehaviourEffect(BattleRoleType side, const BuffInfo& buff);
    void DealWithValueChangeOrBehaviourChangeBuffsAfterAnimated(BattleRoleType side);
    void TryToEscape(BattleRoleType side);
    void Cleanse(BattleRoleType side, BuffInfoName name);
    void TT_PROP_USED(BattleRoleType side);

    // Buffs.cpp
    void ListBuff(BattleRoleType side);
    bool Resists(BattleRoleType side, BuffInfoName name) const;
    void AppendBuff(BattleRoleType side);
    void DealWithBuffAfterEffects(BattleRoleType side, const std::string& animation);
    void DealBurn(BattleRoleType side);
    void ClearBuffs();
    void RemoveBuffs(BattleRoleType side, const std::vector<int>& indices);
    void UpdateBuffIcons();
    void EmptyBuffs();

    // Endings.cpp
    void OnPlayerDied();
    void TT_SETTLEMENT();
    void SettleHaterFight(const HaterBattleControl& hater);
    void LeaveAsWinner();
    void HandOutKey(int itemID);
    void EndBattle(bool won);

    PlayerInfo& player_;
    BattleStage& stage_;
    BattleScreen& screen_;
    BattleReports& reports_;

    BattleConstants constants_;
    /// Exists while a battle runs. Callbacks hold a weak pointer to it.
    std::shared_ptr<bool> running_;
    /// The attack sounds of the two weapons, by Audio_Audio ID. -1 is the default hit.
    int CurrentWeaponSFXAudioID = -1;
    int CurrentHaterWeaponSFXAudioID = -1;

    /// The last strike of the player's round has ended and no key was pressed since.
    bool isCanRecordPlayerPressToAttack = false;
    float LastAnimEndTick = 0;

    bool playerShielded = false;
    bool playerBeatBacked = false;
    /// False from the player's answer until the strike is over.
    bool PlayerCanPutDownShield = false;
    bool IsMonsterSpeekSlogn = false;

    /// The item in use is the player's, so the round goes on after it.
    bool isPlayerUsedItem = false;
    /// The side that the item in use lands on.
    BattleRoleType itemTarget_ = BattleRoleType::Player;
    /// The buff of the item that the opponent has rolled.
    BuffInfo RadomBuffInfo;
    /// By item ID.
    std::map<int, MonsterUseItmeCoolTimeStruct> MonsterUseItemCool;
    /// The rounds that each special has been cooling down. It is kept from one battle to the next.
    std::map<int, int> CoolSpecialList;
    /// The prison breaker is raising its guard in answer to a hit that has already been dealt.
    bool changingStance_ = false;

    /// The loss of a hater fight has been reported and paid for.
    bool isLossPaid_ = false;
};

} // namespace game
