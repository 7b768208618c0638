#pragma once

#include "game/net/Message.h"

namespace game {

/// The message queues of a persistent connection. They are thread-safe. Calls with an unknown type do nothing.
class MessageQueue {
public:
    enum class MsgQueueType : int {
        /// Received messages that wait to be dispatched.
        NETWORK_READ,
        /// Messages that wait to be sent.
        NETWORK_WRITE,
        GAME_EVENT,
    };

    static void EnQueue(MessageWithType message, MsgQueueType type);
    /// Removes and returns the oldest message, or nothing if the queue is empty.
    static std::optional<MessageWithType> DeQueue(MsgQueueType type);
    /// Returns the oldest message without removing it.
    static std::optional<MessageWithType> Peek(MsgQueueType type);
    static void ClearMessageQueue(MsgQueueType type);
    static void ClearMessageQueues();
};

} // namespace game
