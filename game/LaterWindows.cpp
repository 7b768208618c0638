#include "game/LaterWindows.h"

#include "engine/base/Log.h"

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

} // namespace game
