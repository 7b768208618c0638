/*
 * Wires the buttons of two notices: one opens the download page, the other hides its own panel.
 * The address is read at the click, so SetURL may be called after OnCreated.
 */
#include "game/net/screens/StartNotices.h"

#include "engine/base/Browser.h"
#include "engine/base/Text.h"
#include "engine/scene/Object.h"
#include "game/designdata/Localization.h"

namespace game {

REGISTER_COMPONENTS(UICheckUpdatePanel, UIOutterBulletinPanel)

void UICheckUpdatePanel::OnCreated() {
    infoText->text.clear();
    OKButton->clicked.Add(*this, [this] { OpenInBrowser(URL); });
}

void UICheckUpdatePanel::SetInfoText(const std::string& newVersion) {
    infoText->text = Format(Localization::UI_NEWVERSION(), newVersion);
}

void UIOutterBulletinPanel::OnCreated() {
    closeButton->clicked.Add(*this, [this] { Owner()->SetActive(false); });
}

} // namespace game
