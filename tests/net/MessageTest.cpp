#include "game/net/MessageProcessor.h"

#include "engine/base/Device.h"
#include "engine/base/Log.h"
#include "game/net/AccountMessages.h"
#include "game/net/Cipher.h"
#include "game/net/HaterMessages.h"
#include "game/net/Secrets.h"
#include "game/net/ServiceMessages.h"
#include "game/net/StoreMessages.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace game {
namespace {

using testing::HasSubstr;
using testing::Not;

class MessageTest : public testing::Test {
protected:
    MessageTest() {
        Device::Pretend(DeviceInfo{"10.0.0.2", "secret-id", "Model", "Name \"1\"", 1280, 720, "zh_CN"});
        MsgIDGenerator::Reset();
        listener = Log::Feed().Add([this](const LogMessage& message) { logged += message.text + "\n"; });
    }
    ~MessageTest() override {
        Log::Feed().Remove(listener);
        Device::Pretend({});
    }

    std::string logged;

private:
    ListenerId listener;
};

TEST_F(MessageTest, WritesARequest) {
    UpdateNameReqMessage request;
    request.UserID = 7;
    request.Name = "阿|九";
    EXPECT_EQ(MessageProcessor::MessageToBytes(request),
              "108|{\"UserID\":7,\"Name\":\"阿|九\",\"IP\":\"10.0.0.2\",\"DeviceID\":\"secret-id\","
              "\"DeviceModel\":\"Model\",\"DeviceName\":\"Name \\\"1\\\"\",\"ScreenWidth\":1280,\"ScreenHeight\":720,"
              "\"MsgID\":1,\"ReqType\":0,\"Timeout\":5.0}");
    EXPECT_THAT(logged, HasSubstr("MT_UPDATE_NAME_REQ Sent, msg:{\"UserID\":7,"));
    EXPECT_THAT(logged, Not(HasSubstr("secret-id")));

    EXPECT_EQ(LoginWithTokenReqMessage().MsgID, 3);
    EXPECT_THAT(*MessageProcessor::MessageToBytes(LoginWithTokenReqMessage()), HasSubstr("\"Token\":null"));
    EXPECT_THAT(*MessageProcessor::MessageToBytes(SocialAccountWhetherExistsReqMessage()),
                HasSubstr("\"ReqType\":1,\"Timeout\":0.0"));
}

TEST_F(MessageTest, ReadsReplies) {
    const struct {
        const char* text;
        int type;
        bool hasMessage;
        const char* logged;
    } cases[] = {
        {"1|{}", 1, true, "MT_BASE_RES Received, msg:{}"},
        {"116|{\"url\":\"a|b\",\"more\":[]}", 116, true, ""},
        {"116|no json", 116, false, "MT_CHECK_UPDATE_RES Received, Failed to Deserialize Message! msg:no json, "},
        {"116|{\"ShouldUpdate\":null}", 116, false, "Failed to Deserialize"},
        {"106|{\"UserID\":1}", 106, false, ""},
        {"110|{}", 110, false, ""},
        {"999|{}", 999, false, ""},
    };
    for (const auto& c : cases) {
        logged.clear();
        const auto reply = MessageProcessor::BytesToMessage(c.text);
        ASSERT_TRUE(reply) << c.text;
        EXPECT_EQ(int(reply->type), c.type);
        EXPECT_EQ(reply->message != nullptr, c.hasMessage) << c.text;
        EXPECT_THAT(logged, HasSubstr(c.logged));
    }
    for (const char* text : {"", "{}", "|{}", "one|{}"}) EXPECT_FALSE(MessageProcessor::BytesToMessage(text)) << text;

    const auto update = MessageProcessor::BytesToMessage("116|{\"url\":\"a|b\"}");
    EXPECT_EQ(update->As<CheckUpdateResMessage>()->URL, "a|b");
    EXPECT_FALSE(update->As<BaseResMessage>());

    const auto tasks = MessageProcessor::BytesToMessage("128|{\"HasTask\":true}");
    EXPECT_TRUE(tasks->As<GetHaterTaskListResMessage>()->HasTask);

    const auto bonus = MessageProcessor::BytesToMessage("159|{\"Bonus\":[[{\"ID\":0,\"Num\":50}],[]]}");
    EXPECT_EQ(bonus->As<GetDailyBonusSettingsResMessage>()->Bonus.at(0).at(0).Num, 50);
}

TEST(GetMD5, LeavesOutLeadingZeros) {
    EXPECT_EQ(GetMD5("secret"), "9433e1853385270b51511571e35eeca");
}

TEST(Secrets, AreHiddenInSoundAndBrokenMessages) {
    const struct {
        const char* text;
        const char* shown;
    } cases[] = {
        {R"({"Token":"se\"cret\\","UserID":7})", R"({"Token":***","UserID":7})"},
        {R"({"password" : "secret", "DEVICEID":null})", R"({"password" : ***", "DEVICEID":***})"},
        {R"({"Log":"{\"Token\":\"se\\\"cret\"} end"})", R"({"Log":"{\"Token\":***"} end"})"},
        {R"({"Token":"secret)", R"({"Token":***)"},
        {R"({"Token":["secret","secret"]})", R"({"Token":***)"},
        {R"({'Token':'secret', Token:secret})", R"({'Token':***)"},
        {"Token: expected a text, found 12", "Token: ***"},
        {R"({"Message":"a token of love"})", R"({"Message":"a token of love"})"},
    };
    for (const auto& c : cases) EXPECT_EQ(HideSecrets(c.text), c.shown);
}

} // namespace
} // namespace game
