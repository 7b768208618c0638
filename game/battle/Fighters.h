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

/// The name of an effect's animation. Empty for NONE.
std::string_view EffectAnimation(SkillOrPropEffectType type);

class CharacterBattleControl : public StrikeTiming {
public:
    using AnimationCallback = std::function<void(const std::string& animation)>;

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

    AnimationCallback OnAnimStartPlay;
    AnimationCallback OnAnimCompletePlay;
    std::function<void(const std::string& animation, std::string_view event, int number)> OnAnimEvent;
    /// An effect of the moving, static or icon slots completed.
    AnimationCallback OnSkillOrPropEffectCompletePlay;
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
    void EffectComplete(EffectSlot slot, std::string animation);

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

    FighterView* view_ = nullptr;
};

/// The current role. Its look is that of the saved game.
class PlayerBattleControl final : public CharacterBattleControl {
public:
    explicit PlayerBattleControl(const WeaponData* weapon);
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
