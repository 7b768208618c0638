#include "game/battle/BattleControl.h"

#include "engine/base/Random.h"
#include "game/battle/Buffs.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/designdata/rows/MonsterRows.h"
#include "game/items/ItemFactory.h"
#include "game/items/WeightedDraw.h"

// What the opponent does in its next round. It chooses one round ahead, so that the detail popup can tell the player.

namespace game {

using enum TurnType;

namespace {

/// Returns nothing if there is no item, or the one drawn has no usable buff.
std::optional<BuffInfo> DrawItemBuff(const std::vector<IDProbabilityPair>& items) {
    const int drawn = RandomAmongList(items, false);
    if (drawn < 0 || !Medicine_Medicine::Exists(items[drawn].ID)) return std::nullopt;
    const ItemPointer item = GenerateBagItemDataWithID(items[drawn].ID);
    const BuffInfo* buff = item ? FindBuff(*item) : nullptr;
    return buff ? std::optional(*buff) : std::nullopt;
}

} // namespace

void BattleControl::RadomMonsterBehiever() {
    BattleEnvironment& opponent = MonsterEnv();
    const SpecificSkillBehaviour& special = monsterBattle->battleBehaviour.SpecificSkill;
    const bool usesSpecial = MonsterHPShare() <= special.Condition && Random::Float() <= special.P;
    opponent.monsterRandomTurnType = usesSpecial ? TT_MONSTER_SPECIFICSKILL : MonsterRandomTurnType();
}

/// One draw picks a band: first items, then plain strikes, and skills take the rest. A refused item draws again.
TurnType BattleControl::MonsterRandomTurnType() {
    constexpr int kMostRestarts = 20;
    const BattleBehaviour& behaviour = monsterBattle->battleBehaviour;
    for (int restarts = 0; restarts <= kMostRestarts; ++restarts) {
        const float draw = Random::Float();
        if (draw >= behaviour.Prop.P)
            return draw < behaviour.Prop.P + behaviour.NormalAttack.P ? TurnType::TT_MONSTER_NORMALATTACK
                                                                      : SkillOrPlainStrike();
        const std::optional<BuffInfo> buff = DrawItemBuff(behaviour.Prop.List);
        if (!buff) break;
        if (RefusesItem(*buff)) continue;
        RadomBuffInfo = *buff;
        InitMonsterUseItemCoolTime();
        return TurnType::TT_MONSTER_PROP;
    }
    return TurnType::TT_MONSTER_NORMALATTACK;
}

TurnType BattleControl::SkillOrPlainStrike() const {
    const bool canUseSkill = !MonsterEnv().HasForget && !monsterBattle->battleBehaviour.Skill.List.empty();
    return canUseSkill ? TurnType::TT_MONSTER_SKILL : TurnType::TT_MONSTER_NORMALATTACK;
}

TurnType BattleControl::PlannedAction() const {
    const TurnType rolled = MonsterEnv().monsterRandomTurnType;
    return rolled == TT_MONSTER_SPECIFICSKILL ? SkillOrPlainStrike() : rolled;
}

/// Whether the opponent is frozen, or will fall to despair or burn before it can act.
bool BattleControl::LosesNextRound() const {
    const BattleEnvironment& opponent = MonsterEnv();
    const BuffInfo* burn = opponent.FindBuff(BuffInfoName::Burn);
    const bool burnsDown = burn && HP(kOpponent) + BuffChange(*burn, MaxHP(kOpponent)) <= 0;
    return opponent.FindBuff(BuffInfoName::Freeze) || IsDespairDue(opponent) || burnsDown;
}

std::string BattleControl::NextBehaviour() const {
    if (LosesNextRound()) return "无法行动";
    if (IsDefense) return "防守";
    // The mathematician asks after the player's next attack, unless that ends its skill. It strikes only after a wrong
    // answer.
    if (IsUseSkill && UseSkillCount < mathematician.DurationTime && !MonsterEnv().IsStriking()) return "出题";
    switch (PlannedAction()) {
    case TurnType::TT_MONSTER_PROP:
        return "技能";
    case TurnType::TT_MONSTER_SKILL:
        return "连招";
    case TurnType::TT_MONSTER_NORMALATTACK:
        return "攻击";
    default: // The first action is rolled when the first round starts.
        return "还没想好";
    }
}

/// Returns true if the target has the item's buff already, or the item is cooling down. The cool-down is ignored while
/// the target has no buffs at all.
bool BattleControl::RefusesItem(const BuffInfo& buff) const {
    const BattleEnvironment& target = buff.Self ? MonsterEnv() : PlayerEnv();
    if (target.Buffs.empty()) return false;
    if (target.FindBuff(buff.Name)) return true;
    const auto used = MonsterUseItemCool.find(buff.ID);
    return used != MonsterUseItemCool.end() && used->second.CoolTime <= Medicine_Medicine::GetData(buff.ID)->CoolTime;
}

/// Marks the rolled item as used. Its cool-down starts when its buff is removed, so that of an instant item never does.
void BattleControl::InitMonsterUseItemCoolTime() {
    MonsterUseItemCool[RadomBuffInfo.ID] = {};
}

/// Starts an item's cool-down. Does nothing for an item that the opponent has not chosen in this battle.
void BattleControl::TurnMonsterUseItemToCoolTime(int itemID) {
    const auto used = MonsterUseItemCool.find(itemID);
    if (used != MonsterUseItemCool.end()) used->second = {.IsInCoolTime = true};
}

void BattleControl::CountItemCoolTimes(BattleRoleType round) {
    for (auto& [itemID, used] : MonsterUseItemCool)
        if (used.IsInCoolTime && CoolsIn(CoolType(Medicine_Medicine::GetData(itemID)->CoolType), round))
            ++used.CoolTime;
}

void BattleControl::StartMonsterAction() {
    BattleEnvironment& opponent = MonsterEnv();
    const TurnType action = PlannedAction();
    opponent.MonsterUseProp = action == TurnType::TT_MONSTER_PROP;
    if (!opponent.MonsterUseProp) screen_.ShowBattlePanel(true);
    InitMonsterTurn(action);
    if (action == TurnType::TT_MONSTER_SKILL && !std::exchange(IsMonsterSpeekSlogn, true)) SaySlogan();
}

void BattleControl::SaySlogan() {
    if (const HaterBattleControl* hater = Hater()) {
        if (!hater->haterTaskInfo.Message.empty()) screen_.LoadSlogn(hater->haterTaskInfo.Message);
        return;
    }
    const Monster_Monster* row = Monster_Monster::GetData(Monster()->ID);
    const Monster_MonsterSlogan* slogan = row ? Monster_MonsterSlogan::GetData(row->MonsterSlogan) : nullptr;
    if (slogan) screen_.LoadSlogn(slogan->SloganContent);
}

} // namespace game
