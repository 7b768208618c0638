/*
 * Tries once per click to restore the TCP connection. Success hides the panel; failure shows a tip
 * and leaves the panel up for another try.
 */
#include "game/net/screens/UIReconnectPanel.h"

#include "engine/scene/ComponentType.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/net/scene/NetMgr.h"

namespace game {

REGISTER_COMPONENTS(UIReconnectPanel)

void UIReconnectPanel::OnCreated() {
    buttonReconnect->clicked.Add([this] { OnReconnectButtonClick(); });
}

void UIReconnectPanel::OnReconnectButtonClick() {
    UIManager& ui = UIManager::Inst();
    ui.ShowBusyPanel(true);
    const NetMgr* network = GlobalVariables::Instance().netMgr;
    // A missing network object or connection manager counts as a failed attempt, since the chain
    // stops at the first null.
    const bool isBack = network && network->m_ConMgr && network->m_ConMgr->ReConnectConnection(NetMgr::TCPCON_NAME);
    ui.ShowBusyPanel(false);
    if (isBack) return ui.ShowReconnectPanel(false);
    ui.ShowTipPanel(true, Localization::TEXT_RECONNECTFAILED());
}

} // namespace game
