#include "game/battle/Fighters.h"

#include "engine/base/Log.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/designdata/rows/MonsterRows.h"
#include "game/designdata/rows/PlayerRows.h"

#include <algorithm>

namespace game {
namespace {

using enum SkillOrPropEffectType;

/// A view that does nothing, for a fighter whose figure has been destroyed.
class NoView final : public FighterView {
    void SetAnimation(const std::string&, bool, bool) override {}
    void StopAnimation() override {}
    std::string_view CurrentAnimation() const override { return {}; }
    void SetTimeScale(float) override {}
    void PlayEffect(EffectSlot, const std::string&) override {}
    void WalkTo(float, float, BattleCallback) override {}
    void PlayOnUnderAttackAnim(BattleCallback) override {}
    void StartPropEffect(bool, EquipAttribute, BattleCallback) override {}
};

// A range test, so the three skill reactions (aggravate, bounce, uptake; values 5 to 7 in the name
// table below) must stay adjacent in the enumeration.
bool IsPropertyEffect(SkillOrPropEffectType type) {
    return type >= SKILL_addravate && type <= SKILL_uptake;
}

// The tests are upper bounds on the enumeration's order, so their sequence matters: 1 to 4 move, 8
// to 19 are static, 20 and 21 are arrows, and the rest are icons. Values 5 to 7 would count as
// static, but the caller filters them out first. The icon type matters only above BUFF_DOWN.
EffectSlot SlotOf(SkillOrPropEffectType type, BuffIconType iconType) {
    if (type <= SKILL_WIND) return EffectSlot::Moving;
    if (type <= SMOG) return EffectSlot::Static;
    if (type <= BUFF_DOWN) return EffectSlot::Arrow;
    if (iconType == BuffIconType::ICON_SIDE) return EffectSlot::IconSide;
    return iconType == BuffIconType::ICON_CHEST ? EffectSlot::IconChest : EffectSlot::Icon;
}

// Prefixed uses the family as an index into three prefixes, so a type outside A to C has to become
// empty here.
std::optional<AvatarWeaponType> FamilyOf(const WeaponData* weapon) {
    if (!weapon || weapon->WeaponType < AvatarWeaponType::A || weapon->WeaponType > AvatarWeaponType::C) return {};
    return weapon->WeaponType;
}

// Resets each pointer whose item ID isn't in the equipment table; null pointers stay null. Only
// the pointers passed in change, not the items they share.
template <class... Items> void DropUnknownItems(std::shared_ptr<Items>&... items) {
    ((items = items && Equipment_Equipment::Exists(items->ID) ? items : nullptr), ...);
}

void Sanitize(BattleBehaviour& behaviour) {
    // The entries that remain keep their probabilities; nothing is rescaled here.
    std::erase_if(behaviour.Prop.List,
                  [](const IDProbabilityPair& item) { return !Medicine_Medicine::Exists(item.ID); });
    std::erase_if(behaviour.Skill.List, [](const IDProbabilityPair& skill) { return !Skill_Skill::Exists(skill.ID); });
    // A hater that only ever heals itself or freezes the player would make a fight without end.
    constexpr float kMostItemRounds = 0.9f;
    // Only the upper end is limited: 1.0 becomes 0.9, while 0.4 stays as it is.
    behaviour.Prop.P = std::min(behaviour.Prop.P, kMostItemRounds);
}

} // namespace

std::string_view EffectAnimation(SkillOrPropEffectType type) {
    // In the order of the enumeration.
    static constexpr std::string_view kNames[] = {"",
                                                  "skill_electric",
                                                  "skill_fire",
                                                  "skill_ice",
                                                  "skill_wind",
                                                  "aggravate",
                                                  "bounce",
                                                  "uptake",
                                                  "addblood",
                                                  "boom",
                                                  "debuff_confusion",
                                                  "debuff_despair",
                                                  "debuff_fire",
                                                  "debuff_grudge",
                                                  "debuff_ice",
                                                  "debuff_oblivion",
                                                  "debuff_slow",
                                                  "dispel",
                                                  "reflect",
                                                  "smog",
                                                  "buff_up",
                                                  "buff_down",
                                                  "buff_attack",
                                                  "buff_confusion",
                                                  "buff_deadly",
                                                  "buff_defend",
                                                  "buff_despair",
                                                  "buff_ductility",
                                                  "buff_fire",
                                                  "buff_grudge",
                                                  "buff_ice",
                                                  "buff_oblivion",
                                                  "buff_penetration",
                                                  "buff_rage",
                                                  "buff_reflect",
                                                  "buff_speed"};
    // This catches a missing or surplus name, but not two names in the wrong order.
    static_assert(std::size(kNames) == std::size_t(BUFF_SPEED) + 1);
    // A negative value would convert to a huge size_t, so this one comparison covers both ends of
    // the table.
    return std::size_t(type) < std::size(kNames) ? kNames[std::size_t(type)] : "";
}

void CharacterBattleControl::Init(FighterView& view) {
    view_ = &view;
    const bool isMonster = characterType == CharacterType::Monster;
    curSequence = isMonster ? "fighting" : "stage";
    // Monsters loop their stance from the start. People play "stage" once, and its completion
    // brings them to the stance through AnimationState_Complete.
    UpdateAnimation(isMonster);
}

// The callbacks stay assigned; the null view is what silences them. This can happen inside one of
// those callbacks, so code that runs after a callback must reach the figure through View().
void CharacterBattleControl::Release() {
    view_ = nullptr;
}

FighterView& CharacterBattleControl::View() const {
    // One instance can serve all fighters because it has no state.
    static NoView noView;
    return view_ ? *view_ : noView;
}

// Notifications. They take their names by value, since a handler may replace the animation that owns the name.

void CharacterBattleControl::AnimationState_Start(std::string animation) {
    if (view_ && OnAnimStartPlay) OnAnimStartPlay(animation);
}

void CharacterBattleControl::AnimationState_Event(std::string animation, std::string_view event, int number) {
    if (view_ && OnAnimEvent) OnAnimEvent(animation, event, number);
}

void CharacterBattleControl::AnimationState_Complete(std::string animation) {
    if (view_ && OnAnimCompletePlay) OnAnimCompletePlay(animation);
    // This looks at what the handler has left in curSequence, so a "defend_p_end" started there gives way at once.
    if (SequenceContains("defend") && IsHasPBPSpeciality) Log::Info("True");
    // A handler that has just started a death animation is respected here, because its "die_" name
    // holds the pose.
    if (HoldsItsPose()) return;
    if (SequenceContains("defend")) Log::Info("defend end--->fighting");
    ReturnToFighting();
}

// A stance already loops and a death stays down, so neither is replaced. "A_defend_p" is held
// until something else is played, whereas "A_defend_p_end" gives way to the stance unless
// IsHasPBPSpeciality is set.
bool CharacterBattleControl::HoldsItsPose() const {
    if (SequenceContains("defend")) return IsHasPBPSpeciality || !SequenceContains("_end");
    return SequenceContains("fighting") || curSequence.starts_with("die_");
}

void CharacterBattleControl::AnimationState_End(std::string animation) {
    if (view_ && OnAnimEndPlay) OnAnimEndPlay(animation);
}

const CharacterBattleControl::EffectCallbacks& CharacterBattleControl::CallbacksOf(EffectSlot slot) const {
    using enum EffectSlot;
    // Static because a reference to it is returned; its empty members make the callers' tests
    // fail.
    static const EffectCallbacks none;
    if (!view_) return none;
    if (slot == Moving) return OnSkillOrPropEffectMoving;
    if (slot == Static) return OnSkillOrPropEffectStatic;
    if (slot == Arrow) return OnSkillOrPropEffectArrow;
    return slot == Icon || slot == IconSide || slot == IconChest ? OnSkillOrPropEffectIcon : none;
}

void CharacterBattleControl::EffectStart(EffectSlot slot, std::string animation) {
    if (const auto& callback = CallbacksOf(slot).StartPlay) callback(animation);
}

void CharacterBattleControl::EffectEvent(EffectSlot slot, std::string animation, std::string_view event, int number) {
    if (const auto& callback = CallbacksOf(slot).Event) callback(animation, event, number);
}

void CharacterBattleControl::EffectComplete(EffectSlot slot, std::string animation) {
    // The eye slot has no set in CallbacksOf, so its completion is reported only through this
    // callback.
    if (view_ && slot == EffectSlot::Eye && OnAfterMonsterShining) OnAfterMonsterShining();
    if (const auto& callback = CallbacksOf(slot).CompletePlay) callback(animation);
}

void CharacterBattleControl::EffectEnd(EffectSlot slot, std::string animation) {
    if (const auto& callback = CallbacksOf(slot).EndPlay) callback(animation);
}

// Animations

std::string CharacterBattleControl::Prefixed(std::string_view animation) const {
    static const std::string kPrefixes[] = {"A_", "B_", "C_"};
    if (characterType == CharacterType::Monster) return std::string(animation);
    // Without a weapon family the A set is used, so "fighting" becomes "A_fighting"; with family B
    // it becomes "B_fighting".
    return kPrefixes[int(weaponType.value_or(AvatarWeaponType::A))] + std::string(animation);
}

void CharacterBattleControl::UpdateAnimation(bool loop) {
    const std::string_view current = View().CurrentAnimation();
    // An animation already on the track isn't restarted, even if the loop flag differs. This lets
    // ReturnToFighting be called repeatedly without making the stance jump.
    if (current == curSequence) return;
    // Read before the stop, so that the view learns whether something was playing when the change
    // was requested.
    const bool trackIsEmpty = current.empty();
    if (!trackIsEmpty) View().StopAnimation();
    // The name is passed as a copy because the view reports the start at once, and a handler may
    // then assign a new curSequence.
    View().SetAnimation(std::string(curSequence), loop, trackIsEmpty);
}

void CharacterBattleControl::PlayAnimationOnce(std::string sequence) {
    // Only a monster's stance is named exactly "fighting". A person's stance has a prefix, such as
    // "A_fighting", and is stopped here like any other animation.
    if (curSequence != "fighting") View().StopAnimation();
    curSequence = std::move(sequence);
    UpdateAnimation(false);
}

void CharacterBattleControl::PlayAnimationLoop(std::string sequence) {
    View().StopAnimation();
    curSequence = std::move(sequence);
    UpdateAnimation(true);
}

void CharacterBattleControl::ReturnToFighting() {
    curSequence = Prefixed("fighting");
    UpdateAnimation(true);
}

void CharacterBattleControl::PlaySkillOrPropEffectOnce(SkillOrPropEffectType type, BuffIconType iconType) {
    const std::string animation(EffectAnimation(type));
    // NONE has an empty name and plays nothing. The skill reactions are left to PlayNoEventEffect,
    // so each type is played by at most one of the two methods.
    if (!animation.empty() && !IsPropertyEffect(type)) PlayEffectOnce(SlotOf(type, iconType), animation);
}

void CharacterBattleControl::PlayNoEventEffect(SkillOrPropEffectType type) {
    if (IsPropertyEffect(type)) PlayEffectOnce(EffectSlot::Property, std::string(EffectAnimation(type)));
}

// The three kinds of fighters

PlayerBattleControl::PlayerBattleControl(const WeaponData* weapon) {
    characterType = CharacterType::Player;
    weaponType = FamilyOf(weapon);
}

MonsterBattleControl::MonsterBattleControl(const MonsterStats& monster)
    : ID(monster.ID), monsterType(monster.monsterType), elementCounter(monster.elementCounter) {
    characterType = CharacterType::Monster;
    const Monster_Monster* row = Monster_Monster::GetData(ID);
    if (!row) {
        // The early return leaves timing, behaviour and isBoss at their defaults, and the fighter
        // can still be used.
        Log::Error("Monster_Monster has no row {0}; the monster only makes plain strikes", ID);
        return;
    }
    isBoss = row->IsBoss != 0;
    // Assigns just the StrikeTiming part of the fighter. The values are matched by position, so
    // their order must follow the fields of that struct.
    static_cast<StrikeTiming&>(*this) = {row->ShiningTick, row->MoveTick, row->MonsterAttackTick,
                                         row->DeltaTimeBeatback1, row->DeltaTimeBeatback2};
    try {
        FromJson(row->BattleBehaviour, battleBehaviour);
    } catch (const JsonError& error) {
        // Malformed behaviour text doesn't stop the construction; the boss flag and timing are
        // already set by then.
        Log::Error("Monster_Monster {0}, BattleBehaviour: {1}", ID, std::string_view(error.what()));
    }
}

HaterBattleControl::HaterBattleControl(const HaterOpponent& hater) : haterType(hater.haterType) {
    characterType = CharacterType::Hater;
    BattlePower = hater.BattlePower;
    // A copy, so the removals below leave the opponent's own task untouched. Without a task the
    // default one is used.
    if (hater.haterTaskInfo) haterTaskInfo = *hater.haterTaskInfo;
    HaterEquipmentData& worn = haterTaskInfo.RoleInfo.EquipmentData;
    DropUnknownItems(worn.hat, worn.ring, worn.shoes, worn.weapon, worn.clothes, worn.legGuard, worn.necklace,
                     worn.handGuard);
    // Must follow the removal of unknown items: a dropped weapon gives no family, and the hater
    // then moves with the "A_" animations.
    weaponType = FamilyOf(worn.weapon.get());
    Sanitize(haterTaskInfo.RoleInfo.BattleBehaviour);
    // Copied after Sanitize, so that the weights used in the fight have the same removals and the
    // same 0.9 limit as those in the task.
    battleBehaviour = haterTaskInfo.RoleInfo.BattleBehaviour;
}

} // namespace game
