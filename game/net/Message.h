#pragma once

#include "game/net/MsgType.h"
#include "game/records/GlobalDefinition.h"
#include "game/records/Messages.h"

#include <concepts>

// One exchange with the server is one message each way. A message is a plain record: the names of its
// fields are the names on the wire.
//
//     UpdateNameReqMessage request;
//     request.UserID = 7;
//     request.Name = "阿九";
//     WWWMgr::SendRequest(request);

namespace game {

/// The ids of requests: 1, 3, 5 and so on.
class MsgIDGenerator {
public:
    static int NextID();
    static void Reset();
};

/// The channel and version that the game reports to the server.
struct AppVersion {
    static constexpr const char* Version = "1.0.3";
    static constexpr const char* Channel = "Android_GooglePlay";
    static constexpr const char* Country = "China";
};

/// A new request is filled with this device's details and takes the next id, whether or not it is sent.
struct BaseReqMessage : BaseMessage {
    std::string IP;
    std::string DeviceID;
    std::string DeviceModel;
    std::string DeviceName;
    int ScreenWidth = 0;
    int ScreenHeight = 0;

    BaseReqMessage();

    FIELDS_AFTER(BaseMessage, BaseReqMessage, IP, DeviceID, DeviceModel, DeviceName, ScreenWidth, ScreenHeight)
};

/// While one exists, requests created on this thread get no device details and no id. The server needs that, since it
/// fills its requests only from what the client sent.
class BlankRequests {
public:
    BlankRequests() : outer_(std::exchange(on_, true)) {}
    ~BlankRequests() { on_ = outer_; }
    BlankRequests(const BlankRequests&) = delete;
    BlankRequests& operator=(const BlankRequests&) = delete;

    static bool On() { return on_; }

private:
    static inline thread_local bool on_ = false;
    bool outer_;
};

/// The base of the requests that are answered.
template <MsgType number> struct RequestMessage : BaseReqMessage {
    static constexpr MsgType kNumber = number;

    RequestMessage() {
        ReqType = RequestType::RESP_NEED;
        Timeout = COMMON_TIMEOUT;
    }
};

/// The base of the replies that have a number of their own.
template <MsgType number> struct ReplyMessage : BaseResMessage { static constexpr MsgType kNumber = number; };

template <class Message> constexpr MsgType NumberOf = Message::kNumber;
template <> inline constexpr MsgType NumberOf<BaseResMessage> = MsgType::MT_BASE_RES;
template <> inline constexpr MsgType NumberOf<RegisterOrLoginResMessage> = MsgType::MT_REGISTER_OR_LOGIN_RES;

/// A message and its type number. For a reply that the game can't parse, the message is null.
struct MessageWithType {
    MsgType type = MsgType::MT_NONE;
    std::shared_ptr<BaseMessage> message;

    MessageWithType() = default;
    MessageWithType(MsgType number, std::shared_ptr<BaseMessage> content) : type(number), message(std::move(content)) {}
    template <std::derived_from<BaseMessage> Message> MessageWithType(Message content)
        : MessageWithType(NumberOf<Message>, std::make_shared<Message>(std::move(content))) {}

    /// Returns the message if it is of exactly this type, or null.
    template <class Message> const Message* As() const {
        return type == NumberOf<Message> ? dynamic_cast<const Message*>(message.get()) : nullptr;
    }
    /// The same, as a shared pointer.
    template <class Message> std::shared_ptr<Message> Share() const {
        return type == NumberOf<Message> ? std::dynamic_pointer_cast<Message>(message) : nullptr;
    }
};

} // namespace game
