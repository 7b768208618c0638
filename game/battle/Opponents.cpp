/*
 * Turns a monster's design-data row into the stats a battle works with, copying the plain numbers
 * and parsing the text columns for reward ranges, drops and a randomly drawn set of element
 * reactions.
 */
#include "game/battle/Opponents.h"

#include "engine/base/Text.h"
#include "game/designdata/rows/MonsterRows.h"
#include "game/items/WeightedDraw.h"

namespace game {
namespace {

/// Reads "low,high", or one number for both.
std::pair<int, int> ReadRange(std::string_view text) {
    const std::size_t comma = text.find(',');
    // Without a comma, npos makes this substring the whole text, so "7" gives 7 and 7, while "5,9"
    // gives 5 and 9.
    const auto low = ParseNumber<int>(text.substr(0, comma));
    const auto high = comma == text.npos ? low : ParseNumber<int>(text.substr(comma + 1));
    // Each end falls back to 0 on its own, so a bad high end can leave the range upside down.
    return {low.value_or(0), high.value_or(0)};
}

/// Draws one of the sets of reactions that the monster's kind can have.
ElementCounter DrawElementCounter(const std::string& sets) {
    std::vector<PWithElementCounterInfo> infos;
    FromJson(sets, infos);
    std::vector<IDProbabilityPair> chances;
    // One chance per set, in the same order, so that the drawn position also indexes infos.
    for (const PWithElementCounterInfo& info : infos) chances.push_back({int(chances.size()), info.P});
    const int drawn = RandomAmongList(chances, false);
    // A negative draw means that no set was picked, and the monster gets a default ElementCounter.
    return drawn < 0 ? ElementCounter() : infos[drawn].Data.ToElementCounter();
}

} // namespace

MonsterStats MonsterStats::FromRow(const Monster_Monster& row) {
    MonsterStats monster;
    monster.ID = row.ID;
    monster.monsterType = GlobalEnums::MonsterType(row.SubType);
    monster.level = row.Level;
    monster.HP = monster.curHP = row.HP;
    monster.attack = row.Attack;
    monster.armor = row.Armor;
    monster.critical = row.Critical;
    monster.antiCritical = row.AntiCritical;
    monster.criticalTime = row.CriticalTime;
    monster.armorPenetration = row.ArmorPenetration;
    monster.battleSpeed = row.BattleSpeed;
    // Drawn anew on each call, so two monsters from one row can react differently.
    monster.elementCounter = DrawElementCounter(row.ElementCounter);
    std::tie(monster.expLow, monster.expHigh) = ReadRange(row.Exp);
    std::tie(monster.coinLow, monster.coinHigh) = ReadRange(row.Coin);
    monster.mustDropItem = DropItemInfo::ToDropItemInfo(row.MustDropItem);
    monster.optionalDropItems = DropItemInfo::ToDropItemInfos(row.OptionalDropItem);
    return monster;
}

} // namespace game
