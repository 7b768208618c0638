/*
 * Sends a request and sorts what WWWMgr then holds into one outcome, with the text for a tip or
 * the log. The error and the reply are read from WWWMgr right after the send, before another
 * request can replace them.
 */
#include "game/net/ServerReply.h"

#include "engine/base/Log.h"
#include "game/designdata/Localization.h"
#include "game/designdata/rows/SystemRows.h"
#include "game/net/WWWMgr.h"
#include "game/records/GameNews.h"

namespace game {

std::string GetServerErrorTip(const BaseResMessage& refusal) {
    const ServerErrorTips_ServerErrorTips* row = ServerErrorTips_ServerErrorTips::GetData(refusal.ErrorCode);
    // The localized text comes first, then the server's own message, and the bare code if both are
    // empty.
    if (row && !LocalizationMgr::Get(row->Term).empty()) return LocalizationMgr::Get(row->Term);
    return refusal.ErrorMessage.empty() ? ToText(refusal.ErrorCode) : refusal.ErrorMessage;
}

ReplyStatus::ReplyStatus(const MessageWithType& request, MsgType expected) {
    WWWMgr::SendRequest(request);
    if (const auto& error = WWWMgr::ErrMsg()) {
        outcome_ = ReplyOutcome::TransportError;
        problem_ = *error;
        return;
    }
    const MessageWithType& reply = *WWWMgr::ResMsg();
    const auto* generic = reply.As<BaseResMessage>();
    // A generic reply in place of another expected message is a refusal even with ErrorCode 0, so
    // test the outcome and not the code.
    if (generic && (generic->ErrorCode != 0 || reply.type != expected)) {
        outcome_ = ReplyOutcome::Refused;
        errorCode_ = generic->ErrorCode;
        problem_ = GetServerErrorTip(*generic);
    } else if (reply.type == expected && reply.message) {
        // If this branch isn't taken either, the outcome stays Unexpected and problem_ keeps its
        // initial text.
        outcome_ = ReplyOutcome::Success;
        message_ = reply.message;
    }
}

void ReplyStatus::ShowFailure() const {
    if (outcome_ == ReplyOutcome::Unexpected) return LogFailure();
    News().Tip.Raise(problem_);
}

void ReplyStatus::ShowFailure(const std::string& otherwise) const {
    if (outcome_ == ReplyOutcome::Refused) return ShowFailure();
    LogFailure();
    News().Tip.Raise(otherwise);
}

void ReplyStatus::LogFailure() const {
    Log::Warning("{0}", problem_);
}

} // namespace game
