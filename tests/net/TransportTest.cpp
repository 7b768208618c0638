/*
 * Sends requests through WWWMgr to a TestServer in the same process and checks what the exchange
 * leaves in ErrMsg, ResMsg and the log. One test runs the server through its faults, the other
 * makes the two sides disagree about encryption.
 */
#include "game/net/WWWMgr.h"

#include "engine/base/Log.h"
#include "game/designdata/Localization.h"
#include "game/net/AccountMessages.h"
#include "game/net/ServiceMessages.h"
#include "tests/base/TestFolder.h"
#include "tests/net/TestServer.h"
#include "tests/net/Texts.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace game {
namespace {

using testing::HasSubstr;

TEST(Transport, LeavesAnErrorOrAReply) {
    const TestFolder folder;
    TestServer server;
    constexpr int noReply = 0;
    const struct {
        Fault fault;
        std::optional<std::string> error;
        int replyType;
        const char* logged = "";
    } cases[] = {
        {Fault::LateReply, "Timeout", noReply},
        {Fault::ErrorStatus, Localization::TEXT_CHECKNETWORK(), noReply, "HTTP status 500"},
        {Fault::Garbage, "ProcessAfterReceive Failed!", noReply},
        {Fault::WrongKey, "ProcessAfterReceive Failed!", noReply},
        {Fault::GoneInMidReply, Localization::TEXT_CHECKNETWORK(), noReply, "transfer closed"},
        {Fault::UnknownType, std::nullopt, 999},
        {Fault::MissingMembers, std::nullopt, 106},
    };
    for (const auto& c : cases) {
        // A good exchange comes first, so that a reply is present for the faulty one to replace; a
        // stale reply would otherwise go unnoticed. Ending the fault also wakes a server thread
        // that still holds back a late reply.
        server.Suffer(Fault::None);
        WWWMgr::SendRequest(RegisterOrLoginWithDeviceIDReqMessage());
        ASSERT_TRUE(WWWMgr::ResMsg() && WWWMgr::ResMsg()->As<RegisterOrLoginResMessage>());
        EXPECT_FALSE(WWWMgr::ErrMsg());

        server.Suffer(c.fault);
        std::string log;
        const auto listener = Log::Feed().Add([&](const LogMessage& message) { log += message.text; });
        WWWMgr::SendRequest(RegisterOrLoginWithDeviceIDReqMessage());
        Log::Feed().Remove(listener);
        const MessageWithType* reply = WWWMgr::ResMsg();
        EXPECT_EQ(WWWMgr::ErrMsg(), c.error);
        EXPECT_THAT(log, HasSubstr(c.logged));
        // A reply that was decrypted but holds no usable message keeps its type without an error:
        // the unknown type leaves 999, the missing members leave 106. With the other faults there
        // is no reply at all and noReply stands in for its type.
        EXPECT_EQ(reply ? int(reply->type) : noReply, c.replyType);
        EXPECT_FALSE(reply && reply->message);
    }
}

TEST(Transport, AWrongKeyIsNamedOnceInTheLogOfTheGameAndOfTheServer) {
    const TestFolder folder;
    const TestServer server;
    LoadTexts();
    std::vector<std::string> warnings;
    const auto listener = Log::Feed().Add([&](const LogMessage& message) {
        if (message.level == LogLevel::Warning) warnings.push_back(message.text);
    });
    // The server finds no message in it, as with another key.
    WWWMgr::SetMsgParser(std::make_shared<UnEncryptedMessageParser>());
    // Three failures may give just two warnings, one from each side, so repeated attempts must not
    // fill the log.
    for (int attempt = 0; attempt < 3; ++attempt) WWWMgr::SendRequest(CheckServerStatusReqMessage());
    EXPECT_THAT(WWWMgr::ErrMsg().value(), HasSubstr("key"));
    Log::Deliver();
    Log::Feed().Remove(listener);
    EXPECT_THAT(warnings, testing::ElementsAre(HasSubstr("QUILLFEN_CIPHER_KEY"), HasSubstr("QUILLFEN_CIPHER_KEY")));
    for (const std::string& warning : warnings)
        EXPECT_THAT(warning, testing::Not(HasSubstr(KeyGenerator::GetDefaultKey())));
}

} // namespace
} // namespace game
