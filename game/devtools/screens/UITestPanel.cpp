#include "game/devtools/screens/UITestPanel.h"

#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "game/stores/scene/AdsManager.h"

namespace game {

REGISTER_COMPONENTS(UITestPanel)

void UITestPanel::OnCreated() {
    Owner()->Find("Button")->Get<Button>()->clicked.Add(*this,
                                                        [this] { Owner()->Get<AdsManager>()->ShowSkippableAds(); });
}

} // namespace game
