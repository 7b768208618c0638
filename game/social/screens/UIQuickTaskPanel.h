#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

class UIQuickTaskPanel final : public Component {
public:
    void ShowQuickTaskPanel() { NotBuiltYet(); }
    void HideQuickTaskPanel() { NotBuiltYet(); }

    FIELDS(UIQuickTaskPanel)
};

} // namespace game
