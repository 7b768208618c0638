/*
 * Prepares a monster's figure and fills its battle stats, drop rates and display fields from a
 * table row, with a battle power derived from weighted stats.
 */
#include "game/exploration/scene/MonsterControl.h"

#include "engine/base/Log.h"
#include "engine/scene/ComponentType.h"
#include "game/characters/scene/AvatarControl.h"
#include "game/designdata/rows/MonsterRows.h"

namespace game {

REGISTER_COMPONENTS(MonsterControl)

void MonsterControl::Init() {
    CharacterControl::Init();
    characterType = CharacterType::Monster;
    if (avatarControl) avatarControl->InitSkeleton();
}

static float BattlePowerOf(const Monster_Monster& row) {
    const double power = row.ArmorPenetration * 0.2 + row.Attack * 0.65 + row.Armor * 0.5 + row.HP * 0.07 +
                         row.Critical * 0.3 + row.AntiCritical * 0.2 + row.CriticalTime * 0.2;
    // The fraction is cut off, not rounded: Attack 101 and HP 500 alone give 65.65 + 35 = 100.65,
    // so 100.
    return float(int(power));
}

void MonsterControl::TakeAttributes(const Monster_Monster& row) {
    static_cast<MonsterStats&>(*this) = FromRow(row);
    isBoss = row.IsBoss != 0;
    showName = row.Name;
    borderWidth = row.BorderLen;
    speed = row.Speed;
    BattlePower = BattlePowerOf(row);
    hateRange = row.HateRange;
    isStatic = row.Static != 0;
    // IDs and rates alternate: {7, 30, 9, 5} stores 30 under 7 and 5 under 9. A last ID without a
    // rate is skipped.
    if (row.ItemRate)
        for (std::size_t i = 0; i + 1 < row.ItemRate->size(); i += 2)
            itemRateDict[(*row.ItemRate)[i]] = float((*row.ItemRate)[i + 1]);
    if (row.IsEliteMonster && avatarControl) avatarControl->SetIsEliteMonster(true);
}

} // namespace game
