#include "game/LaterWindows.h"

#include "engine/base/Log.h"
#include "game/exploration/BattleManager.h"
#include "game/exploration/MonsterControl.h"
#include "game/exploration/PlayerControl.h"
#include "game/exploration/camera/CameraManager.h"
#include "game/social/HaterControl.h"

namespace game {

void Later(std::source_location operation) {
    Log::Once(operation.function_name(), LogLevel::Log, std::string("Not built yet: ") + operation.function_name());
}

void UIManager::LoadExploreNewGuide(int) {
    Later();
}
void UIManager::JudgeBattleNewGuideProgress() {
    Later();
}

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
