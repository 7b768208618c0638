#include "game/Components.h"

#include "engine/app/Components.h"

namespace game {

void AddComponents() {
    engine::AddEngineComponents();
}

} // namespace game
