#pragma once

#include "game/net/Message.h"

namespace game {

/// Where messages of a lasting connection wait, the oldest first. Any thread may use them.
class MessageQueue {
public:
    enum class MsgQueueType : int {
        /// Received, to be handed on.
        NETWORK_READ,
        /// To be sent.
        NETWORK_WRITE,
        GAME_EVENT,
    };

    static void EnQueue(MessageWithType message, MsgQueueType type);
    /// The oldest one, taken out; none from an empty queue.
    static std::optional<MessageWithType> DeQueue(MsgQueueType type);
    /// The oldest one, left in.
    static std::optional<MessageWithType> Peek(MsgQueueType type);
    static void ClearMessageQueue(MsgQueueType type);
    static void ClearMessageQueues();
};

} // namespace game
