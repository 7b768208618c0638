#pragma once

#include "game/net/Cipher.h"
#include "game/net/Message.h"

#include <functional>

// The road to the server. One request goes out, and the game waits for its reply: the frame stands still
// until it is there or the time is up. Afterwards there is either an error text or a reply:
//
//     WWWMgr::SendRequest(request);
//     if (const auto& error = WWWMgr::ErrMsg()) return ShowTip(*error);
//     if (const auto* reply = WWWMgr::ResMsg()->As<CheckUpdateResMessage>()) ...
//
// A refusal comes as the generic reply, `BaseResMessage`.

namespace game {

class WWWMgr {
public:
    static constexpr float kTimeout = 2;

    /// The address of the server, and the cipher for both directions. Both are set at start-up.
    static void SetURL(std::string url);
    static const std::string& URL();
    static void SetMsgParser(std::shared_ptr<IMessageParser> parser);
    /// Runs every tenth of a second while a reply is awaited, to show that the game still lives.
    static void SetMeanwhile(std::function<void()> meanwhile);

    static void SendRequest(const MessageWithType& request, float timeoutSeconds = kTimeout);

    /// Returns the last request, or null before the first.
    static const MessageWithType* ReqMsg();
    /// None after a success, empty before the first request.
    static const std::optional<std::string>& ErrMsg();
    /// None after a failure.
    static const MessageWithType* ResMsg();
};

} // namespace game
