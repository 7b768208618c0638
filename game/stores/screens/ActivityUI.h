#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Object.h"
#include "game/core/NotBuiltYet.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

class ActivityUI final : public Component {
public:
    /// The window itself.
    Ref<Object> ActivityPanelUI;
    void LoadSignData() { NotBuiltYet(); }

    FIELDS(ActivityUI, ActivityPanelUI)
};

} // namespace game
