#pragma once

#include "engine/base/Event.h"
#include "game/net/Message.h"

namespace game {

/// Tracks the requests that wait for a reply, and reports those that time out.
class MsgTimer {
public:
    Event<const MessageWithType&> TimeoutEvent;

    void AddMsg(const MessageWithType& request) { waiting_[request.message->MsgID] = {request, 0}; }
    void RemoveMsg(int msgID) { waiting_.erase(msgID); }
    /// Returns null if no such request is waiting.
    const MessageWithType* Find(int msgID) const;
    void Advance(float seconds);
    void ClearTimeoutEvents() { TimeoutEvent.Clear(); }

private:
    struct Request {
        MessageWithType message;
        float seconds = 0;
    };

    std::map<int, Request> waiting_;
};

} // namespace game
