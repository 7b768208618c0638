#pragma once

#include "engine/ui/Text.h"
#include "game/items/RoleStats.h"

namespace game {

/// The base of panels that list the eight fighting stats of a role.
class StatLines : public Component {
public:
    /// Writes each stat as "name:value", the value being the level's plus the equipment's, without its fraction.
    void UpdatePlayerInfo(const PlayerInfo& info, const EquipmentTotal& total);

    FIELDS(StatLines, HPText, AttackText, ArmorText, CriticalText, AntiCriticalText, CriticalTimeText,
           ArmorPenetrationText, BattleSpeedText)

protected:
    Ref<Text> HPText, AttackText, ArmorText, CriticalText, AntiCriticalText, CriticalTimeText, ArmorPenetrationText,
        BattleSpeedText;
};

} // namespace game
