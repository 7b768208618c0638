#include "game/battle/scene/BattleStage.h"

#include "engine/scene/ComponentType.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/MonsterControl.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/camera/CameraManager.h"
#include "game/social/scene/HaterControl.h"

namespace game {

REGISTER_COMPONENTS(BattleControl)

Routine BattleControl::LeadBack() {
    co_await Seconds(2);
    BattleManager& scene = BattleManager::Instance();
    // The stage is also shown for a moment before each floor. Only in a battle the camera stands still.
    if (!scene.cameraManager || scene.cameraManager->Enabled()) co_return;
    scene.player->monsters.clear();
    scene.player->haters.clear();
    scene.SwitchBattle(false);
}

} // namespace game
