#pragma once

#include "engine/ui/Button.h"
#include "game/records/Engine.h"

namespace game {

/// Asks whether to pay with experience for the next level. It stays open, so that the player can buy another.
class UILevelUpPanel : public Component {
public:
    FIELDS(UILevelUpPanel, buttonOK, buttonCancel)

    void OnCreated() override;

private:
    static void LevelUp();

    Ref<Button> buttonOK, buttonCancel;
};

} // namespace game
