#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "game/records/Engine.h"

namespace game {

/// What the player wants to tell us, with an e-mail address for those who would like an answer.
class UIFeedbackPanel final : public Component {
public:
    /// Seconds between two letters, at least.
    static constexpr int sendInterval = 5;

    void OnCreated() override;
    void OnShown() override;

    FIELDS(UIFeedbackPanel, closeButton, sendButton, emailInputField, contentInputField)

private:
    void OnSendButtonClick();
    static void Send(const std::string& email, const std::string& content);

    Ref<Button> closeButton, sendButton;
    Ref<InputField> emailInputField, contentInputField;
    /// In whole seconds since start; 0 before the first letter.
    float lastSentTick = 0;
};

} // namespace game
