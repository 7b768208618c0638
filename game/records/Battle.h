#pragma once

#include "game/records/Engine.h"
#include "game/records/Talents.h"

// What battles are made of: elements, buffs, weighted choices, and how an opponent behaves.

namespace game {

enum class Element : int { E_NONE, E_ICE, E_FIRE, E_WIND, E_ELECTRIC, E_CURE };

/// The two sides of a battle.
enum class BattleRoleType : int { Player, Monster };

/// How a hit was taken, or that it was no normal attack.
enum class HurtType : int { HT_NORMAL, HT_RIGHTSHIELD, HT_WRONGSHIELD, HT_BEATBACK, HT_SKILL };

/// The style of a floating number.
enum class HurtText_ValueType : int { HV_NORMAL, HV_CRITICAL };
enum class HurtText_HurtType : int { HH_NORMAL, HH_WEAK, HH_BOUNCE, HH_ABSORB };

enum class CharacterType { None, Player, Monster, Hater };

/// One entry of a random choice. `P` is a probability from 0 to 1; those of a list need not add up to 1.
struct IDProbabilityPair {
    int ID = 0;
    float P = 0;

    FIELDS(IDProbabilityPair, ID, P)
};

// How an opponent behaves.

struct PropBehaviour {
    float P = 0;
    std::vector<IDProbabilityPair> List;

    FIELDS(PropBehaviour, P, List)
};

/// Whether a normal attack is struck with the punch or with the kick key.
struct PKProbabilityPair {
    float P = 0;
    float K = 0;

    FIELDS(PKProbabilityPair, P, K)
};

struct NormalAttackBehaviour {
    float P = 0;
    PKProbabilityPair PKP;

    FIELDS(NormalAttackBehaviour, P, PKP)
};

struct SkillBehaviour {
    float P = 0;
    std::vector<IDProbabilityPair> List;

    FIELDS(SkillBehaviour, P, List)
};

struct SpecificSkillBehaviour {
    /// The share of its HP at or below which the opponent considers its special skill.
    float Condition = 0;
    float P = 0;
    std::vector<IDProbabilityPair> List;

    FIELDS(SpecificSkillBehaviour, Condition, P, List)
};

struct BattleBehaviour {
    PropBehaviour Prop;
    NormalAttackBehaviour NormalAttack;
    SkillBehaviour Skill;
    SpecificSkillBehaviour SpecificSkill;

    FIELDS(BattleBehaviour, Prop, NormalAttack, Skill, SpecificSkill)
};

// How a monster reacts to the elements.

enum class ElementCounterType : int { None, Absorb, Bounce, Weak };
ENUM_NAMES(ElementCounterType, None, Absorb, Bounce, Weak)

struct ElementCounter {
    ElementCounterType Ice = ElementCounterType::None;
    ElementCounterType Fire = ElementCounterType::None;
    ElementCounterType Wind = ElementCounterType::None;
    ElementCounterType Electric = ElementCounterType::None;

    FIELDS(ElementCounter, Ice, Fire, Wind, Electric)
};

/// The same as the design tables write it: "Absorb", "Bounce", "Weak".
struct ElementCounterInfo {
    std::string Ice;
    std::string Fire;
    std::string Wind;
    std::string Electric;

    ElementCounter ToElementCounter() const;
    static ElementCounterType Convert(std::string_view word);

    FIELDS(ElementCounterInfo, Ice, Fire, Wind, Electric)
};

struct PWithElementCounterInfo {
    float P = 0;
    ElementCounterInfo Data;

    FIELDS(PWithElementCounterInfo, P, Data)
};

// The tree of key sequences: punch leads left, kick leads right.

struct SkillTreeNodeData {
    int skillID = 0;
    std::string animationName;
    Element element = Element::E_NONE;
    int attackCnt = 0;
};

struct SkillTreeNode {
    std::unique_ptr<SkillTreeNodeData> data;
    std::unique_ptr<SkillTreeNode> lChild;
    std::unique_ptr<SkillTreeNode> rChild;
};

// Buffs: effects on one side of a battle, instant or for some rounds.

enum class BuffInfoType : int { ValueChangeBuff, BehaviourChangeBuff, ElementChangeBuff, Escape, Clear };
ENUM_NAMES(BuffInfoType, ValueChangeBuff, BehaviourChangeBuff, ElementChangeBuff, Escape, Clear)

/// Whose round ends count a buff down.
enum class CountOnTurnType : int { SELF, ENEMY, PlayerAttack, BOTH };

enum class BuffInfoName : int {
    TimeBarSpeedIncrease,
    HPIncrease,
    AttackIncrease,
    ArmorIncrease,
    CriticalIncrease,
    AntiCriticalIncrease,
    CriticalTimeIncrease,
    ArmorPenetrationIncrease,
    Forget,
    Burn,
    Freeze,
    Despair,
    InjuryBounce,
    Chaos,
    Grudge,
    Wind,
    Fire,
    Electric,
    Ice,
    TimeBarSpeedDecrease,
    HPDecrease,
    AttackDecrease,
    ArmorDecrease,
    CriticalDecrease,
    AntiCriticalDecrease,
    CriticalTimeDecrease,
    ArmorPenetrationDecrease,
    Escape,
    All,
};
ENUM_NAMES(BuffInfoName, TimeBarSpeedIncrease, HPIncrease, AttackIncrease, ArmorIncrease, CriticalIncrease,
           AntiCriticalIncrease, CriticalTimeIncrease, ArmorPenetrationIncrease, Forget, Burn, Freeze, Despair,
           InjuryBounce, Chaos, Grudge, Wind, Fire, Electric, Ice, TimeBarSpeedDecrease, HPDecrease, AttackDecrease,
           ArmorDecrease, CriticalDecrease, AntiCriticalDecrease, CriticalTimeDecrease, ArmorPenetrationDecrease,
           Escape, All)

/// The effect animations that a fighter can show.
enum class SkillOrPropEffectType : int {
    NONE,
    SKILL_ELECTRIC,
    SKILL_FIRE,
    SKILL_ICE,
    SKILL_WIND,
    SKILL_addravate,
    SKILL_bounce,
    SKILL_uptake,
    ADDBLOOD,
    BOOM,
    DEBUFF_CONFUSION,
    DEBUFF_DESPAIR,
    DEBUFF_FIRE,
    DEBUFF_GRUDGE,
    DEBUFF_ICE,
    DEBUFF_OBLIVION,
    DEBUFF_SLOW,
    DISPEL,
    REFLECT,
    SMOG,
    BUFF_UP,
    BUFF_DOWN,
    BUFF_ATTACK,
    BUFF_CONFUSION,
    BUFF_DEADLY,
    BUFF_DEFEND,
    BUFF_DESPAIR,
    BUFF_DUCTILITY,
    BUFF_FIRE,
    BUFF_GRUDGE,
    BUFF_ICE,
    BUFF_OBLIVION,
    BUFF_PENETRATION,
    BUFF_RAGE,
    BUFF_REFLECT,
    BUFF_SPEED,
};

struct BuffInfo {
    /// The item that made the buff; 0 for one that an element made.
    int ID = 0;
    SkillOrPropEffectType EffectType = SkillOrPropEffectType::NONE;
    BuffInfoType Type = BuffInfoType::ValueChangeBuff;
    BuffInfoName Name = BuffInfoName::TimeBarSpeedIncrease;
    /// The talent that says how many of the item a role can carry.
    TalentType NumLimitType = TalentType::TT_ENERGY;
    /// Rounds left.
    int Duration = 0;
    /// Whether `Delta` is a share of a base value rather than an amount.
    bool Percentage = false;
    float Delta = 0;
    bool Self = false;
    bool ShowIcon = false;
    CountOnTurnType CountOnTurn = CountOnTurnType::SELF;
    bool specialBuff = false;

    FIELDS(BuffInfo, ID, EffectType, Type, Name, NumLimitType, Duration, Percentage, Delta, Self, ShowIcon, CountOnTurn,
           specialBuff)
};

/// A buff as the design tables write it, with names in place of enums. An unknown name converts to a default.
struct BuffInfoInfo {
    std::optional<std::string> EffectType;
    std::optional<std::string> Type;
    std::optional<std::string> Name;
    std::optional<std::string> NumLimitType;
    int Duration = 0;
    bool Percentage = false;
    float Delta = 0;
    bool Self = false;
    bool ShowIcon = false;
    std::optional<std::string> CountOnTurn;

    BuffInfo ToBuffInfo(int itemID) const;

    static SkillOrPropEffectType ConvertEffectType(std::string_view word);
    static BuffInfoType ConvertType(std::string_view word);
    static BuffInfoName ConvertName(std::string_view word);
    static TalentType ConvertNumLimitType(std::string_view word);

    FIELDS(BuffInfoInfo, EffectType, Type, Name, NumLimitType, Duration, Percentage, Delta, Self, ShowIcon, CountOnTurn)
};

// The battle records of the saved game.

/// The fight in progress at the last save.
struct BattleData {
    bool isInBattle = false;
    bool isMonster = true;
    /// The opponent's index among the saved monsters or haters.
    int monsterIdx = 0;

    FIELDS(BattleData, isInBattle, isMonster, monsterIdx)
};

/// One slot of the quick-use bar: a medicine or a mushroom.
struct PropBarData {
    int enumType = 0;
    int enumSubType = 0;
    int ID = 0;

    FIELDS(PropBarData, enumType, enumSubType, ID)
};

inline namespace Utils {
/// Convert between the time bar's speed in seconds and the value in the tables.
inline float BattleSpeedSToV(float seconds) {
    return seconds * 100;
}
inline float BattleSpeedVToS(float value) {
    return value / 100;
}
} // namespace Utils

/// How many slots the quick-use bar has.
inline constexpr int PROP_BAR_NUM = 4;

} // namespace game
