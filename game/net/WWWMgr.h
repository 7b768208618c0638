#pragma once

#include "game/net/Cipher.h"
#include "game/net/Message.h"

#include <functional>

// Sends requests to the server over HTTP. A request blocks the frame until its reply arrives or it times out.
// Afterwards there is either an error text or a reply:
//
//     WWWMgr::SendRequest(request);
//     if (const auto& error = WWWMgr::ErrMsg()) return ShowTip(*error);
//     if (const auto* reply = WWWMgr::ResMsg()->As<CheckUpdateResMessage>()) ...
//
// A refusal comes as the generic reply, `BaseResMessage`.

namespace game {

class WWWMgr {
public:
    /// How long a request may take. Tests and tours allow more, since a busy machine needs it.
    static inline float timeoutSeconds = 2;

    /// The address of the server, and the cipher for both directions. Both are set at start-up.
    static void SetURL(std::string url);
    static const std::string& URL();
    static void SetMsgParser(std::shared_ptr<IMessageParser> parser);
    /// Sets a callback that runs every tenth of a second while a request blocks, to animate the busy indicator.
    static void SetWaitCallback(std::function<void()> meanwhile);

    static void SendRequest(const MessageWithType& request);

    /// Returns the last request, or null before the first.
    static const MessageWithType* ReqMsg();
    /// Returns the last request's error: nothing after a success, and an empty text before the first request.
    static const std::optional<std::string>& ErrMsg();
    /// Returns the last reply, or null after a failure.
    static const MessageWithType* ResMsg();
};

} // namespace game
