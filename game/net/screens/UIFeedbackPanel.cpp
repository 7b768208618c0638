/*
 * Checks the feedback form, limits how often it can be sent, and reports the server's answer as a
 * tip. Refused input returns before Send, so it doesn't restart the waiting time.
 */
#include "game/net/screens/UIFeedbackPanel.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/ComponentType.h"
#include "game/core/screens/Notices.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/net/ServerReply.h"
#include "game/net/ServiceMessages.h"

#include <cmath>

namespace game {

REGISTER_COMPONENTS(UIFeedbackPanel)

void UIFeedbackPanel::OnCreated() {
    closeButton->clicked.Add(*this, [] { UIManager::Inst().ShowFeedbackPanel(false); });
    sendButton->clicked.Add(*this, [this] { OnSendButtonClick(); });
}

void UIFeedbackPanel::OnShown() {
    emailInputField->placeholder = Localization::UI_FEEDBACKEMAILTIP();
    contentInputField->placeholder = Localization::UI_FEEDBACKCONTENTTIP();
}

void UIFeedbackPanel::OnSendButtonClick() {
    const std::string content = Trim(contentInputField->GetText());
    if (content.empty()) return ShowTip(Localization::UI_CONTENTISEMPTY());
    // The 0 lets the first submission through without a wait. With 12 stored, a click at 16.5 is
    // refused, as 4.5 is less than 5, and one at 17 is accepted.
    if (lastSentTick != 0 && Clock::RealTime() - lastSentTick < sendInterval)
        return ShowTip(Format(Localization::UI_FEEDBACKFREQUENCYTOOHIGH(), sendInterval));
    Send(Trim(emailInputField->GetText()), content);
    // Set after Send whatever its outcome, so a failed submission also starts the interval. The
    // clock is read anew here, after the server has been asked.
    lastSentTick = float(std::floor(Clock::RealTime()));
}

void UIFeedbackPanel::Send(const std::string& email, const std::string& content) {
    SendFeedbackReqMessage request;
    request.Email = email;
    request.Content = content;
    if (const auto reply = AskServer(request); !reply) return reply.ShowFailure();
    ShowTip(Localization::TEXT_SENDFEEDBACKSUCCEEDED());
}

} // namespace game
