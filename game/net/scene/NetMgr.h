#pragma once

#include "engine/scene/Component.h"
#include "game/net/ConnectionManager.h"
#include "game/net/MsgTimer.h"

namespace game {

/// Moves messages between the queues and the persistent connection once a frame, and sends heartbeats. Nothing is sent
/// or received until InitNetwork has been called and "TCPCON" is connected.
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
    void DispatchMessages();
};

} // namespace game
