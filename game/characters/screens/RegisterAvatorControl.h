#pragma once

#include "game/characters/screens/StatLines.h"

namespace game {

/// The numbers of a role, equipment included, and the floor it stands on.
class RegisterAvatorControl final : public StatLines {
public:
    void UpdatePlayerInfo(const PlayerInfo& info, const EquipmentTotal& total, int floor);

    FIELDS_AFTER(StatLines, RegisterAvatorControl, FloorText)

private:
    Ref<Text> FloorText;
};

} // namespace game
