/*
 * Adds up how long each request has waited, and forgets the late ones before reporting them.
 */
#include "game/net/MsgTimer.h"

namespace game {

const MessageWithType* MsgTimer::Find(int msgID) const {
    const auto found = waiting_.find(msgID);
    return found == waiting_.end() ? nullptr : &found->second.message;
}

void MsgTimer::Advance(float seconds) {
    std::vector<MessageWithType> late;
    for (auto& [id, request] : waiting_) {
        request.seconds += seconds;
        if (request.seconds >= request.message.message->Timeout) late.push_back(request.message);
    }
    // Done for all before the first report, so a listener can add a request again without losing
    // it here.
    for (const MessageWithType& request : late) RemoveMsg(request.message->MsgID);
    for (const MessageWithType& request : late) TimeoutEvent.Raise(request);
}

} // namespace game
