#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

class DoorAgent;

class JigsawPanelUI final : public Component {
public:
    void ShowJigsawPanel(DoorAgent&) { NotBuiltYet(); }

    FIELDS(JigsawPanelUI)
};

} // namespace game
