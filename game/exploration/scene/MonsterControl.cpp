#include "game/exploration/scene/MonsterControl.h"

#include "engine/base/Log.h"
#include "engine/scene/ComponentType.h"
#include "game/characters/scene/AvatarControl.h"
#include "game/designdata/rows/MonsterRows.h"
#include "game/items/WeightedDraw.h"

namespace game {

REGISTER_COMPONENTS(MonsterControl)

void MonsterControl::Init() {
    CharacterControl::Init();
    characterType = CharacterType::Monster;
    if (avatarControl) avatarControl->InitSkeleton();
}

static std::pair<int, int> ReadRange(std::string_view text) {
    const std::size_t comma = text.find(',');
    const auto low = ParseNumber<int>(text.substr(0, comma));
    const auto high = comma == text.npos ? low : ParseNumber<int>(text.substr(comma + 1));
    return {low.value_or(0), high.value_or(0)};
}

/// One of the sets of reactions that its kind can have.
static ElementCounter DrawElementCounter(const std::string& sets) {
    std::vector<PWithElementCounterInfo> infos;
    FromJson(sets, infos);
    std::vector<IDProbabilityPair> chances;
    for (const PWithElementCounterInfo& info : infos) chances.push_back({int(chances.size()), info.P});
    const int drawn = RandomAmongList(chances, false);
    return drawn < 0 ? ElementCounter() : infos[drawn].Data.ToElementCounter();
}

static float BattlePowerOf(const Monster_Monster& row) {
    const double power = row.ArmorPenetration * 0.2 + row.Attack * 0.65 + row.Armor * 0.5 + row.HP * 0.07 +
                         row.Critical * 0.3 + row.AntiCritical * 0.2 + row.CriticalTime * 0.2;
    return float(int(power));
}

void MonsterControl::TakeAttributes(const Monster_Monster& row) {
    ID = row.ID;
    monsterType = GlobalEnums::MonsterType(row.SubType);
    isBoss = row.IsBoss != 0;
    showName = row.Name;
    level = row.Level;
    borderWidth = row.BorderLen;
    speed = row.Speed;
    HP = curHP = row.HP;
    attack = row.Attack;
    armor = row.Armor;
    critical = row.Critical;
    antiCritical = row.AntiCritical;
    criticalTime = row.CriticalTime;
    armorPenetration = row.ArmorPenetration;
    BattlePower = BattlePowerOf(row);
    hateRange = row.HateRange;
    isStatic = row.Static != 0;
    battleSpeed = row.BattleSpeed;
    std::tie(expLow, expHigh) = ReadRange(row.Exp);
    std::tie(coinLow, coinHigh) = ReadRange(row.Coin);
    mustDropItem = DropItemInfo::ToDropItemInfo(row.MustDropItem);
    optionalDropItems = DropItemInfo::ToDropItemInfos(row.OptionalDropItem);
    elementCounter = DrawElementCounter(row.ElementCounter);
    if (row.ItemRate)
        for (std::size_t i = 0; i + 1 < row.ItemRate->size(); i += 2)
            itemRateDict[(*row.ItemRate)[i]] = float((*row.ItemRate)[i + 1]);
    if (row.IsEliteMonster && avatarControl) avatarControl->SetIsEliteMonster(true);
}

} // namespace game
