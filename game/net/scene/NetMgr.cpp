/*
 * Drives the persistent connection from the frame loop. If the connection exists, a frame first
 * moves received data into the read queue and waiting messages into the send buffer. It then
 * queues a heartbeat if one is due, hands the read queue to the listeners and advances the timeout
 * timer. Before InitNetwork the null checks skip the connection and the timer, but heartbeats and
 * dispatching still run.
 */
#include "game/net/scene/NetMgr.h"

#include "engine/scene/ComponentType.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/net/HeartBeatGenerator.h"
#include "game/net/MessageProcessor.h"
#include "game/net/MessageQueue.h"

namespace game {

REGISTER_COMPONENTS(NetMgr)

using enum MessageQueue::MsgQueueType;

void NetMgr::OnCreated() {
    GlobalVariables::Instance().netMgr = this;
}

// Calling this again replaces the connection manager and the timer, and drops whatever is still in
// either queue.
void NetMgr::InitNetwork() {
    m_ConMgr = std::make_unique<ConnectionManager>();
    m_MsgTimer = std::make_unique<MsgTimer>();
    m_MsgTimer->TimeoutEvent.Add([](const MessageWithType&) {
        UIManager::Inst().ShowBusyPanel(false);
        UIManager::Inst().ShowReconnectPanel(true);
    });
    MessageQueue::ClearMessageQueue(NETWORK_READ);
    MessageQueue::ClearMessageQueue(NETWORK_WRITE);
}

void NetMgr::OnFrame(float seconds) {
    if (m_ConMgr && m_ConMgr->Find(TCPCON_NAME)) {
        ReceiveMessages();
        SendMessages();
    }
    // This comes after SendMessages, so a heartbeat leaves in the next frame at the earliest.
    if (auto heartbeat = HeartBeatGenerator::Poll()) {
        MessageQueue::EnQueue(std::move(*heartbeat), NETWORK_WRITE);
        HeartBeatGenerator::enabled = false;
    }
    DispatchMessages();
    if (m_MsgTimer) m_MsgTimer->Advance(seconds);
}

void NetMgr::ReceiveMessages() {
    // Only a missing value ends the loop. Data that doesn't decode to a message is skipped, and
    // what follows it is still read.
    while (const auto data = m_ConMgr->RecvData(TCPCON_NAME)) {
        auto message = MessageProcessor::BytesToMessage(*data);
        if (message && message->message) MessageQueue::EnQueue(std::move(*message), NETWORK_READ);
    }
}

/// A message that doesn't fit into the send buffer stays at the head of the queue. One that can't be encoded is
/// dropped.
void NetMgr::SendMessages() {
    while (const auto message = MessageQueue::Peek(NETWORK_WRITE)) {
        const auto data = MessageProcessor::MessageToBytes(*message);
        // Returning before DeQueue also holds back later messages, even ones that would fit, so
        // the order is kept.
        if (data && m_ConMgr->SendData(TCPCON_NAME, *data) < 1) return;
        MessageQueue::DeQueue(NETWORK_WRITE);
    }
}

/// Passes received messages to the listeners, except those that ask the game for an answer.
void NetMgr::DispatchMessages() {
    while (const auto message = MessageQueue::DeQueue(NETWORK_READ)) {
        // The message has already left the queue, so skipping it here drops it.
        if (message->message->ReqType == RequestType::RESP_NEED) continue;
        if (m_MsgTimer) m_MsgTimer->RemoveMsg(message->message->MsgID);
        MessageProcessor::ProcessMessageNeedNotResp(*message);
    }
}

void NetMgr::OnDestroyed() {
    if (m_ConMgr) m_ConMgr->RemoveConnection(TCPCON_NAME);
}

} // namespace game
