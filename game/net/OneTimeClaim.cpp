/*
 * Sends the claim and, once an attempt has ended in a transport error, asks the server's record
 * before it accepts a failure.
 */
#include "game/net/OneTimeClaim.h"

#include "game/designdata/Localization.h"
#include "game/net/ServerReply.h"

namespace game {

bool OneTimeClaim::Send(const MessageWithType& request, const std::function<bool()>& isTakenOnServer) {
    const auto reply = AskServer(request);
    if (reply.Outcome() == ReplyOutcome::TransportError) isUnanswered_ = true;
    if (!reply && !(isUnanswered_ && isTakenOnServer())) {
        reply.ShowFailure(Localization::TEXT_CHECKNETWORK());
        return false;
    }
    // Only a success clears this, so the doubt outlasts further failed attempts.
    isUnanswered_ = false;
    return true;
}

} // namespace game
