#pragma once

#include "game/net/Message.h"

// Sends a request and reads its reply in the three steps that all callers need: did it arrive, was it refused,
// is it the expected message?
//
//     const auto reply = AskServer<GetFloorRankingListResMessage>(request);
//     if (!reply) return reply.ShowFailure(Localization::TEXT_CHECKNETWORK());
//     Show(reply->List);
//
// Without a template argument the generic reply is expected, which succeeds with `ErrorCode` 0. Any other expected
// message succeeds by arriving: the server refuses with the generic reply in its place. The call blocks the frame
// like WWWMgr::SendRequest.

namespace game {

/// Returns the reason for a refusal in the words that players read.
std::string GetServerErrorTip(const BaseResMessage& refusal);

enum class ReplyOutcome { Success, TransportError, Refused, Unexpected };

/// How a request ended, whatever reply was expected.
class ReplyStatus {
public:
    explicit operator bool() const { return outcome_ == ReplyOutcome::Success; }
    ReplyOutcome Outcome() const { return outcome_; }
    /// Returns the code of a refusal, and 0 for any other outcome.
    int ErrorCode() const { return errorCode_; }

    /// Shows the transport's error or the reason for the refusal as a tip. An unexpected reply is only logged.
    void ShowFailure() const;
    /// Shows the reason for a refusal as a tip, and `otherwise` for any other failure, which is logged.
    void ShowFailure(const std::string& otherwise) const;
    void LogFailure() const;

protected:
    ReplyStatus(const MessageWithType& request, MsgType expected);

    /// Null unless the request succeeded.
    std::shared_ptr<BaseMessage> message_;

private:
    ReplyOutcome outcome_ = ReplyOutcome::Unexpected;
    int errorCode_ = 0;
    std::string problem_ = "Unknown response!";
};

template <class Reply> class ServerReply : public ReplyStatus {
public:
    explicit ServerReply(const MessageWithType& request) : ReplyStatus(request, NumberOf<Reply>) {}

    /// Returns the message, or null after a failure.
    std::shared_ptr<Reply> Share() const { return std::static_pointer_cast<Reply>(message_); }
    Reply* operator->() const { return static_cast<Reply*>(message_.get()); }
    Reply& operator*() const { return *operator->(); }
};

template <class Reply = BaseResMessage> ServerReply<Reply> AskServer(const MessageWithType& request) {
    return ServerReply<Reply>(request);
}

} // namespace game
