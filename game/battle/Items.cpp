#include "game/battle/BattleControl.h"

#include "engine/base/Random.h"
#include "game/battle/Buffs.h"

#include <algorithm>

// The use of a medicine or mushroom by either side. Each step starts an animation, and its end starts the next:
//   1. the user throws (TT_PROP_THROWED), and the item's extra effect, if any, plays on the target;
//   2. the buff is listed and applied, and its first effect plays (TT_PROP_ANIMATED);
//   3. a behaviour buff plays a second effect (TT_PROP_DEALED);
//   4. the player's round goes on, or the opponent's ends (TT_PROP_USED).

namespace game {

using enum TurnType;
using enum SkillOrPropEffectType;

namespace {

struct BehaviourEffects {
    BuffInfoName name;
    SkillOrPropEffectType first, second;
};

constexpr BehaviourEffects kBehaviourEffects[] = {
    {BuffInfoName::Forget, DEBUFF_OBLIVION, BUFF_OBLIVION}, {BuffInfoName::Burn, DEBUFF_FIRE, BUFF_FIRE},
    {BuffInfoName::Freeze, DEBUFF_ICE, BUFF_ICE},           {BuffInfoName::Despair, DEBUFF_DESPAIR, BUFF_DESPAIR},
    {BuffInfoName::InjuryBounce, REFLECT, BUFF_REFLECT},    {BuffInfoName::Chaos, DEBUFF_CONFUSION, BUFF_CONFUSION},
    {BuffInfoName::Grudge, DEBUFF_GRUDGE, BUFF_GRUDGE},
};

/// Returns null for a buff that changes no behaviour.
const BehaviourEffects* FindBehaviourEffects(const BuffInfo& buff) {
    const BehaviourEffects* found = std::ranges::find(kBehaviourEffects, buff.Name, &BehaviourEffects::name);
    return buff.Type == BuffInfoType::BehaviourChangeBuff && found != std::end(kBehaviourEffects) ? found : nullptr;
}

bool ChangesHP(const BuffInfo& buff) {
    return buff.Type == BuffInfoType::ValueChangeBuff &&
           (buff.Name == BuffInfoName::HPIncrease || buff.Name == BuffInfoName::HPDecrease);
}

bool CountsInOwnRounds(const BuffInfo& buff) {
    return buff.CountOnTurn == CountOnTurnType::SELF || buff.CountOnTurn == CountOnTurnType::BOTH;
}

/// An item's damage is shown in the style of its holder's last strike.
HurtNumber ItemDamageNumber(const BattleEnvironment& holder, float change, bool atAnchor) {
    return {Truncate(change), HurtType::HT_NORMAL, holder.SkillElement, holder.hv, holder.hh, atAnchor};
}

} // namespace

// The throw

bool BattleControl::CanUseItem(int itemID) const {
    if (!isFighting) return false;
    const BattleEnvironment& player = PlayerEnv();
    return player.turnType == TurnType::TT_PLAYER_ATTACK && player.keyNeverPressed &&
           (!player.HasFreeze || IsThawItem(itemID));
}

bool BattleControl::UseItem(const BuffInfo& buff) {
    if (!CanUseItem(buff.ID)) return false;
    DealWithBuff(kPlayer, buff);
    isPlayerUsedItem = true;
    if (std::exchange(PlayerEnv().HasFreeze, false)) {
        ShowKeys(true);
        screen_.HideSkipBtn();
    }
    return true;
}

void BattleControl::TT_MONSTER_PROP() {
    DealWithBuff(kOpponent, RadomBuffInfo);
}

/// Starts the throw of an item, and makes its buff the target's CurrentBuffInfo.
void BattleControl::DealWithBuff(BattleRoleType user, BuffInfo buff) {
    screen_.ShowPropBarPanel(false);
    itemTarget_ = buff.Self ? user : OtherSide(user);
    std::string animation = buff.Self ? "throw02" : "throw01";
    // Monsters have no throw; their punch carries the item.
    if (Fighter(user).characterType == CharacterType::Monster) animation = "attack_p01";
    buff.Self = true;
    Env(itemTarget_).CurrentBuffInfo = std::make_shared<BuffInfo>(buff);

    BattleEnvironment& own = Env(user);
    own.AttackerAnimation = animation;
    own.IsComboAttack = false;
    own.awaitedAnimation.clear();
    own.turnType = TT_PROP_THROWED;
    Fighter(user).PlayAnimationOnce(animation);
}

/// Runs at the "begin" event of the throw. From here on the target's state drives the item use.
void BattleControl::HandOverItem(BattleRoleType user) {
    BattleEnvironment& target = Env(itemTarget_);
    Env(user).turnType = TT_WAITFOR_TIME;
    target.turnType = TT_PROP_THROWED;
    const SkillOrPropEffectType extra = target.CurrentBuffInfo->EffectType;
    extra == NONE ? DealWithBuffAfterEffect(itemTarget_) : AwaitEffect(itemTarget_, extra);
}

void BattleControl::AwaitEffect(BattleRoleType side, SkillOrPropEffectType effect) {
    Env(side).awaitedAnimation = EffectAnimation(effect);
    Fighter(side).PlaySkillOrPropEffectOnce(effect);
}

// Applying the buff

/// Lists the buff and applies it. A resisted buff is not listed, but still has its immediate effects.
void BattleControl::DealWithBuffAfterEffect(BattleRoleType side) {
    Env(side).turnType = TT_PROP_ANIMATED;
    Env(side).awaitedAnimation.clear();
    ListBuff(side);
    DealWithOneBuff(side);
}

/// Applies the buff. One with nothing to show ends the item use at once.
void BattleControl::DealWithOneBuff(BattleRoleType side) {
    const BuffInfo& buff = *Env(side).CurrentBuffInfo;
    if (ChangesHP(buff) && (!buff.ShowIcon || CountsInOwnRounds(buff))) return ChangeHPByItem(side, buff);
    if (FindAttribute(buff)) return ChangeAttributeByItem(side, buff);
    if (const BehaviourEffects* effects = FindBehaviourEffects(buff)) return AwaitEffect(side, effects->first);
    if (buff.Type == BuffInfoType::Escape) return AwaitEffect(side, SMOG);
    if (buff.Type == BuffInfoType::Clear) return AwaitEffect(side, DISPEL);
    Env(side).turnType = TurnType::TT_PROP_USED;
}

/// Changes the HP at once. The HP bar is refreshed when the animation is over.
void BattleControl::ChangeHPByItem(BattleRoleType side, const BuffInfo& buff) {
    BattleEnvironment& own = Env(side);
    const float change = BuffChange(buff, MaxHP(side));
    const bool isIncrease = buff.Name == BuffInfoName::HPIncrease;
    SetHP(side, HP(side) + change);
    if (change < 0) {
        own.awaitedAnimation = HitAnimation(side, KeyType::KT_PUNCH);
        Fighter(side).PlayAnimationOnce(own.awaitedAnimation);
        if (side == kPlayer && !isIncrease) stage_.PlaySFX(side, BattleSound::Bomb);
        return PopHurtText(side, ItemDamageNumber(own, change, false));
    }
    AwaitEffect(side, ADDBLOOD);
    if (side == kPlayer && isIncrease) stage_.PlaySFX(side, BattleSound::AddHp);
    PopHurtText(side, {.amount = Truncate(change), .element = Element::E_CURE});
    if (isIncrease) return;
    ShowHP(side);
    own.turnType = TurnType::TT_PROP_USED;
}

void BattleControl::OnItemHitComplete(BattleRoleType side) {
    if (HP(side) <= 0) return Kill(side);
    ShowHP(side);
    if (side == kPlayer) PlayerEnv().turnType = TT_WAITFOR_TIME;
    Env(OtherSide(side)).turnType = TurnType::TT_PROP_USED;
}

void BattleControl::ChangeAttributeByItem(BattleRoleType side, const BuffInfo& buff) {
    BattleEnvironment& own = Env(side);
    const float change = ModifyOneBuffAffectProperty(own, buff);
    if (FindAttribute(buff)->current == &BattleEnvironment::CurrentBattleSpeed) {
        timeBar.SetSpeed(side, own.CurrentBattleSpeed);
        return DealWithAttributeChange(side, BUFF_SPEED, change, EquipAttribute::BattleSpeed);
    }
    UpdateBattleData();
    // The other six attributes share one icon and one colour.
    DealWithAttributeChange(side, BUFF_RAGE, change, EquipAttribute::CriticalTime);
}

/// Shows the change of an attribute, then ends the item use.
void BattleControl::DealWithAttributeChange(BattleRoleType side, SkillOrPropEffectType effect, float delta,
                                            EquipAttribute attribute) {
    const auto finish = [this, side] { Env(side).turnType = TurnType::TT_PROP_USED; };
    if (side == kOpponent && Env(side).CurrentBuffInfo->CountOnTurn == CountOnTurnType::PlayerAttack) return finish();
    const bool rises = delta >= 0;
    CharacterBattleControl& fighter = Fighter(side);
    fighter.PlaySkillOrPropEffectOnce(effect);
    fighter.PlaySkillOrPropEffectOnce(rises ? BUFF_UP : BUFF_DOWN);
    fighter.View().StartPropEffect(rises, attribute, InThisBattle(finish));
}

// After the first effect

/// Goes on with a behaviour buff, an escape or a cleansing, and ends a heal.
void BattleControl::DealWithValueChangeOrBehaviourChangeBuffs(BattleRoleType side) {
    const BuffInfo& buff = *Env(side).CurrentBuffInfo;
    if (buff.Type == BuffInfoType::BehaviourChangeBuff) return PlaySecondBehaviourEffect(side, buff);
    if (buff.Type == BuffInfoType::Escape) return TryToEscape(side);
    if (buff.Type == BuffInfoType::Clear) return Cleanse(side, buff.Name);
    ShowHP(side);
    Env(side).turnType = TurnType::TT_PROP_USED;
}

void BattleControl::PlaySecondBehaviourEffect(BattleRoleType side, const BuffInfo& buff) {
    constexpr float kGrudgeDieP = 0.5f;
    BattleEnvironment& own = Env(side);
    if (buff.Name == BuffInfoName::Grudge && (Fighter(side).isBoss || Random::Float() > kGrudgeDieP)) {
        own.turnType = TurnType::TT_PROP_USED;
        return;
    }
    own.turnType = TT_PROP_DEALED;
    AwaitEffect(side, FindBehaviourEffects(buff)->second);
    if (buff.Name != BuffInfoName::InjuryBounce) Fighter(side).PlayAnimationOnce(HitAnimation(side, KeyType::KT_PUNCH));
    // This only announces the burn, which is dealt at the start of each round.
    if (buff.Name == BuffInfoName::Burn && own.monsterType == CharacterType::Hater && CountsInOwnRounds(buff))
        PopHurtText(side, ItemDamageNumber(own, BuffChange(buff, MaxHP(side)), true));
}

/// Ends the item use after the second effect. A grudge that gets this far has won its roll, and kills.
void BattleControl::DealWithValueChangeOrBehaviourChangeBuffsAfterAnimated(BattleRoleType side) {
    if (Env(side).CurrentBuffInfo->Name == BuffInfoName::Grudge) return Kill(side);
    Env(side).turnType = TurnType::TT_PROP_USED;
}

/// Only the player can escape.
void BattleControl::TryToEscape(BattleRoleType side) {
    PlayerEnv().turnType = TurnType::TT_PROP_USED;
    if (side != kPlayer) return;
    const bool escapes = Random::Float() > 0.5f;
    stage_.ShowTipPanel(escapes ? "逃跑成功" : "逃跑失败");
    if (escapes) BackToExplore();
}

void BattleControl::Cleanse(BattleRoleType side, BuffInfoName name) {
    // Thrown at the opponent by the player, a cleansing strips its good buffs instead.
    const bool takesHarmful = side == kPlayer || CurrentRoundRoleType == kOpponent;
    const BuffList& buffs = Env(side).Buffs;
    std::vector<int> selected;
    for (int i = 0; i < std::ssize(buffs); ++i) {
        const BuffInfo& buff = *buffs[i];
        const bool isSelected = IsBuffHarmful(buff) == takesHarmful && (name == BuffInfoName::All || name == buff.Name);
        if (isSelected) selected.push_back(i);
        if (isSelected || side == kOpponent) TurnMonsterUseItemToCoolTime(buff.ID);
    }
    if (side == kOpponent && selected.empty()) {
        Env(isPlayerUsedItem ? kOpponent : kPlayer).turnType = TurnType::TT_PROP_USED;
        return;
    }
    screen_.ClearBuffIcons(side, selected, InThisBattle([this, side, selected] {
                               RemoveBuffs(side, selected);
                               InitRoleAbnormalCondition(PlayerEnv());
                               InitRoleAbnormalCondition(MonsterEnv());
                               Env(side).turnType = TurnType::TT_PROP_USED;
                           }));
}

/// After an item the player's round goes on, and the opponent's round ends.
void BattleControl::TT_PROP_USED(BattleRoleType side) {
    UpdateBuffIcons();
    if (!isPlayerUsedItem) return EndRound(side);
    MonsterEnv().turnType = TT_WAITFOR_TIME;
    StartPlayerAttack();
}

} // namespace game
