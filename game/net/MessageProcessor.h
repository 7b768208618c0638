#pragma once

#include "engine/base/Event.h"
#include "game/net/Message.h"

// Messages as text: the number, a bar, and the message's JSON.
//
//     1|{"ErrorCode":0,"ErrorMessage":"","IntArg":0,"IntArg2":0,"MsgID":0,"ReqType":1,"Timeout":0.0}

namespace game {

struct MessageText {
    MsgType type;
    std::string_view json;

    /// Returns nothing unless the text starts with a number and a bar.
    static std::optional<MessageText> Split(std::string_view text);
};

class MessageProcessor {
public:
    /// Returns nothing if the message can't be written.
    static std::optional<std::string> MessageToBytes(const MessageWithType& message);

    /// Returns nothing for a text that is no message. A reply of an unknown type, or with invalid JSON, has a number
    /// and a null message.
    static std::optional<MessageWithType> BytesToMessage(std::string_view bytes);

    /// Returns the reply to an incoming request. The game answers none.
    static std::optional<MessageWithType> Process(const MessageWithType&) { return std::nullopt; }

    // Listeners for the messages from a persistent connection that need no answer, replies included. Any thread may
    // subscribe.

    /// A listener returns true if it has handled the message completely.
    using RespReceivedNotice = std::function<bool(const MessageWithType&)>;
    static engine::ListenerId AddListener(RespReceivedNotice listener);
    static void RemoveListener(engine::ListenerId id);
    /// Passes a message to all listeners. A heartbeat reply then enables the next heartbeat, unless the last listener
    /// returned true.
    static void ProcessMessageNeedNotResp(const MessageWithType& message);
};

} // namespace game
