#include "game/net/screens/UIFeedbackPanel.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/ComponentType.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/net/WWWMgr.h"

#include <cmath>

namespace game {

REGISTER_COMPONENTS(UIFeedbackPanel)

static void Tell(std::string tip) {
    UIManager::Inst().ShowTipPanel(true, std::move(tip));
}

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
    if (content.empty()) return Tell(Localization::UI_CONTENTISEMPTY());
    if (lastSentTick != 0 && Clock::RealTime() - lastSentTick < sendInterval)
        return Tell(Format(Localization::UI_FEEDBACKFREQUENCYTOOHIGH(), sendInterval));
    Send(Trim(emailInputField->GetText()), content);
    lastSentTick = float(std::floor(Clock::RealTime()));
}

void UIFeedbackPanel::Send(const std::string& email, const std::string& content) {
    SendFeedbackReqMessage request;
    request.Email = email;
    request.Content = content;
    WWWMgr::SendRequest(request);
    if (const auto& error = WWWMgr::ErrMsg()) return Tell(*error);
    const auto* result = WWWMgr::ResMsg()->As<BaseResMessage>();
    if (!result) return Log::Warning("Unknown response!");
    Tell(result->ErrorCode == 0 ? Localization::TEXT_SENDFEEDBACKSUCCEEDED()
                                : GlobalVariables::GetServerErrorTip(*result));
}

} // namespace game
