#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"
#include "game/core/screens/UIManager.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

class UIRightTabPanel final : public Component {
public:
    void EnablePutInButton(bool) { NotBuiltYet(); }
    void EnableWeaponButton(bool) { NotBuiltYet(); }
    void ShowUseButton(bool) { NotBuiltYet(); }
    void ShowPackUpButton(bool) { NotBuiltYet(); }
    void UpdateCoin() { NotBuiltYet(); }
    void SetPanelType(PanelType, bool) { NotBuiltYet(); }

    FIELDS(UIRightTabPanel)
};

} // namespace game
