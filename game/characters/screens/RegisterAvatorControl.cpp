#include "game/characters/screens/RegisterAvatorControl.h"

#include "engine/base/Text.h"
#include "engine/scene/ComponentType.h"
#include "game/items/BagItemDataInfo.h"

namespace game {

REGISTER_COMPONENTS(RegisterAvatorControl)

static std::string WhereIs(int floor) {
    if (floor < 0) return "当前位置: 教学层";
    if (floor == 0) return "当前位置: 大厅";
    return "当前位置: " + ToText(floor) + "层";
}

void RegisterAvatorControl::UpdatePlayerInfo(const PlayerInfo& info, const EquipmentTotal& total, int floor) {
    const struct {
        Text* text;
        EquipAttribute attribute;
        float base;
    } lines[] = {
        {HPText, EquipAttribute::HP, float(info.HP)},
        {AttackText, EquipAttribute::Attack, info.attack},
        {ArmorText, EquipAttribute::Armor, info.armor},
        {CriticalText, EquipAttribute::Critical, info.critical},
        {AntiCriticalText, EquipAttribute::AntiCritical, info.antiCritical},
        {CriticalTimeText, EquipAttribute::CriticalTime, info.criticalTime},
        {ArmorPenetrationText, EquipAttribute::ArmorPenetration, info.armorPenetration},
        {BattleSpeedText, EquipAttribute::BattleSpeed, info.battleSpeed},
    };
    for (const auto& line : lines) {
        const auto added = total.find(line.attribute);
        const float value = line.base + (added == total.end() ? 0 : added->second);
        line.text->text = Format("{0}:{1}", GenAttribString(line.attribute), int(value));
    }
    FloorText->text = WhereIs(floor);
}

} // namespace game
