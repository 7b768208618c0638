#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

// The two panels that may come up before the login.

namespace game {

/// Announces a required update. Its only button opens the download page.
class UICheckUpdatePanel final : public Component {
public:
    void SetURL(std::string url) { URL = std::move(url); }
    void SetInfoText(const std::string& newVersion);

    void OnCreated() override;

    FIELDS(UICheckUpdatePanel, infoText, OKButton)

private:
    Ref<Text> infoText;
    Ref<Button> OKButton;
    std::string URL;
};

/// Shows the server's bulletin over the login screen.
class UIOutterBulletinPanel final : public Component {
public:
    void SetBulletin(std::string bulletin) { bulletinText->text = std::move(bulletin); }

    void OnCreated() override;

    FIELDS(UIOutterBulletinPanel, closeButton, bulletinText)

private:
    Ref<Button> closeButton;
    Ref<Text> bulletinText;
};

} // namespace game
