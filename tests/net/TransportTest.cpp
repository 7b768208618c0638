#include "game/net/WWWMgr.h"

#include "engine/base/Log.h"
#include "game/designdata/Localization.h"
#include "game/net/AccountMessages.h"
#include "tests/base/TestFolder.h"
#include "tests/net/TestServer.h"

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
        server.Suffer(Fault::None);
        WWWMgr::SendRequest(RegisterOrLoginWithDeviceIDReqMessage());
        ASSERT_TRUE(WWWMgr::ResMsg() && WWWMgr::ResMsg()->As<RegisterOrLoginResMessage>());
        EXPECT_FALSE(WWWMgr::ErrMsg());

        server.Suffer(c.fault);
        std::string log;
        const auto listener = Log::Feed().Add([&](const LogMessage& message) { log += message.text; });
        WWWMgr::SendRequest(RegisterOrLoginWithDeviceIDReqMessage(), 0.2f);
        Log::Feed().Remove(listener);
        const MessageWithType* reply = WWWMgr::ResMsg();
        EXPECT_EQ(WWWMgr::ErrMsg(), c.error);
        EXPECT_THAT(log, HasSubstr(c.logged));
        EXPECT_EQ(reply ? int(reply->type) : noReply, c.replyType);
        EXPECT_FALSE(reply && reply->message);
    }
}

} // namespace
} // namespace game
