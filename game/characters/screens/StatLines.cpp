/*
 * Fills the eight stat lines by adding the equipment's share to each stat of the level, with one
 * local function doing the lookup, the sum and the text.
 */
#include "game/characters/screens/StatLines.h"

#include "game/items/BagItemDataInfo.h"

namespace game {

void StatLines::UpdatePlayerInfo(const PlayerInfo& info, const EquipmentTotal& total) {
    const auto write = [&](Text& line, EquipAttribute attribute, float base) {
        // An attribute that no equipment raises isn't in the map and adds 0.
        const auto added = total.find(attribute);
        // The fraction is cut off after adding: 10.5 and 2.7 give 13.2 and show 13, where cutting
        // each first would give 12.
        const float value = base + (added == total.end() ? 0 : added->second);
        // Another player's equipment can add up to more than an int holds.
        line.text = Format("{0}:{1}", GenAttribString(attribute), static_cast<long long>(value));
    };
    using enum EquipAttribute;
    write(*HPText, HP, float(info.HP));
    write(*AttackText, Attack, info.attack);
    write(*ArmorText, Armor, info.armor);
    write(*CriticalText, Critical, info.critical);
    write(*AntiCriticalText, AntiCritical, info.antiCritical);
    write(*CriticalTimeText, CriticalTime, info.criticalTime);
    write(*ArmorPenetrationText, ArmorPenetration, info.armorPenetration);
    write(*BattleSpeedText, BattleSpeed, info.battleSpeed);
}

} // namespace game
