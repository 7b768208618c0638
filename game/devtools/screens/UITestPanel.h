#pragma once

#include "engine/scene/Component.h"
#include "game/records/Engine.h"

// A developer's panel with one button that plays a skippable video ad. The game never shows it.

namespace game {

class UITestPanel final : public Component {
public:
    FIELDS(UITestPanel)

    void OnCreated() override;
};

} // namespace game
