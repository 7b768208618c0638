#include "game/social/screens/UIDialogHaterPanel.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UIDialogHaterPanel)

void UIDialogHaterPanel::OnCreated() {
    OkButton->clicked.Add(*this, [this] {
        // A copy, because the callback may replace itself.
        if (const Callback callback = okCallback_) callback();
    });
}

} // namespace game
