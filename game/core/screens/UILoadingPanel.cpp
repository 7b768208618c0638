#include "game/core/screens/UILoadingPanel.h"

#include "engine/base/Clock.h"
#include "engine/scene/Object.h"
#include "game/core/scene/GlobalVariables.h"

namespace game {

REGISTER_COMPONENTS(UILoadingPanel)

void UILoadingPanel::OnCreated() {
    reconnectButton->clicked.Add([this] {
        GlobalVariables::Instance().status = GameStatus::GS_GETSERVERLIST;
        ShowReconnectButton(false);
    });
}

void UILoadingPanel::ShowReconnectButton(bool isShow) {
    reconnectButton->Owner()->SetActive(isShow);
}

/// Hides the bar once start-up is done, so that only the picture stays behind the login screen.
void UILoadingPanel::OnFrame(float) {
    progressSlider->Owner()->SetActive(Progress() < 1 || !info_.empty());
    const int dots = 1 + static_cast<int>(Clock::RealTime()) % 3;
    infoText->text = info_.empty() ? "" : info_ + std::string(dots, '.');
}

} // namespace game
