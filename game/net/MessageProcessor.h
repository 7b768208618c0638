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

    /// None where there is no bar or no number before it.
    static std::optional<MessageText> Split(std::string_view text);
};

class MessageProcessor {
public:
    /// None when the message can't be written.
    static std::optional<std::string> MessageToBytes(const MessageWithType& message);

    /// None for what is no message text. A reply of a kind that the game doesn't know, or whose JSON is
    /// broken, has a number and no message.
    static std::optional<MessageWithType> BytesToMessage(std::string_view bytes);

    /// Returns the answer to a message that asks for one. The game has none to give.
    static std::optional<MessageWithType> Process(const MessageWithType&) { return std::nullopt; }

    // What a lasting connection brings without having been asked. Any thread may subscribe.

    /// True for a message that needs nobody else.
    using RespReceivedNotice = std::function<bool(const MessageWithType&)>;
    static engine::ListenerId AddListener(RespReceivedNotice listener);
    static void RemoveListener(engine::ListenerId id);
    /// Hands a message to all listeners; the last one's answer counts.
    static void ProcessMessageNeedNotResp(const MessageWithType& message);
};

} // namespace game
