#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "game/records/Engine.h"

namespace game {

/// The feedback form, with an optional e-mail address for an answer.
class UIFeedbackPanel final : public Component {
public:
    /// The minimum number of seconds between two submissions.
    static constexpr int sendInterval = 5;

    void OnCreated() override;
    void OnShown() override;

    FIELDS(UIFeedbackPanel, closeButton, sendButton, emailInputField, contentInputField)

private:
    void OnSendButtonClick();
    static void Send(const std::string& email, const std::string& content);

    Ref<Button> closeButton, sendButton;
    Ref<InputField> emailInputField, contentInputField;
    /// The time of the last submission in whole seconds since start, or 0 before the first.
    float lastSentTick = 0;
};

} // namespace game
