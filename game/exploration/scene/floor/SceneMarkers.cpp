#include "engine/scene/Component.h"
#include "engine/scene/ComponentType.h"
#include "game/records/Engine.h"

// Components that only label an object of a scene for whoever edits it. No code reads them.

namespace game {

/// Marks a start point. The floor builder finds the player's by its name, "PlayerBornPoint".
struct BornPoint final : Component {
    bool isPlayer = false;

    FIELDS(BornPoint, isPlayer)
};

struct LevelGenerator final : Component {
    FIELDS(LevelGenerator)
};

REGISTER_COMPONENTS(BornPoint, LevelGenerator)

} // namespace game
