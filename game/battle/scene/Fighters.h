#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"
#include "game/exploration/scene/CharacterControl.h"
#include "game/records/Battle.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

/// One of the two who fight on the stage.
class CharacterBattleControl : public Component {
public:
    CharacterType characterType = CharacterType::None;

    FIELDS(CharacterBattleControl)
};

class MonsterBattleControl final : public CharacterBattleControl {
public:
    ElementCounter elementCounter;

    FIELDS(MonsterBattleControl)
};

} // namespace game
