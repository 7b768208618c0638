#pragma once

#include "engine/ui/Text.h"
#include "game/items/RoleStats.h"

namespace game {

/// The numbers of a role, equipment included, and the floor it stands on.
class RegisterAvatorControl final : public Component {
public:
    void UpdatePlayerInfo(const PlayerInfo& info, const EquipmentTotal& total, int floor);

    FIELDS(RegisterAvatorControl, HPText, AttackText, ArmorText, CriticalText, AntiCriticalText, CriticalTimeText,
           ArmorPenetrationText, BattleSpeedText, FloorText)

private:
    Ref<Text> HPText, AttackText, ArmorText, CriticalText, AntiCriticalText, CriticalTimeText, ArmorPenetrationText,
        BattleSpeedText, FloorText;
};

} // namespace game
