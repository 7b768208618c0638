#include "game/exploration/screens/NewGuideuUI.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(NewGuideuUI)

void UIManager::LoadExploreNewGuide(int) {
    NotBuiltYet();
}
void UIManager::JudgeBattleNewGuideProgress() {
    NotBuiltYet();
}

} // namespace game
