/*
 * Each struct names its own fields after those of its base, and carries the message number in
 * kNumber or, for the echo reply, through the ReplyMessage template. The two heartbeats derive
 * from BaseMessage directly.
 */
#pragma once

#include "game/net/Message.h"
#include "game/records/GlobalDefinition.h"

// The messages that keep a persistent connection alive.

namespace game {

struct ByeReqMessage : BaseReqMessage {
    static constexpr MsgType kNumber = MsgType::MT_BYE_REQ;

    FIELDS_AFTER(BaseReqMessage, ByeReqMessage)
};

struct EchoReqMessage : BaseReqMessage {
    static constexpr MsgType kNumber = MsgType::MT_ECHO_REQ;

    std::optional<std::string> Message;

    FIELDS_AFTER(BaseReqMessage, EchoReqMessage, Message)
};

struct EchoResMessage : ReplyMessage<MsgType::MT_ECHO_RES> {
    std::optional<std::string> Message;

    FIELDS_AFTER(BaseResMessage, EchoResMessage, Message)
};

/// A heartbeat carries no device details.
struct HeartbeatReqMessage : BaseMessage {
    static constexpr MsgType kNumber = MsgType::MT_HEARTBEAT_REQ;

    std::string Info = "HeartBeat";

    HeartbeatReqMessage() {
        // Marks the heartbeat as expecting an answer and gives it its own timeout, so that whoever
        // creates one needs to set neither. NetMgr doesn't pass received messages of this type to
        // its listeners.
        ReqType = RequestType::RESP_NEED;
        Timeout = HEARTBEAT_TIMEOUT;
    }

    FIELDS_AFTER(BaseMessage, HeartbeatReqMessage, Info)
};

struct HeartbeatResMessage : BaseMessage {
    static constexpr MsgType kNumber = MsgType::MT_HEARTBEAT_RES;

    std::string Info = "HeartBeat";

    FIELDS_AFTER(BaseMessage, HeartbeatResMessage, Info)
};

} // namespace game
