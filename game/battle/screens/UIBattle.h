#pragma once

#include "engine/scene/Component.h"
#include "game/battle/screens/UIBuffIconsPanel.h"
#include "game/core/NotBuiltYet.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

class UIBattle final : public Component {
public:
    Ref<UIBuffIconsPanel> PlayerBuff, MonsterBuff;

    FIELDS(UIBattle, PlayerBuff, MonsterBuff)
};

/// The buttons of the battle, the keys to press and the opponent's HP.
inline void ShowBattleScreen(bool) {
    NotBuiltYet();
}

} // namespace game
