#pragma once

#include "game/battle/BattleServices.h"

// The state of one side of a battle. A new pair is made for every battle, and the steps of BattleControl change it in
// place. The player's HP are not here but in its PlayerInfo.

namespace game {

/// The state of a side's turn machine. BattleField.cpp lists which states run a step each frame; the others wait for an
/// animation, a dialog or the time bar.
enum class TurnType : int {
    TT_BEFORE_DIALOG = 0,
    TT_EMPTY = 1,
    /// A monster loads its specials.
    TT_Immediately = 2,
    /// A monster's round starts with its specials.
    TT_DetectionSpecial = 3,
    TT_MonsterStartAttack = 4,
    TT_WAITFOR_DIALOG = 5,
    /// The opponent has died.
    TT_AFTER_DIALOG = 6,
    TT_WAITFOR_TIME = 7,
    /// The effects of burn, freeze or despair play at the start of a round.
    TT_WAITFOR_BUFFICONEFFECT = 8,
    /// The side dies, acts or loses its round.
    TT_AFTER_BUFFICONEFFECT = 9,
    /// The round ends and buffs count down.
    TT_WAITFOR_CLEARBUFFICON = 10,
    TT_DIE = 11,
    /// After a strike: walk back, then check for deaths.
    TT_WAITFORANIMS = 12,
    TT_SETTLEMENT = 13,
    /// An item is on its way, or its extra effect plays.
    TT_PROP_THROWED = 50,
    /// The item's buff is applied and its first effect plays.
    TT_PROP_ANIMATED = 51,
    /// The second effect of a behaviour buff plays.
    TT_PROP_DEALED = 52,
    TT_PROP_USED = 53,
    TT_MONSTER_PROP = 75,
    TT_PLAYER_ATTACK = 100,
    TT_MONSTER_NORMALATTACK = 200,
    TT_MONSTER_SKILL = 201,
    /// Only rolled, never entered: it runs as a skill, or as a plain strike when no skill may be used.
    TT_MONSTER_SPECIFICSKILL = 202,
};

/// The stages of the opponent's strike, each named after what has just happened.
enum class ShieldStageType : int { SST_BEGIN, SST_AFTERSHINING, SST_AFTERMOVE, SST_AFTERATTACK };

enum class DieResult : int { Alive, Die };

struct ElementValues {
    float Ice = 0, Fire = 0, Wind = 0, Electric = 0;
};

/// Picks the member for an element from ElementValues or an ElementCounter. Zero for E_NONE and E_CURE.
template <class Values> auto ForElement(const Values& values, Element element) -> decltype(Values::Ice) {
    if (element == Element::E_ICE) return values.Ice;
    if (element == Element::E_FIRE) return values.Fire;
    if (element == Element::E_WIND) return values.Wind;
    if (element == Element::E_ELECTRIC) return values.Electric;
    return {};
}

inline BattleRoleType OtherSide(BattleRoleType side) {
    return side == BattleRoleType::Player ? BattleRoleType::Monster : BattleRoleType::Player;
}

/// The timing of an opponent's strike, in seconds.
struct StrikeTiming {
    /// When it flashes, steps in and strikes. All three count from the start of the action.
    float ShiningTick = 0.5f, MoveTick = 1.0f, MonsterAttackTick = 1.2f;
    /// The right key within this time of the first hit beats the strike back.
    float DeltaTimeBeatback1 = 0.15f;
    /// A key within this time of the flash is too early to shield.
    float DeltaTimeBeatback2 = 0.2f;
};

struct BattleEnvironment : StrikeTiming {
    CharacterType monsterType = CharacterType::None;
    TurnType turnType = TurnType::TT_BEFORE_DIALOG;
    /// How many rounds this side has started.
    int turnCount = 0;
    DieResult result = DieResult::Alive;
    /// Whether the end of the round has been started in this TT_WAITFOR_CLEARBUFFICON.
    bool iconCleared = false;

    // Attributes at the start of the battle, and as buffs have changed them.

    float OriginalAttack = 0, CurrentAttack = 0;
    float OriginalArmor = 0, CurrentArmor = 0;
    float OriginalCritical = 0, CurrentCritical = 0;
    float OriginalAntiCritical = 0, CurrentAntiCritical = 0;
    float OriginalCriticalTimes = 0, CurrentCriticalTimes = 0;
    float OriginalArmorPenetration = 0, CurrentArmorPenetration = 0;
    float OriginalBattleSpeed = 0, CurrentBattleSpeed = 0;

    // Talents. Monsters have none.

    /// Extra damage in percent: with the weapon in hand, and with skills of each element.
    float weaponHurt = 0;
    ElementValues skillHurt;
    /// The chance that a skill also lays its element's buff.
    ElementValues skillBuffProbability;

    // Rates derived from the attributes. CombatNumbers.cpp explains them.

    float InjuryFreeRate = 0;
    float ArmorPenetrationRate = 0;
    float MaxPenetration = 0;
    float TargetPenetrationArmor = 0;
    float PenetrationArmor = 0;
    float RealArmor = 0;
    float RealInjuryFreeRate = 0;
    float CriticalRate = 0;
    float AntiCriticalRate = 0;
    float CurrentRealCriticalRate = 0;
    float CriticalTimeRate = 0;
    float SingleExpectAttack = 0;

    // The strike that this side is making.

    std::string AttackerAnimation;
    /// Whether it is a skill.
    bool IsComboAttack = false;
    /// How many hits its animation has.
    int AttackCntOfAnim = 0;
    /// How many keys led to the skill.
    int SkillComboCnt = 0;
    /// The element of the last skill. Plain strikes leave it as it is.
    Element SkillElement = Element::E_NONE;
    bool IsCritical = false;
    /// The damage factor: CriticalTimeRate for a critical hit, else 1.
    float RealCriticalTime = 0;
    HurtText_ValueType hv = HurtText_ValueType::HV_NORMAL;
    HurtText_HurtType hh = HurtText_HurtType::HH_NORMAL;
    /// What this side took from the last hit. Negative heals.
    float Hurt = 0;

    // Walking in before a strike, and back after it.

    bool isMoving = false;
    bool movedBeforeAction = false;
    bool movedAfterAction = false;

    // Skills.

    std::unique_ptr<SkillTreeNode> SkillRoot;
    /// Null once the keys have left the tree.
    const SkillTreeNode* CurrentSkillNode = nullptr;
    bool CanUseCombo = true;
    /// The keys of this round: those the player pressed, or those of the opponent's skill.
    std::vector<KeyType> keyList;

    // Buffs. The flags are recomputed at the start of the side's round, so they can outlast their buff.

    BuffList Buffs;
    /// The buff being applied. A listed buff is shared with Buffs.
    std::shared_ptr<BuffInfo> CurrentBuffInfo;
    /// The effect or hit animation on this side's fighter whose end moves an item use on. Earlier ones may still be
    /// playing, and their ends must not count.
    std::string awaitedAnimation;
    std::vector<int> BuffIdxToClear;
    /// The effects that TT_WAITFOR_BUFFICONEFFECT still waits for.
    std::vector<std::string> WaitBuffAnimNamesList;
    bool HasDespair = false, HasBurn = false, HasFreeze = false, HasForget = false, HasChaos = false;
    bool HasInjuryBounce = false;
    /// Set once a round of this side has started under chaos.
    bool Chaos = false;
    bool IsAntiBurn = false, IsAntiFreeze = false, IsAntiForget = false, IsAntiDespair = false;
    bool IsAntiInjuryBounce = false, IsAntiGrudge = false;

    // The player's side only. Moments are in real seconds, and 0 means not yet.

    std::vector<float> keyPressTimeList;
    /// A press has not been handled yet.
    bool keyPressed = false;
    bool keyNeverPressed = false;
    bool firstKeyInBattlePressed = false;
    /// Strikes made in this round.
    int attackCount = 0;
    /// The index of the next plain punch and kick animation.
    int punchCnt = 0, kickCnt = 0;
    /// The key that answered the opponent's strike, and when it was pressed.
    KeyType playerShieldType = KeyType::KT_PUNCH;
    float keyPressedTick = 0;

    // The opponent's side only.

    int MonsterLevel = 0;
    float MonsterMaxHP = 0;
    float MonsterHP = 0;
    /// The action rolled for its next round.
    TurnType monsterRandomTurnType = TurnType::TT_BEFORE_DIALOG;
    /// Its animation carries an item instead of a hit.
    bool MonsterUseProp = false;
    ShieldStageType shieldStage = ShieldStageType::SST_BEGIN;
    /// Its strike has landed or was beaten back.
    bool actionFinished = false;
    /// The key that it flashes: that of a plain strike, or the first of a skill.
    KeyType monsterAttackType = KeyType::KT_PUNCH;
    int monsterSkillKeyIdx = 0;
    /// The animation of the skill's previous key has completed.
    bool monsterKeysCanPress = false;
    /// When the action started, when it flashed, and when its first hit landed.
    float timeSinceTurnStart = 0, monsterShineTick = 0, monsterFirstAttackTick = 0;

    /// The last listed buff of that name, or null.
    const BuffInfo* FindBuff(BuffInfoName name) const;
    /// Whether the opponent is making a plain strike or a skill.
    bool IsStriking() const { return turnType >= TurnType::TT_MONSTER_NORMALATTACK; }
};

} // namespace game
