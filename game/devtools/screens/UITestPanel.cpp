/*
 * Makes the panel's button play a skippable ad through the AdsManager on the same object, if there
 * is one.
 */
#include "game/devtools/screens/UITestPanel.h"

#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "game/stores/scene/AdsManager.h"

namespace game {

REGISTER_COMPONENTS(UITestPanel)

void UITestPanel::OnCreated() {
    AdsManager* adsMgr = Owner()->Get<AdsManager>();
    if (!adsMgr) return;
    Owner()->Find("Button")->Get<Button>()->clicked.Add(*adsMgr, [adsMgr] { adsMgr->ShowSkippableAds(); });
}

} // namespace game
