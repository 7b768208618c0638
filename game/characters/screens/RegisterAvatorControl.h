#pragma once

#include "game/characters/screens/StatLines.h"

namespace game {

/// Shows a role's stats, equipment included, and its floor.
class RegisterAvatorControl final : public StatLines {
public:
    void UpdatePlayerInfo(const PlayerInfo& info, const EquipmentTotal& total, int floor);

    FIELDS_AFTER(StatLines, RegisterAvatorControl, FloorText)

private:
    Ref<Text> FloorText;
};

} // namespace game
