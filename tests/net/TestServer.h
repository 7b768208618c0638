#pragma once

#include "engine/base/Crypto.h"
#include "game/net/Cipher.h"
#include "game/net/NetSettings.h"
#include "game/net/WWWMgr.h"
#include "server/GameServer.h"

#include <condition_variable>

// For tests: the game's server on a free port, with the game connected to it. Its database is in the game's data
// folder, so a test needs a TestFolder first:
//
//     TestFolder folder;
//     TestServer server;
//     server.Answer(MsgType::MT_CHECK_UPDATE_REQ, update);  // always this to one kind of request
//     server.Suffer(Fault::GoneInMidReply);                 // from now on, until Fault::None
//
// A test program that uses it links the library `server`.

namespace game {

enum class Fault {
    None,
    /// The reply is held back until the fault ends, for at most 5 seconds.
    LateReply,
    ErrorStatus,
    Garbage,
    WrongKey,
    UnknownType,
    MissingMembers,
    GoneInMidReply,
};

class TestServer {
public:
    TestServer() {
        NetSettings settings;
        settings.Host = "127.0.0.1";
        settings.Port = listener_.Port();
        settings.CipherKey = "0123456789abcdef";
        NetSettings::Use(settings);
        Suffer(Fault::None);
    }
    ~TestServer() { Suffer(Fault::None); }

    void Suffer(Fault fault) {
        // A late reply is soon given up. Any other has the time that a busy machine needs.
        WWWMgr::timeoutSeconds = fault == Fault::LateReply ? 0.2f : 60;
        const std::lock_guard lock(mutex_);
        fault_ = fault;
        changed_.notify_all();
    }

    void Answer(MsgType request, const MessageWithType& reply) {
        const std::lock_guard lock(mutex_);
        replies_[request] = std::to_string(int(reply.type)) + "|" + ToJson(reply.message);
    }

    /// Returns the type of the last request since the previous call, or MT_NONE if there was none.
    MsgType TakeLastRequest() {
        const std::lock_guard lock(mutex_);
        return std::exchange(lastRequest_, MsgType::MT_NONE);
    }
    /// Returns the JSON of the last request.
    std::string LastText() {
        const std::lock_guard lock(mutex_);
        return lastText_;
    }

private:
    static std::string Cipher(const std::string& text) {
        return AESEncryptedMessageParser::EncryptWithDefaultKey(text).value();
    }

    server::HttpAnswer AnswerOrFail(const std::string& body) {
        server::HttpAnswer answer = logic_.Answer(body);
        std::unique_lock lock(mutex_);
        const std::string request = AESEncryptedMessageParser::DecryptWithDefaultKey(body).value_or("0|");
        const MessageText message = MessageText::Split(request).value_or(MessageText{});
        lastRequest_ = message.type;
        lastText_ = message.json;
        const auto prepared = replies_.find(lastRequest_);
        if (prepared != replies_.end()) answer.body = Cipher(prepared->second);

        switch (fault_) {
        case Fault::None:
            break;
        case Fault::LateReply:
            changed_.wait_for(lock, std::chrono::seconds(5), [this] { return fault_ != Fault::LateReply; });
            break;
        case Fault::ErrorStatus:
            answer.status = 500;
            break;
        case Fault::Garbage:
            answer.body = "<html>Nobody plays here</html>";
            break;
        case Fault::WrongKey: {
            const std::string otherKey = "fedcba9876543210";
            answer.body = engine::ToBase64(engine::EncryptAes("1|{}", otherKey, otherKey).value());
            break;
        }
        case Fault::UnknownType:
            answer.body = Cipher("999|{}");
            break;
        case Fault::MissingMembers: {
            const std::string text = AESEncryptedMessageParser::DecryptWithDefaultKey(answer.body).value();
            answer.body = Cipher(engine::Split(text, '|').front() + "|{}");
            break;
        }
        case Fault::GoneInMidReply:
            answer.breaksOff = true;
            break;
        }
        return answer;
    }

    std::mutex mutex_;
    std::condition_variable changed_;
    Fault fault_ = Fault::None;
    std::map<MsgType, std::string> replies_;
    MsgType lastRequest_ = MsgType::MT_NONE;
    std::string lastText_;
    server::GameLogic logic_;
    server::Listener listener_{"127.0.0.1", 0, [this](const std::string& body) { return AnswerOrFail(body); }};
};

} // namespace game
