#pragma once

#include "engine/scene/Component.h"
#include "game/net/ConnectionManager.h"
#include "game/net/MsgTimer.h"

namespace game {

/// Moves messages between the queues and the lasting connection, once a frame, and keeps it alive. It does
/// so when somebody has called InitNetwork and connected "TCPCON".
class NetMgr final : public Component {
public:
    static constexpr const char* TCPCON_NAME = "TCPCON";

    std::unique_ptr<ConnectionManager> m_ConMgr;
    std::unique_ptr<MsgTimer> m_MsgTimer;
    std::string m_IP;
    int m_Port = 0;

    void InitNetwork();

    void OnCreated() override;
    void OnFrame(float seconds) override;
    void OnDestroyed() override;

    FIELDS(NetMgr, m_IP, m_Port)

private:
    void ReceiveMessages();
    void SendMessages();
    void HandOnMessages();
};

} // namespace game
