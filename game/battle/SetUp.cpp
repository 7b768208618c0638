/*
 * Builds both fighters and their state for a new battle. Each InitCharacters overload runs the
 * same path: the player is set up first, because that step also removes the previous fighters,
 * then the opponent, and StartFighting marks the battle as running. Base stats and equipment
 * totals are added up into each side's BattleEnvironment, followed by talents for players and
 * haters, and a skill tree for either side. A monster's rewards are drawn here too, before the
 * first round, and wait in `rewards`.
 */
#include "game/battle/BattleControl.h"

#include "engine/base/Random.h"
#include "game/battle/Skills.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/designdata/rows/MonsterRows.h"
#include "game/items/ItemFactory.h"
#include "game/items/Loot.h"
#include "game/items/RoleStats.h"
#include "game/items/Talents.h"
#include "game/items/WeightedDraw.h"
#include "game/net/Message.h"
#include "game/records/GameProgressData.h"

#include <algorithm>

// The start of a battle: both fighters, their attributes and talents, and the rewards of a victory.

namespace game {
namespace {

/// `base` is a PlayerInfo or MonsterStats. Monsters wear nothing, so their total is empty.
template <class Stats> void SetAttributes(BattleEnvironment& side, const Stats& base, const EquipmentTotal& total) {
    using enum EquipAttribute;
    // An attribute that no equipment carries counts as 0, so an empty total leaves the base values
    // as they are.
    const auto worn = [&](EquipAttribute attribute) { return total.contains(attribute) ? total.at(attribute) : 0.0f; };
    // Original and Current start from the same sum. A base of 40 with 15 worn gives 55 in both.
    side.OriginalAttack = side.CurrentAttack = base.attack + worn(Attack);
    side.OriginalArmor = side.CurrentArmor = base.armor + worn(Armor);
    side.OriginalCritical = side.CurrentCritical = base.critical + worn(Critical);
    side.OriginalAntiCritical = side.CurrentAntiCritical = base.antiCritical + worn(AntiCritical);
    side.OriginalCriticalTimes = side.CurrentCriticalTimes = base.criticalTime + worn(CriticalTime);
    side.OriginalArmorPenetration = side.CurrentArmorPenetration = base.armorPenetration + worn(ArmorPenetration);
    side.OriginalBattleSpeed = side.CurrentBattleSpeed = base.battleSpeed + worn(BattleSpeed);
    // Immunities are on or off: a positive sum of whatever size turns one on, and 0 leaves it off.
    side.IsAntiBurn = worn(AntiBurn) > 0;
    side.IsAntiFreeze = worn(AntiFreeze) > 0;
    side.IsAntiForget = worn(AntiForget) > 0;
    side.IsAntiDespair = worn(AntiDespair) > 0;
    side.IsAntiInjuryBounce = worn(AntiInjuryBounce) > 0;
    side.IsAntiGrudge = worn(AntiGrudge) > 0;
}

/// Returns the chance that a skill of each element lays its buff. `percent` returns the value of a talent.
template <class Percent> ElementValues GetTalentSkillBuffProbability(Percent percent) {
    using enum TalentType;
    // Talent values are percentages and the chances are fractions, so 25 becomes 0.25. The order
    // of ice, fire, wind and electric has to match that of skillHurt.
    return {percent(TT_ICE_BUFF_P) / 100, percent(TT_FIRE_BUFF_P) / 100, percent(TT_WIND_BUFF_P) / 100,
            percent(TT_ELECTRIC_BUFF_P) / 100};
}

/// Sets the damage talents and the chances of element buffs, for the player or a hater. `value` returns the percentage
/// of a talent.
template <class Value> void SetTalents(BattleEnvironment& side, std::optional<AvatarWeaponType> weapon, Value value) {
    using enum TalentType;
    // A negative talent counts as 0, so it can neither weaken a strike nor give a chance below
    // zero.
    const auto percent = [&](TalentType talent) { return float(std::max(0, value(talent))); };
    constexpr TalentType kWeaponTalents[] = {TT_GLOVE_HURT, TT_DAGGER_HURT, TT_KATANA_HURT};
    // The weapon type's number is the index, so the array has to keep the order of
    // AvatarWeaponType. A fighter without a weapon gets no bonus.
    side.weaponHurt = weapon ? percent(kWeaponTalents[int(*weapon)]) : 0;
    side.skillHurt = {percent(TT_ICE_SKILL_HURT), percent(TT_FIRE_SKILL_HURT), percent(TT_WIND_SKILL_HURT),
                      percent(TT_ELECTRIC_SKILL_HURT)};
    side.skillBuffProbability = GetTalentSkillBuffProbability(percent);
}

// Puts the role's separate fields behind a lookup by talent, so that SetTalents can serve haters
// and the player alike. A talent that isn't in the table gives 0.
int HaterTalent(const HaterRoleData& role, TalentType talent) {
    using enum TalentType;
    const std::pair<TalentType, int> values[] = {{TT_GLOVE_HURT, role.gloveHurt},
                                                 {TT_DAGGER_HURT, role.daggerHurt},
                                                 {TT_KATANA_HURT, role.katanaHurt},
                                                 {TT_ICE_SKILL_HURT, role.iceSkillHurt},
                                                 {TT_FIRE_SKILL_HURT, role.fireSkillHurt},
                                                 {TT_WIND_SKILL_HURT, role.windSkillHurt},
                                                 {TT_ELECTRIC_SKILL_HURT, role.electricSkillHurt},
                                                 {TT_ICE_BUFF_P, role.iceBuffP},
                                                 {TT_FIRE_BUFF_P, role.fireBuffP},
                                                 {TT_WIND_BUFF_P, role.windBuffP},
                                                 {TT_ELECTRIC_BUFF_P, role.electricBuffP}};
    for (const auto& [type, value] : values)
        if (type == talent) return value;
    return 0;
}

/// A profession or level that the tables don't know counts as that of a new role.
PlayerInfo HaterBaseStats(const HaterRoleData& role) {
    constexpr int kBalancer = int(AvatarProfessionID::BALANCER_ID);
    // Stays the balancer when the profession isn't exactly one of the six bits, as with 0 or 3. A
    // value of 4 matches i = 2 and gives kBalancer + 2.
    int professionID = kBalancer;
    // Each profession is one bit, in the order of the design IDs.
    for (int i = 0; i < 6; ++i)
        if (int(role.profession) == 1 << i) professionID = kBalancer + i;
    if (const auto info = GetPlayerInfo(professionID, role.curLevel)) return *info;
    // An unknown level falls back to level 1 of the same profession. If that is missing too, a
    // default PlayerInfo with level 1 is used.
    return GetPlayerInfo(professionID, 1).value_or(PlayerInfo{.level = 1});
}

// Returns -1 when there is no weapon or its ID has no row, the same value that
// InitMonsterCharacter sets for a monster.
int AttackSound(const WeaponData* weapon) {
    const Equipment_Equipment* row = weapon ? Equipment_Equipment::GetData(weapon->ID) : nullptr;
    return row ? row->WeaponAttackSFX : -1;
}

// Both ends belong to the range: the bound passed on is one past `high`, so 2 to 5 asks for Int(2,
// 6).
int DrawBetween(int low, int high) {
    return Random::Int(low, high + 1);
}

// The result points into `monster` or is null when nothing drops, so it must not outlive the
// monster's stats.
const DropItemInfo* DrawDrop(const MonsterStats& monster) {
    // This item takes precedence over the optional ones, which are then not drawn at all. It still
    // drops only with its own chance P.
    if (monster.mustDropItem) return Random::Float() <= monster.mustDropItem->P ? &*monster.mustDropItem : nullptr;
    std::vector<IDProbabilityPair> chances;
    for (const DropItemInfo& drop : monster.optionalDropItems) chances.push_back({drop.ID, drop.P});
    TuneEquipProbability(chances);
    // The result is used as an index into optionalDropItems, which works because `chances` was
    // filled in the same order. A negative one means that no item was drawn.
    const int drawn = RandomAmongList(chances, true);
    return drawn < 0 ? nullptr : &monster.optionalDropItems[drawn];
}

/// Makes a dropped item. Only items that stack take the count. Null for an ID that names no item.
ItemPointer GenBagItemData(int itemID, int num) {
    const ItemPointer item = GenerateBagItemDataWithID(itemID);
    // The null check lets an unknown ID pass through as a null item, and RollRewards then leaves
    // the rewards without one.
    if (item && item->stackable) item->num = num;
    return item;
}

BattleRewards RollRewards(const MonsterStats& monster) {
    BattleRewards rewards;
    // Experience and coins are drawn first, but the early return below discards them for a monster
    // that has no drop rule.
    rewards.exp = DrawBetween(monster.expLow, monster.expHigh);
    rewards.coin = DrawBetween(monster.coinLow, monster.coinHigh);
    // A row without any drop rule is how the tables mark a monster that pays nothing.
    if (!monster.mustDropItem && monster.optionalDropItems.empty()) return {};
    // A failed draw costs only the item; the experience and coins are still paid.
    if (const DropItemInfo* drop = DrawDrop(monster))
        rewards.data = GenBagItemData(drop->ID, DrawBetween(drop->LowNum, drop->HighNum));
    return rewards;
}

} // namespace

void BattleControl::InitCharacters(const MonsterStats& monster) {
    InitPlayerCharacter();
    InitMonsterCharacter(monster);
    StartFighting();
}

void BattleControl::InitCharacters(const HaterOpponent& hater) {
    InitPlayerCharacter();
    InitHaterCharacter(hater);
    StartFighting();
}

// InitOpponent has to run first. It installs the fighter whose behaviour InitMonsterEnv reads, and
// it resets the specials state that LoadSpecials then fills by appending.
void BattleControl::InitMonsterCharacter(const MonsterStats& monster) {
    InitOpponent(std::make_unique<MonsterBattleControl>(monster), std::make_unique<MonsterBattleField>());
    // Set after InitOpponent, which replaces monsterBattle and would drop a callback set earlier.
    monsterBattle->OnAfterMonsterShining = [this] {
        waitsForFlash = false;
        InspectNeedNewGuide(BattleGuideTriggerType::monster, MonsterEnv().turnCount);
    };
    const Monster_Monster* row = Monster_Monster::GetData(monster.ID);
    // A missing row or an empty cell becomes an empty list, so the monster fights without specials
    // or lessons.
    LoadSpecials(row && row->SpecialSkill ? *row->SpecialSkill : std::vector<int>());
    LoadGuideStages(row && row->NewGuideStage ? *row->NewGuideStage : std::vector<int>());
    rewards = RollRewards(monster);
    // Clears the sound that an earlier hater's weapon may have left.
    CurrentHaterWeaponSFXAudioID = -1;
    InitMonsterEnv(monster);
}

void BattleControl::InitMonsterEnv(const MonsterStats& monster) {
    BattleEnvironment& opponent = MonsterEnv();
    opponent.MonsterLevel = monster.level;
    opponent.MonsterMaxHP = monster.HP;
    // Taken from curHP, so a monster can enter the battle below its maximum.
    opponent.MonsterHP = monster.curHP;
    SetAttributes(opponent, monster, {});
    opponent.SkillRoot = SelectMonsterSkillsAndBuildMonsterSkillTree(monsterBattle->battleBehaviour);
}

void BattleControl::InitHaterCharacter(const HaterOpponent& hater) {
    InitOpponent(std::make_unique<HaterBattleControl>(hater), std::make_unique<HaterBattleField>());
    // A lesson that the last monster left unfinished would wait here for steps that never come.
    LoadGuideStages({});
    // A hater gives no rewards here, and those of an earlier monster must not remain.
    rewards = {};
    CurrentHaterWeaponSFXAudioID = AttackSound(Hater()->Equipment().weapon.get());
    InitHaterEnv();
}

void BattleControl::InitHaterEnv() {
    const HaterRoleData& role = Hater()->Role();
    const PlayerInfo base = HaterBaseStats(role);
    EquipmentTotal total = GetEquipAttributes(WornBy(Hater()->Equipment()));
    BattleEnvironment& opponent = MonsterEnv();
    // The level follows the fallbacks of HaterBaseStats instead of repeating role.curLevel.
    opponent.MonsterLevel = base.level;
    // At least 1 HP, so that the hater doesn't start dead: a base of 100 with -150 worn gives 1.
    // This reads the HP sum before the loop below raises negative sums to 0.
    opponent.MonsterHP = opponent.MonsterMaxHP = std::max(1.0f, float(base.HP) + total[EquipAttribute::HP]);
    // No real equipment lowers an attribute. Forged values could make hits heal, or the formulas divide by zero.
    for (auto& [attribute, sum] : total) sum = std::max(0.0f, sum);
    SetAttributes(opponent, base, total);
    SetTalents(opponent, monsterBattle->weaponType, [&](TalentType talent) { return HaterTalent(role, talent); });
    opponent.SkillRoot = SelectHaterSkillsAndBuildHaterSkillTree(Hater()->Equipment().weapon.get(), role.maxEnergyCnt);
}

void BattleControl::InitPlayerCharacter() {
    // isFighting tells whether figures from an earlier battle are still there to be removed.
    if (isFighting) stage_.DestroyFighters();
    isFighting = false;
    // The bool's value isn't read here; a new object for each battle sets this one apart from the
    // last.
    running_ = std::make_shared<bool>();
    constants_ = BattleConstants::Load();

    const BagData* bag = GameProgressData::Instance()->CurrentBag();
    // Null without a bag or a weapon. The player then gets no attack sound and an empty skill
    // tree.
    const WeaponData* weapon = bag ? bag->weapon.get() : nullptr;
    playerBattle = std::make_unique<NormalPlayerBattleControl>(weapon);
    playerBattle->BattlePower = stage_.PlayerBattlePower();
    playerBattleField = std::make_unique<PlayerBattleField>();
    InitCommonEnv(kPlayer);
    playerBattle->OnAnimEvent = std::bind_front(&BattleControl::OnPlayerAnimEvent, this);
    playerBattle->OnAnimStartPlay = std::bind_front(&BattleControl::OnPlayerAnimStart, this);
    playerBattle->OnAnimCompletePlay = std::bind_front(&BattleControl::OnPlayerAnimComplete, this);
    CurrentWeaponSFXAudioID = AttackSound(weapon);
    screen_.LoadSkillHints();
    InitPlayerEnv(weapon);
}

void BattleControl::InitPlayerEnv(const WeaponData* weapon) {
    BattleEnvironment& player = PlayerEnv();
    SetAttributes(player, player_, GetEquipAttributes(GameProgressData::Instance()->CurrentRoleIdx));
    SetTalents(player, playerBattle->weaponType,
               [](TalentType talent) { return TalentDataManager::Instance().GetValue(talent); });
    player.SkillRoot = BuildPlayerSkillTree(weapon);
}

/// The set-up that monsters and haters share.
void BattleControl::InitOpponent(std::unique_ptr<CharacterBattleControl> fighter, std::unique_ptr<BattleField> field) {
    monsterBattle = std::move(fighter);
    monsterBattleField = std::move(field);
    InitCommonEnv(kOpponent);
    // The event comes with a third argument, an int, which the opponent's handler doesn't take.
    monsterBattle->OnAnimEvent = [this](const std::string& animation, std::string_view event, int) {
        OnMonsterAnimEvent(animation, event);
    };
    monsterBattle->OnAnimStartPlay = std::bind_front(&BattleControl::OnMonsterAnimStart, this);
    monsterBattle->OnAnimCompletePlay = std::bind_front(&BattleControl::OnMonsterAnimComplete, this);
    // Copies only the StrikeTiming part of the fighter into the environment.
    static_cast<StrikeTiming&>(MonsterEnv()) = *monsterBattle;
    // Resets just the SpecialsState part of this object, so no special, stance or cool-down
    // carries over from the last opponent.
    static_cast<SpecialsState&>(*this) = {};
    MonsterUseItemCool.clear();
    screen_.HideShield();
    screen_.SetMonsterHP(1);
}

/// The set-up that both sides share: the figure, its effects and the ring of buff icons.
void BattleControl::InitCommonEnv(BattleRoleType side) {
    // Needs the side's fighter to be in place already, so both callers create it before they call
    // this.
    CharacterBattleControl& fighter = Fighter(side);
    Env(side).monsterType = fighter.characterType;
    fighter.Init(stage_.CreateFighter(fighter));
    // The arrow effect gets no callback, since no step waits for it.
    for (auto* effect :
         {&fighter.OnSkillOrPropEffectMoving, &fighter.OnSkillOrPropEffectStatic, &fighter.OnSkillOrPropEffectIcon})
        effect->CompletePlay = std::bind_front(&BattleControl::OnSkillOrPropEffectCompletePlay, this, side);
    screen_.ShowBuffIcons(side);
    // The empty list clears the icons of the previous battle.
    screen_.UpdateWithBuffInfos(side, {});
}

void BattleControl::StartFighting() {
    UpdateBattleData();
    timeBar.Reset();
    // OnTimeBarSliderFull rolls the opponent's first action when it finds this count at 0.
    TotalRoundCount = 0;
    KeysCanPress = true;
    IsMonsterSpeekSlogn = false;
    isLossPaid_ = false;
    // Set last, once both sides are complete. It also makes the next InitPlayerCharacter remove
    // these fighters.
    isFighting = true;
}

} // namespace game
