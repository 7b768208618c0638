#pragma once

#include "engine/scene/Object.h"
#include "game/exploration/screens/BackUI.h"

namespace game {

/// Holds the list of what a role keeps when it returns to the hall.
class UIBack final : public Component {
public:
    void Show(int count) {
        backUI->LoadData(count);
        backUI->Owner()->SetActive(true);
    }
    void Hide() { backUI->Owner()->SetActive(false); }

    FIELDS(UIBack, backUI)

private:
    Ref<BackUI> backUI;
};

} // namespace game
