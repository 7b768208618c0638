#pragma once

#include "game/battle/BattleEnvironment.h"
#include "game/battle/Opponents.h"

// A fighter as the rules know it: which animations it plays and when it returns to its fighting stance. It drives a
// FighterView, and passes the view's notifications on to BattleControl, whose turn machine mostly advances on them.
//
//     fighter.PlayAnimationOnce("hit_p");        // the view calls AnimationState_Start at once
//     fighter.AnimationState_Complete("hit_p");  // later: OnAnimCompletePlay, then back to "A_fighting"

namespace game {

enum class BuffIconType : int { ICON_DEFAULT, ICON_SIDE, ICON_CHEST };

/// The animations that the bodies, and the eye and hit effects, are made with. Calls name them as text.
// clang-format off
enum class AnimSequence : int {
    stage, idle, run, fighting, hit_P, hit_K, die_dimian, die_fukong01, die_fukong02,
    attack_p01, attack_p02, attack_p03, attack_p04, attack_k01, attack_k02, attack_k03, attack_k04,
    A_defend_p, A_defend_k, A_beatback_p, A_beatback_k,
    A_attack_p01, A_attack_p02, A_attack_p03, A_attack_k01, A_attack_k02, A_attack_k03,
};
// clang-format on
enum class EffectSequence : int { Blue, Yellow, Act1, Act2, Act3, Act4 };

/// The name of an effect's animation. Empty for NONE.
std::string_view EffectAnimation(SkillOrPropEffectType type);

class CharacterBattleControl : public StrikeTiming {
public:
    using AnimationCallback = std::function<void(const std::string& animation)>;
    using EventCallback = std::function<void(const std::string& animation, std::string_view event, int number)>;

    /// The listeners of one kind of effect.
    struct EffectCallbacks {
        AnimationCallback StartPlay, EndPlay, CompletePlay;
        EventCallback Event;
    };

    CharacterType characterType = CharacterType::None;
    /// The body animation that was requested last.
    std::string curSequence = "stage";
    /// Empty for monsters and for people without a weapon.
    std::optional<AvatarWeaponType> weaponType;
    /// An opponent's weights for choosing its actions.
    BattleBehaviour battleBehaviour;
    float BattlePower = 0;
    bool isBoss = false;
    /// The prison breaker's defend animations hold their last pose.
    bool IsHasPBPSpeciality = false;

    // A notification whose callback is empty is dropped.

    AnimationCallback OnAnimStartPlay, OnAnimEndPlay, OnAnimCompletePlay;
    EventCallback OnAnimEvent;
    /// The three icon slots share one set.
    EffectCallbacks OnSkillOrPropEffectMoving, OnSkillOrPropEffectStatic, OnSkillOrPropEffectIcon,
        OnSkillOrPropEffectArrow;
    /// The eye flash completed.
    BattleCallback OnAfterMonsterShining;

    virtual ~CharacterBattleControl() = default;

    /// Binds the figure and starts the first animation: the entrance for people, the stance for monsters.
    void Init(FighterView& view);
    /// Unbinds the figure when the battle ends. Whatever is asked of the fighter afterwards is ignored.
    void Release();
    FighterView& View() const;

    // Notifications from the view.

    void AnimationState_Start(std::string animation);
    void AnimationState_Event(std::string animation, std::string_view event, int number);
    void AnimationState_Complete(std::string animation);
    void AnimationState_End(std::string animation);
    void EffectStart(EffectSlot slot, std::string animation);
    void EffectEvent(EffectSlot slot, std::string animation, std::string_view event, int number);
    void EffectComplete(EffectSlot slot, std::string animation);
    void EffectEnd(EffectSlot slot, std::string animation);

    // Animations.

    /// Adds the prefix of the weapon family: "A_", "B_" or "C_". Monsters have none.
    std::string Prefixed(std::string_view animation) const;
    bool SequenceContains(std::string_view word) const { return curSequence.find(word) != std::string::npos; }
    /// Plays curSequence, unless it is the current animation already.
    void UpdateAnimation(bool loop);
    void PlayAnimationOnce(std::string sequence);
    void PlayAnimationLoop(std::string sequence);
    void ReturnToFighting();

    void PlayEffectOnce(EffectSlot slot, const std::string& animation) { View().PlayEffect(slot, animation); }
    void PlaySkillOrPropEffectOnce(SkillOrPropEffectType type, BuffIconType iconType = BuffIconType::ICON_DEFAULT);
    /// Plays a monster's reaction to an element. Nothing waits for it.
    void PlayNoEventEffect(SkillOrPropEffectType type);

private:
    bool HoldsItsPose() const;
    /// Returns empty callbacks for the eye, hit and property slots, and after Release.
    const EffectCallbacks& CallbacksOf(EffectSlot slot) const;

    FighterView* view_ = nullptr;
};

/// The current role. Its look is that of the saved game.
class PlayerBattleControl : public CharacterBattleControl {
public:
    GlobalEnums::PlayerType playerType = GlobalEnums::PlayerType::Balancer;

    explicit PlayerBattleControl(const WeaponData* weapon);
};

/// The fighter of all six professions, which differ only in their numbers.
class NormalPlayerBattleControl final : public PlayerBattleControl {
public:
    using PlayerBattleControl::PlayerBattleControl;
};

class MonsterBattleControl final : public CharacterBattleControl {
public:
    /// The design ID.
    int ID = 0;
    GlobalEnums::MonsterType monsterType{};
    ElementCounter elementCounter;

    explicit MonsterBattleControl(const MonsterStats& monster);
};

class HaterBattleControl final : public CharacterBattleControl {
public:
    /// A copy of the task without the items, skills and behaviour entries that the tables don't know.
    HaterTaskInfo haterTaskInfo;
    HaterType haterType = HaterType::HT_NONREWARD;

    explicit HaterBattleControl(const HaterOpponent& hater);

    /// Its look, level, energy and talents.
    const HaterRoleData& Role() const { return haterTaskInfo.RoleInfo.RoleData; }
    const HaterEquipmentData& Equipment() const { return haterTaskInfo.RoleInfo.EquipmentData; }
};

} // namespace game
