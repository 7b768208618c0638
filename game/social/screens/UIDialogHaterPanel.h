#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"
#include "game/core/screens/Callback.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

class UIDialogHaterPanel final : public Component {
public:
    void SetInfo(std::string) { NotBuiltYet(); }
    void SetOKCallback(Callback) { NotBuiltYet(); }
    void SetOKButtonText(std::string) { NotBuiltYet(); }

    FIELDS(UIDialogHaterPanel)
};

} // namespace game
