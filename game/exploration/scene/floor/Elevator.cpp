#include "game/exploration/scene/floor/Elevator.h"

#include "engine/base/Log.h"
#include "engine/scene/ComponentType.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/MapFileNameList.h"
#include "game/exploration/screens/UIJoystickPanel.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(Elevator)

/// The training floors lead down to -3 and then up to the first real one.
static int FloorAfter(int floor) {
    if (floor == -3) return 1;
    return floor < 0 ? floor - 1 : floor + 1;
}

void Elevator::Do() {
    Log::Info("Elevator");
    UIManager& ui = UIManager::Inst();
    // A finger that stays on the joystick could walk into a battle behind the question, and then leave in mid-fight.
    ui.josystickPanel->OnEndDrag();
    const RoleData& role = *GameProgressData::Instance()->CurrentRole();
    if (role.curFloor == 0) return ui.ShowFloorSelectPanel(true);

    const int next = FloorAfter(role.curFloor);
    if (!GlobalVariables::Instance().Maps().GetMapFileName(role.curScene, next, 0)) {
        ui.ShowDialogOKPanel(true, Localization::TEXT_ALREADYHIGHESTLEVEL());
        return Log::Info("Current Level is the Highest One!");
    }
    ui.ShowDialogYesNoPanel(
        true, Localization::UI_WHETHERGOUPSTAIRS(), [next] { GoUpStairs(next); },
        [] { UIManager::Inst().ShowDialogYesNoPanel(false); });
}

void Elevator::GoUpStairs(int nextLevel) {
    UIManager::Inst().ShowDialogYesNoPanel(false);
    GlobalInstance::Instance()->ChangeLevel(GameProgressData::Instance()->CurrentRole()->curFloor, nextLevel);
}

} // namespace game
