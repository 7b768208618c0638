#include "game/net/WWWMgr.h"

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
        const char* error;
        int replyType;
    } cases[] = {
        {Fault::LateReply, "Timeout", noReply},
        {Fault::ErrorStatus, "HTTP status 500", noReply},
        {Fault::Garbage, "ProcessAfterReceive Failed!", noReply},
        {Fault::WrongKey, "ProcessAfterReceive Failed!", noReply},
        {Fault::GoneInMidReply, "transfer closed", noReply},
        {Fault::UnknownType, nullptr, 999},
        {Fault::MissingMembers, nullptr, 106},
    };
    for (const auto& c : cases) {
        server.Suffer(Fault::None);
        WWWMgr::SendRequest(RegisterOrLoginWithDeviceIDReqMessage());
        ASSERT_TRUE(WWWMgr::ResMsg() && WWWMgr::ResMsg()->As<RegisterOrLoginResMessage>());
        EXPECT_FALSE(WWWMgr::ErrMsg());

        server.Suffer(c.fault);
        WWWMgr::SendRequest(RegisterOrLoginWithDeviceIDReqMessage(), 0.2f);
        const MessageWithType* reply = WWWMgr::ResMsg();
        EXPECT_EQ(WWWMgr::ErrMsg().has_value(), c.error != nullptr);
        EXPECT_THAT(WWWMgr::ErrMsg().value_or(""), HasSubstr(c.error ? c.error : ""));
        EXPECT_EQ(reply ? int(reply->type) : noReply, c.replyType);
        EXPECT_FALSE(reply && reply->message);
    }
}

} // namespace
} // namespace game
