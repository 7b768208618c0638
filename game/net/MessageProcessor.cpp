/*
 * Turns messages into text and back, and passes received ones to listeners. Incoming text is split
 * at its first bar, the number picks a decoder from a table, and the decoder builds the message
 * from the JSON. The table is filled once and then only read, while the listeners are shared
 * between threads and guarded by a lock. Message text goes through `HideSecrets` before it is
 * logged.
 */
#include "game/net/MessageProcessor.h"

#include "engine/base/Log.h"
#include "game/net/HaterMessages.h"
#include "game/net/HeartBeatGenerator.h"
#include "game/net/RankingMessages.h"
#include "game/net/Secrets.h"
#include "game/net/ServiceMessages.h"
#include "game/net/StoreMessages.h"
#include "game/net/TransportMessages.h"

#include <mutex>

namespace game {
namespace {

using Decoder = std::shared_ptr<BaseMessage> (*)(std::string_view json);

// Invalid JSON leaves here as a `JsonError`, which `BytesToMessage` catches.
template <class Message> std::shared_ptr<BaseMessage> Decode(std::string_view json) {
    auto message = std::make_shared<Message>();
    FromJson(json, *message);
    return message;
}

/// A saved game can be old or partial, so the login reply has a reader of its own.
template <> std::shared_ptr<BaseMessage> Decode<RegisterOrLoginResMessage>(std::string_view json) {
    return RegisterOrLoginResMessage::DeserializeFromString(json);
}

// Pairs each type's number with its decoder, so a new reply becomes readable once it is in the
// list below. Numbers must be unique, or the map keeps just one of the decoders.
template <class... Messages> std::map<MsgType, Decoder> DecodersOf() {
    return {{NumberOf<Messages>, &Decode<Messages>}...};
}

/// Returns the decoder of each message type that the game can receive.
const std::map<MsgType, Decoder>& Decoders() {
    static const auto decoders =
        DecodersOf<BaseResMessage, ByeReqMessage, EchoReqMessage, EchoResMessage, HeartbeatResMessage,
                   RegisterOrLoginResMessage, GetHatersAndNotificationsResMessage, CheckUpdateResMessage,
                   CheckBulletinResMessage, GetHaterTaskListResMessage, GetFloorRankingListResMessage,
                   GetPlayerKillCountListResMessage, GetHaterKillCountListResMessage, GetRewardHaterTaskResMessage,
                   GetRoleHaterTaskResMessage, GetPlayerBattlePowerRankingListResMessage, GetStoreVersionResMessage,
                   GetStoreDataResMessage, GetTopPlayerDataResMessage, GetGambleDataResMessage,
                   GetDailyBonusSettingsResMessage, GetDailyBonusRecordResMessage, GetLuckyWheelDataResMessage,
                   GetSystemMessagesResMessage>();
    return decoders;
}

struct RespReceivedEvent {
    std::mutex lock;
    Event<const MessageWithType&, bool&> event;
};

// Created on first use, so a listener can be added even while other static objects are being
// initialized.
RespReceivedEvent& Received() {
    static RespReceivedEvent received;
    return received;
}

} // namespace

std::optional<MessageText> MessageText::Split(std::string_view text) {
    // Only the first bar separates, since the JSON may contain more: `3|{"Name":"a|b"}` gives 3
    // and `{"Name":"a|b"}`.
    const std::size_t bar = text.find('|');
    if (bar == text.npos) return std::nullopt;
    const auto number = ParseNumber<int>(text.substr(0, bar));
    if (!number) return std::nullopt;
    // The JSON is a view into the caller's text and must not outlive it.
    return MessageText{MsgType(*number), text.substr(bar + 1)};
}

std::optional<std::string> MessageProcessor::MessageToBytes(const MessageWithType& message) {
    try {
        std::string json = ToJson(message.message);
        Log::Write(LogLevel::Log, EnumName(message.type) + " Sent, msg:" + HideSecrets(json));
        return json.insert(0, std::to_string(int(message.type)) + "|");
    } catch (const JsonError& error) {
        Log::Warning("Failed to Serialize Message! Exception:{0}", HideSecrets(error.what()));
        return std::nullopt;
    }
}

std::optional<MessageWithType> MessageProcessor::BytesToMessage(std::string_view bytes) {
    const auto text = MessageText::Split(bytes);
    if (!text) return std::nullopt;

    MessageWithType received;
    received.type = text->type;
    const auto decoder = Decoders().find(text->type);
    if (decoder == Decoders().end()) return received;

    const std::string name = EnumName(text->type);
    Log::Write(LogLevel::Log, name + " Received, msg:" + HideSecrets(text->json));
    try {
        // If the decoder throws, this assignment doesn't happen, so the caller gets the number
        // with a null message.
        received.message = decoder->second(text->json);
    } catch (const JsonError& error) {
        Log::Warning("{0} Received, Failed to Deserialize Message! msg:{1}, Exception:{2}", name,
                     HideSecrets(text->json), HideSecrets(error.what()));
    }
    return received;
}

ListenerId MessageProcessor::AddListener(RespReceivedNotice listener) {
    const std::lock_guard lock(Received().lock);
    // Each listener overwrites `handled`, so a true from one is lost if a later one returns false.
    return Received().event.Add([listener = std::move(listener)](const MessageWithType& message, bool& handled) {
        handled = listener(message);
    });
}

void MessageProcessor::RemoveListener(ListenerId id) {
    const std::lock_guard lock(Received().lock);
    Received().event.Remove(id);
}

void MessageProcessor::ProcessMessageNeedNotResp(const MessageWithType& message) {
    std::unique_lock lock(Received().lock);
    // The listeners are copied under the lock but called outside it. The mutex isn't recursive, so
    // a listener that subscribes or unsubscribes would otherwise deadlock. One that is removed
    // meanwhile can still get this message.
    const auto event = Received().event;
    lock.unlock();
    bool handled = false;
    event.Raise(message, handled);
    if (!handled && message.type == MsgType::MT_HEARTBEAT_RES) HeartBeatGenerator::enabled = true;
}

} // namespace game
