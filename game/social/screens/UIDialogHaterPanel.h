#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/core/screens/Callback.h"
#include "game/records/Engine.h"

namespace game {

/// The message that a role has become a hater. It stays until its callback hides it.
class UIDialogHaterPanel final : public Component {
public:
    void SetInfo(std::string info) { infoText->text = std::move(info); }
    void SetOKCallback(Callback callback) { okCallback_ = std::move(callback); }
    void SetOKButtonText(std::string text) { OkText->text = std::move(text); }

    void OnCreated() override;

    FIELDS(UIDialogHaterPanel, infoText, OkButton, OkText)

private:
    Ref<Text> infoText, OkText;
    Ref<Button> OkButton;
    Callback okCallback_;
};

} // namespace game
