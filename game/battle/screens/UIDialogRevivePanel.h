#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"
#include "game/core/screens/Callback.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

class UIDialogRevivePanel final : public Component {
public:
    void SetReviveCallback(Callback) { NotBuiltYet(); }
    void SetHaterCallback(Callback) { NotBuiltYet(); }
    void SetHaterWithTaskCallback(Callback) { NotBuiltYet(); }

    FIELDS(UIDialogRevivePanel)
};

} // namespace game
