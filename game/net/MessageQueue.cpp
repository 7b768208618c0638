/*
 * Holds three independent first-in, first-out queues. Each has its own lock, so a thread that
 * fills one doesn't hold up a thread that drains another.
 */
#include "game/net/MessageQueue.h"

#include <array>
#include <deque>
#include <mutex>

namespace game {
namespace {

struct Queue {
    std::mutex lock;
    std::deque<MessageWithType> messages;
};

/// Returns null for an unknown type.
Queue* QueueOf(MessageQueue::MsgQueueType type) {
    static std::array<Queue, 3> queues;
    // A negative type becomes a huge index here, so the one comparison below rejects it as well as
    // 3 and above.
    const auto index = std::size_t(type);
    return index < queues.size() ? &queues[index] : nullptr;
}

} // namespace

void MessageQueue::EnQueue(MessageWithType message, MsgQueueType type) {
    Queue* queue = QueueOf(type);
    if (!queue) return;
    const std::lock_guard lock(queue->lock);
    queue->messages.push_back(std::move(message));
}

std::optional<MessageWithType> MessageQueue::DeQueue(MsgQueueType type) {
    Queue* queue = QueueOf(type);
    if (!queue) return std::nullopt;
    const std::lock_guard lock(queue->lock);
    if (queue->messages.empty()) return std::nullopt;
    // Taken out first, because `pop_front` destroys the element.
    const MessageWithType oldest = std::move(queue->messages.front());
    queue->messages.pop_front();
    return oldest;
}

std::optional<MessageWithType> MessageQueue::Peek(MsgQueueType type) {
    Queue* queue = QueueOf(type);
    if (!queue) return std::nullopt;
    const std::lock_guard lock(queue->lock);
    // The result is a copy made under the lock, so it stays valid if another thread removes the
    // original. Both share the same message object.
    return queue->messages.empty() ? std::nullopt : std::optional(queue->messages.front());
}

void MessageQueue::ClearMessageQueue(MsgQueueType type) {
    Queue* queue = QueueOf(type);
    if (!queue) return;
    const std::lock_guard lock(queue->lock);
    queue->messages.clear();
}

// Locks one queue at a time, so a cleared queue can fill again before the last one is cleared.
void MessageQueue::ClearMessageQueues() {
    for (const auto type : {MsgQueueType::NETWORK_READ, MsgQueueType::NETWORK_WRITE, MsgQueueType::GAME_EVENT})
        ClearMessageQueue(type);
}

} // namespace game
