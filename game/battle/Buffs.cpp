/*
 * Lists buffs on either side of a battle, turns them into attribute values and condition flags,
 * and counts them down until they are removed. A new buff arrives as the side's CurrentBuffInfo;
 * ListBuff then renews a listed buff, swaps it for an opposing one or appends it. At the start of
 * a round the condition flags are rebuilt from the list, then despair and burn are dealt once the
 * awaited effects have played. At the end of a round ClearBuffs counts both lists down, and
 * removal restores the attributes before the time bar restarts.
 */
#include "game/battle/Buffs.h"

#include "game/battle/BattleControl.h"

#include <algorithm>
#include <ranges>

namespace game {

using enum BuffInfoName;

namespace {

struct AttributeBuffs {
    BuffInfoName increase, decrease;
    BuffedAttribute attribute;
};

using Side = BattleEnvironment;
// FindAttribute hands out pointers into this table, which stay valid because it has static
// storage. A value buff whose name has no row here changes no attribute.
constexpr AttributeBuffs kAttributes[] = {
    {TimeBarSpeedIncrease, TimeBarSpeedDecrease, {&Side::OriginalBattleSpeed, &Side::CurrentBattleSpeed}},
    {AttackIncrease, AttackDecrease, {&Side::OriginalAttack, &Side::CurrentAttack}},
    {ArmorIncrease, ArmorDecrease, {&Side::OriginalArmor, &Side::CurrentArmor}},
    {CriticalIncrease, CriticalDecrease, {&Side::OriginalCritical, &Side::CurrentCritical}},
    {AntiCriticalIncrease, AntiCriticalDecrease, {&Side::OriginalAntiCritical, &Side::CurrentAntiCritical}},
    {CriticalTimeIncrease, CriticalTimeDecrease, {&Side::OriginalCriticalTimes, &Side::CurrentCriticalTimes}},
    {ArmorPenetrationIncrease,
     ArmorPenetrationDecrease,
     {&Side::OriginalArmorPenetration, &Side::CurrentArmorPenetration}},
};

/// Returns the first listed buff with the type and the name of `buff`, or null.
std::shared_ptr<BuffInfo> FindTheSameBuffInList(const BuffList& buffs, const BuffInfo& buff) {
    for (const auto& listed : buffs)
        if (listed->Type == buff.Type && listed->Name == buff.Name) return listed;
    return nullptr;
}

} // namespace

// Searches from the newest entry and compares names only, so with two buffs of one name the one
// listed last is returned.
const BuffInfo* BattleEnvironment::FindBuff(BuffInfoName name) const {
    for (const auto& buff : Buffs | std::views::reverse)
        if (buff->Name == name) return buff.get();
    return nullptr;
}

// With a base of 200, a percentage Delta of -0.1 gives -20, while a flat Delta of 10 gives 10
// whatever the base.
float BuffChange(const BuffInfo& buff, float base) {
    return buff.Percentage ? buff.Delta * base : buff.Delta;
}

// A value buff with a Delta of zero does not count as harmful, and neither do the instant types
// Escape and Clear.
bool IsBuffHarmful(const BuffInfo& buff) {
    if (buff.Type == BuffInfoType::ValueChangeBuff) return buff.Delta < 0;
    if (buff.Type == BuffInfoType::BehaviourChangeBuff) return buff.Name != InjuryBounce;
    return buff.Type == BuffInfoType::ElementChangeBuff;
}

// Attributes

const BuffedAttribute* FindAttribute(const BuffInfo& buff) {
    if (buff.Type != BuffInfoType::ValueChangeBuff) return nullptr;
    for (const AttributeBuffs& names : kAttributes)
        if (buff.Name == names.increase || buff.Name == names.decrease) return &names.attribute;
    return nullptr;
}

float ModifyOneBuffAffectProperty(BattleEnvironment& side, const BuffInfo& buff) {
    const BuffedAttribute* attribute = FindAttribute(buff);
    if (!attribute) return 0;
    const float change = BuffChange(buff, side.*attribute->original);
    // Starting from the original keeps buffs from compounding: with an original of 100, +20% gives
    // 120, and a later -10% gives 90, not 108.
    side.*attribute->current = side.*attribute->original + change;
    return change;
}

static void InitBuffAffectPropertyValue(BattleEnvironment& side, const BuffedAttribute& attribute) {
    side.*attribute.current = side.*attribute.original;
}

void RemoveBuff(BattleEnvironment& side, const BuffInfo& buff) {
    if (const BuffedAttribute* attribute = FindAttribute(buff)) InitBuffAffectPropertyValue(side, *attribute);
}

void RestoreAttributes(BattleEnvironment& side) {
    for (const AttributeBuffs& names : kAttributes) InitBuffAffectPropertyValue(side, names.attribute);
}

// Listing

bool RefreshSameBuff(BattleEnvironment& side) {
    const BuffInfo& fresh = *side.CurrentBuffInfo;
    const std::shared_ptr<BuffInfo> listed = FindTheSameBuffInList(side.Buffs, fresh);
    if (!listed) return false;
    listed->Duration = fresh.Duration;
    listed->Delta = fresh.Delta;
    listed->Percentage = fresh.Percentage;
    // This must follow the copies above: it may release the last reference to the object behind
    // `fresh`.
    side.CurrentBuffInfo = listed;
    return true;
}

// Finds the entry by address, so the buff that FindBuff chose is the one overwritten even if its
// name is listed twice. The new buff takes over its position, and the other indices stay the same.
bool ReplaceBuff(BattleEnvironment& side, BuffInfoName name) {
    const BuffInfo* replaced = side.FindBuff(name);
    if (!replaced) return false;
    *std::ranges::find(side.Buffs, replaced, &std::shared_ptr<BuffInfo>::get) = side.CurrentBuffInfo;
    return true;
}

/// Adds the side's CurrentBuffInfo to its Buffs, unless it is instant, resisted or only renews a listed buff.
void BattleControl::ListBuff(BattleRoleType side) {
    BattleEnvironment& own = Env(side);
    const BuffInfo buff = *own.CurrentBuffInfo;
    if (buff.Type == BuffInfoType::Escape || buff.Type == BuffInfoType::Clear || !buff.ShowIcon) return;
    // Renewal comes before the immunity check, so a buff that is already listed is renewed even on
    // a side that would now resist it.
    if (RefreshSameBuff(own)) return;

    // Chaos and injury bounce take each other's place.
    const bool endsChaos = buff.Name == InjuryBounce && own.HasChaos && own.FindBuff(Chaos);
    // The flag and the list can disagree between recomputations, so both are checked. With the
    // flag alone, ReplaceBuff could find nothing and the new buff would be lost.
    const bool endsBounce = buff.Name == Chaos && own.HasInjuryBounce && own.FindBuff(InjuryBounce);
    if (endsChaos || endsBounce) {
        if (side == kPlayer && endsChaos && own.IsAntiInjuryBounce) return;
        ReplaceBuff(own, endsChaos ? Chaos : InjuryBounce);
        screen_.UpdateWithBuffInfos(side, own.Buffs);
        // The player's flags are only recomputed when the next round starts.
        if (side == kOpponent) std::tie(own.HasChaos, own.HasInjuryBounce) = std::pair(endsBounce, endsChaos);
        return;
    }
    if (!Resists(side, buff.Name)) AppendBuff(side);
}

// Names without a case, such as Chaos and TimeBarSpeedDecrease, cannot be resisted. A boss resists
// Despair even without the flag.
bool BattleControl::Resists(BattleRoleType side, BuffInfoName name) const {
    const BattleEnvironment& own = Env(side);
    switch (name) {
    case Forget:
        return own.IsAntiForget;
    case Burn:
        return own.IsAntiBurn;
    case Freeze:
        return own.IsAntiFreeze;
    case Despair:
        return own.IsAntiDespair || Fighter(side).isBoss;
    case Grudge:
        return own.IsAntiGrudge;
    case InjuryBounce: // It hurts the other side, so that side's protection counts.
        return Env(OtherSide(side)).IsAntiInjuryBounce;
    default:
        return false;
    }
}

void BattleControl::AppendBuff(BattleRoleType side) {
    BattleEnvironment& own = Env(side);
    own.Buffs.push_back(own.CurrentBuffInfo);
    screen_.UpdateWithBuffInfos(side, own.Buffs);
    // The icons are updated first because this index, 2 for a third buff, belongs to the entry
    // just added.
    screen_.ShineBuffIcon(side, int(own.Buffs.size()) - 1);
}

void BattleControl::UpdateBuffIcons() {
    for (BattleRoleType side : {kPlayer, kOpponent}) screen_.UpdateWithBuffInfos(side, Env(side).Buffs);
}

void BattleControl::EmptyBuffs() {
    PlayerEnv().Buffs.clear();
    MonsterEnv().Buffs.clear();
    UpdateBuffIcons();
}

// The start of a round

void InitRoleAbnormalCondition(BattleEnvironment& side) {
    side.HasDespair = side.FindBuff(Despair);
    side.HasBurn = side.FindBuff(Burn);
    side.HasFreeze = side.FindBuff(Freeze);
    side.HasForget = side.FindBuff(Forget);
    side.HasChaos = side.FindBuff(Chaos);
    side.HasInjuryBounce = side.FindBuff(InjuryBounce);
    side.CanUseCombo = !side.HasForget;
    // Starting from an empty list keeps a repeated call from queuing an effect twice.
    // DealWithBuffAfterEffects erases these names by exact match, so they must equal the animation
    // names passed to it.
    side.WaitBuffAnimNamesList.clear();
    if (side.HasBurn) side.WaitBuffAnimNamesList.push_back("buff_fire");
    if (side.HasFreeze) side.WaitBuffAnimNamesList.push_back("buff_ice");
}

bool IsDespairDue(const BattleEnvironment& side) {
    const BuffInfo* despair = side.FindBuff(Despair);
    return despair && despair->Duration == 1;
}

// Reads the list rather than the flags, so a buff listed since the last recomputation already
// counts.
bool CanMove(const BattleEnvironment& side) {
    return !side.FindBuff(Freeze) && !side.FindBuff(Despair) && !side.FindBuff(Ice);
}

/// Called after each buff effect at the start of the side's round. After the last one it deals despair and burn.
void BattleControl::DealWithBuffAfterEffects(BattleRoleType side, const std::string& animation) {
    BattleEnvironment& own = Env(side);
    std::erase(own.WaitBuffAnimNamesList, animation);
    if (!own.WaitBuffAnimNamesList.empty()) return;

    // Despair that is not due yet kills a burning or frozen player all the same, but never an opponent.
    if (side == kPlayer ? own.HasDespair : IsDespairDue(own)) return Kill(side);
    // Reset before the burn, since DealBurn is what may set it to Die. A surviving opponent goes
    // straight on with its round; the player, or an opponent killed by the burn, moves to the next
    // turn type.
    own.result = DieResult::Alive;
    if (own.HasBurn) DealBurn(side);
    if (side == kOpponent && own.result == DieResult::Alive) return ContinueMonsterRound();
    own.turnType = TurnType::TT_AFTER_BUFFICONEFFECT;
}

// Burn must be listed, as the result of FindBuff is used unchecked. The share is taken of the
// maximum HP: a Delta of -0.1 with 500 maximum HP gives -50, which is added to the current HP.
// Exactly 0 HP counts as dead.
void BattleControl::DealBurn(BattleRoleType side) {
    const float change = BuffChange(*Env(side).FindBuff(Burn), MaxHP(side));
    if (side == kOpponent) PopHurtText(side, {.amount = Truncate(change), .atAnchor = true});
    SetHP(side, HP(side) + change);
    ShowHP(side);
    Env(side).result = HP(side) > 0 ? DieResult::Alive : DieResult::Die;
}

// The end of a round

void CountBuffsDown(BattleEnvironment& side, bool isOwnRound) {
    const CountOnTurnType counted = isOwnRound ? CountOnTurnType::SELF : CountOnTurnType::ENEMY;
    side.BuffIdxToClear.clear();
    for (int i = 0; i < std::ssize(side.Buffs); ++i) {
        BuffInfo& buff = *side.Buffs[i];
        if (buff.CountOnTurn != counted && buff.CountOnTurn != CountOnTurnType::BOTH) continue;
        if (buff.Duration > 0) --buff.Duration;
        if (buff.Duration < 1) side.BuffIdxToClear.push_back(i);
    }
}

void BattleControl::ClearBuffs() {
    for (BattleRoleType side : {kPlayer, kOpponent}) CountBuffsDown(Env(side), side == CurrentRoundRoleType);
    UpdateBattleData();
    UpdateBuffIcons();

    // When both rings have icons to clear, the first to finish removes the buffs of both sides.
    const auto finished = std::make_shared<bool>(false);
    const BattleCallback finish = InThisBattle([this, finished] {
        // A second call would apply old indices to lists that have already shrunk. The flag is
        // shared, so each copy of the callback sees it.
        if (std::exchange(*finished, true)) return;
        for (BattleRoleType side : {kPlayer, kOpponent}) {
            // The IDs are read before RemoveBuffs erases the entries they belong to.
            for (int index : Env(side).BuffIdxToClear) TurnMonsterUseItemToCoolTime(Env(side).Buffs[index]->ID);
            RemoveBuffs(side, Env(side).BuffIdxToClear);
        }
        // Restarted after the removal, so that the time bar reads the restored battle speed.
        RestartTimeBar();
    });
    // With nothing to clear, no icon animation would call back, so the time bar is restarted from
    // here.
    if (PlayerEnv().BuffIdxToClear.empty() && MonsterEnv().BuffIdxToClear.empty()) finish();
    for (BattleRoleType side : {kPlayer, kOpponent})
        if (!*finished && !Env(side).BuffIdxToClear.empty())
            screen_.ClearBuffIcons(side, Env(side).BuffIdxToClear, finish);

    if (CurrentRoundRoleType == kOpponent) RadomMonsterBehiever();
}

/// `indices` are in ascending order.
void BattleControl::RemoveBuffs(BattleRoleType side, const std::vector<int>& indices) {
    if (indices.empty()) return;
    BattleEnvironment& own = Env(side);
    // Going backwards keeps the remaining indices valid: with 0 and 2 to remove, erasing 0 first
    // would move the other buff to 1.
    for (int index : indices | std::views::reverse) {
        RemoveBuff(own, *own.Buffs[index]);
        own.Buffs.erase(own.Buffs.begin() + index);
    }
    // Runs after the loop, when the attributes of the removed buffs are back at their original
    // values.
    UpdateBattleData();
    screen_.UpdateWithBuffInfos(side, own.Buffs);
}

} // namespace game
