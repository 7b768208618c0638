/*
 * Adds the floor to the stat lines of the base class: a negative number is the tutorial, 0 the
 * hall, and 3 gives "当前位置: 3层".
 */
#include "game/characters/screens/RegisterAvatorControl.h"

#include "engine/base/Text.h"
#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(RegisterAvatorControl)

static std::string WhereIs(int floor) {
    if (floor < 0) return "当前位置: 教学层";
    if (floor == 0) return "当前位置: 大厅";
    return "当前位置: " + ToText(floor) + "层";
}

void RegisterAvatorControl::UpdatePlayerInfo(const PlayerInfo& info, const EquipmentTotal& total, int floor) {
    StatLines::UpdatePlayerInfo(info, total);
    FloorText->text = WhereIs(floor);
}

} // namespace game
