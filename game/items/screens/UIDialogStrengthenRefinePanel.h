#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

class UIDialogStrengthenRefinePanel final : public Component {
public:
    FIELDS(UIDialogStrengthenRefinePanel)
};

} // namespace game
