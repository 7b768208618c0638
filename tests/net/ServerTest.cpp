/*
 * Sends the game's requests to a TestServer and checks both the replies and what the server
 * remembers afterwards. Requests go through WWWMgr, whose last reply or error the helpers read, or
 * as plain message text through Exchange. A message takes the ID of the pretended device when it
 * is built, so a test switches the device first or sets DeviceID on a message it already has.
 * Tests that depend on time hold the shared Clock, move it themselves and release it at the end.
 * Several tests also rely on the people and bounties that the server invents.
 */
#include "game/net/AccountMessages.h"
#include "game/net/HaterMessages.h"
#include "game/net/RankingMessages.h"
#include "game/net/StoreMessages.h"
#include "game/net/TransportMessages.h"
#include "game/net/WWWMgr.h"

#include "engine/base/Clock.h"
#include "engine/base/Device.h"
#include "engine/base/Http.h"
#include "engine/resources/Resources.h"
#include "game/compiler/maps/Fairness.h"
#include "game/core/save/SaveFile.h"
#include "game/designdata/rows/FloorRows.h"
#include "game/exploration/scene/floor/MapChoice.h"
#include "game/records/GlobalDefinition.h"
#include "tests/base/TestFolder.h"
#include "tests/battle/rules/Arena.h"
#include "tests/items/Tables.h"
#include "tests/net/TestServer.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

// The members are built before the constructor's body, so the server starts before the device is
// pretended. At the end the pretence stops first, then the server goes, then the folder. The
// server has to stay declared after the folder, so that its files outlast it.
class ServerTest : public testing::Test {
protected:
    ServerTest() { UseDevice("phone"); }
    ~ServerTest() override { Device::Pretend({}); }

    static void UseDevice(const std::string& id) { Device::Pretend(DeviceInfo{"10.0.0.2", id, "", "", 1280, 720, ""}); }

    // Copies the reply out of WWWMgr, so it stays usable after later requests. If there is no
    // reply, or one of another type, the test is marked as failed but goes on with a default
    // Reply. Callers that index a list or dereference an optional in it need their own ASSERT.
    template <class Reply, class Request> static Reply Ask(const Request& request) {
        WWWMgr::SendRequest(request);
        const Reply* reply = WWWMgr::ResMsg() ? WWWMgr::ResMsg()->As<Reply>() : nullptr;
        EXPECT_TRUE(reply) << EnumName(Request::kNumber) << ": " << WWWMgr::ErrMsg().value_or("another reply");
        return reply ? *reply : Reply();
    }
    // Looks at the reply as a BaseResMessage, so it serves requests whose replies have different
    // types.
    template <class Request> static int ErrorOf(const Request& request) {
        return Ask<BaseResMessage>(request).ErrorCode;
    }

    /// Signs in from that device, which later requests use too.
    static RegisterOrLoginResMessage SignIn(const std::string& device) {
        UseDevice(device);
        return Ask<RegisterOrLoginResMessage>(RegisterOrLoginWithDeviceIDReqMessage());
    }
    // Takes one text as both device and user name, so a test can return to this user with
    // UseDevice(name). The device stays switched to it after the call.
    static int SignInAs(const std::string& name) {
        const int userID = SignIn(name).UserID;
        UpdateNameReqMessage rename;
        rename.UserID = userID;
        rename.Name = name;
        EXPECT_EQ(ErrorOf(rename), ERR_OK);
        return userID;
    }

    TestFolder folder;
    std::optional<TestServer> server{std::in_place};
};

TEST_F(ServerTest, FindsAnAccountAgainAfterARestart) {
    RegisterAccountReqMessage registration;
    registration.Account = "ajiu@example.com";
    registration.Password = GetMD5("secret");
    const auto account = Ask<RegisterOrLoginResMessage>(registration);
    EXPECT_EQ(ErrorOf(registration), ERR_ACCOUNT_ALREADY_EXIST);

    UploadSaveReqMessage upload(account);
    upload.CoinNum = 321;
    upload.Roles = R"([{"ID":20001},null])";
    upload.TimeStamp = 100;
    EXPECT_EQ(ErrorOf(upload), ERR_OK);
    // An upload with the same TimeStamp, 100 after 100, must be accepted again, because a client
    // that missed the reply sends it once more. Only an older one, 99 after 100, is refused below.
    EXPECT_EQ(ErrorOf(upload), ERR_OK) << "the first reply may have been lost";
    UploadSaveReqMessage outdated(account);
    outdated.TimeStamp = 99;
    EXPECT_NE(ErrorOf(outdated), ERR_OK);

    // The folder belongs to the fixture and stays, so the second server has to find the account,
    // its token and its save in the files that the first one left.
    server.reset();
    server.emplace();
    LoginWithTokenReqMessage byToken;
    byToken.UserID = account.UserID;
    byToken.Token = account.Token;
    const auto again = Ask<RegisterOrLoginResMessage>(byToken);
    EXPECT_EQ(again.UserID, account.UserID);
    EXPECT_EQ(again.CoinNum, 321);
    EXPECT_EQ(again.Roles, upload.Roles);

    UseDevice("tablet");
    LoginWithAccountReqMessage byPassword;
    byPassword.Account = registration.Account;
    byPassword.Password = registration.Password;
    EXPECT_EQ(Ask<RegisterOrLoginResMessage>(byPassword).Roles, upload.Roles);
    byPassword.Password = GetMD5("guess");
    EXPECT_EQ(ErrorOf(byPassword), ERR_WRONG_ACCOUNT_OR_PASSWORD);
    // This message was built on the phone, which had signed in, so the token is the only thing
    // wrong with it.
    byToken.Token = "guess";
    EXPECT_EQ(ErrorOf(byToken), ERR_ACCOUNT_RELOGIN);

    for (const auto& file : std::filesystem::directory_iterator(folder.Path() / "Server")) {
        std::ifstream stream(file.path());
        const std::string text(std::istreambuf_iterator<char>(stream), {});
        // The device's ID is searched for together with its quotes, as it would stand in JSON, so
        // that a longer word containing it doesn't count. For the password, even the MD5 that the
        // client sends must not appear.
        for (const std::string& secret : {*account.Token, *registration.Password, std::string("\"phone\"")})
            EXPECT_EQ(text.find(secret), text.npos) << file.path();
        // The mask 0077 picks the permission bits of the group and of others. None may be set, so
        // 0600 passes and 0640 fails.
        EXPECT_EQ(file.status().permissions() & std::filesystem::perms(0077), std::filesystem::perms::none);
    }
}

// A full upload stores a role in the middle of a floor, with a door, two visited rooms and a
// battle. UpdateRoleInfoReqMessage then sends the same roles and bags, so if the floor is gone at
// the next sign-in, it is the kind of request that cleared it.
TEST_F(ServerTest, ARoleFromTheRoleScreenResumesNoFloor) {
    GameProgressData lastOne;
    lastOne.DoorDatas.emplace_back();
    lastOne.VisitedRoomIDs = {1, 2};
    lastOne.BattleDatas = {true, true, 0};
    UploadSaveReqMessage upload(*ToRegisterOrLoginResMessage(lastOne));
    upload.UserID = SignIn("phone").UserID;
    EXPECT_EQ(ErrorOf(upload), ERR_OK);
    UpdateRoleInfoReqMessage next;
    next.UserID = upload.UserID;
    next.Roles = *upload.Roles;
    next.BagItems = *upload.BagItems;
    EXPECT_EQ(ErrorOf(next), ERR_OK);
    const RegisterOrLoginResMessage account = SignIn("phone");
    const auto elsewhere = CreateWithRegisterOrLoginResMessage(&account);
    ASSERT_TRUE(elsewhere);
    EXPECT_TRUE(elsewhere->DoorDatas.empty() && elsewhere->VisitedRoomIDs.empty() && !elsewhere->BattleDatas);
}

TEST_F(ServerTest, NamesAnAccountAgainOnlyUntilItHasARole) {
    const auto account = SignIn("phone");
    UpdateNameReqMessage naming;
    naming.Name = "阿九";
    EXPECT_EQ(ErrorOf(naming), ERR_OK);
    // Naming stays repeatable for a lost reply until a role is stored. From then on the same
    // message gets ERR_ACCOUNT_RELOGIN, so an account in use can't be renamed this way.
    EXPECT_EQ(ErrorOf(naming), ERR_OK) << "the first reply may have been lost";
    UpdateRoleInfoReqMessage firstRole;
    firstRole.Roles = R"([{"ID":20001}])";
    firstRole.BagItems = *account.BagItems;
    EXPECT_EQ(ErrorOf(firstRole), ERR_OK);
    EXPECT_EQ(ErrorOf(naming), ERR_ACCOUNT_RELOGIN);
}

TEST_F(ServerTest, TakesAUserOnlyFromDevicesThatSignedIn) {
    const auto victim = SignIn("phone");
    // Both uploads carry the victim's user, but each keeps the device that was pretended when it
    // was built. So the first still succeeds at the end, although the device is "thief" by then,
    // and the second fails even after the thief has signed in to an account of its own.
    const UploadSaveReqMessage upload(victim);
    UseDevice("thief");
    const UploadSaveReqMessage forged(victim);
    EXPECT_EQ(ErrorOf(forged), ERR_ACCOUNT_RELOGIN);
    SignIn("thief");
    EXPECT_EQ(ErrorOf(forged), ERR_ACCOUNT_RELOGIN);
    EXPECT_EQ(ErrorOf(upload), ERR_OK);
}

// Returns void because ASSERT_TRUE leaves the function with a plain return. It keeps a missing
// reply from being dereferenced on the next line, and the caller goes on with its next pair.
template <class Request, class Reply> void ExpectReply() {
    WWWMgr::SendRequest(Request());
    ASSERT_TRUE(WWWMgr::ResMsg()) << WWWMgr::ErrMsg().value_or("");
    EXPECT_TRUE(WWWMgr::ResMsg()->As<Reply>()) << EnumName(Request::kNumber);
}

TEST_F(ServerTest, AnswersEveryListWithItsOwnReply) {
    SignIn("phone");
    ExpectReply<GetHatersAndNotificationsReqMessage, GetHatersAndNotificationsResMessage>();
    ExpectReply<GetHaterTaskListReqMessage, GetHaterTaskListResMessage>();
    ExpectReply<GetRewardHaterTaskReqMessage, GetRewardHaterTaskResMessage>();
    ExpectReply<GetRoleHaterTaskReqMessage, GetRoleHaterTaskResMessage>();
    ExpectReply<GetFloorRankingListReqMessage, GetFloorRankingListResMessage>();
    ExpectReply<GetPlayerKillCountListReqMessage, GetPlayerKillCountListResMessage>();
    ExpectReply<GetHaterKillCountListReqMessage, GetHaterKillCountListResMessage>();
    ExpectReply<GetPlayerBattlePowerRankingListReqMessage, GetPlayerBattlePowerRankingListResMessage>();
    ExpectReply<GetTopPlayerDataReqMessage, GetTopPlayerDataResMessage>();
    ExpectReply<GetStoreVersionReqMessage, GetStoreVersionResMessage>();
    ExpectReply<GetStoreDataReqMessage, GetStoreDataResMessage>();
    ExpectReply<GetGambleDataReqMessage, GetGambleDataResMessage>();
    ExpectReply<GetDailyBonusSettingsReqMessage, GetDailyBonusSettingsResMessage>();
    ExpectReply<GetDailyBonusRecordReqMessage, GetDailyBonusRecordResMessage>();
    ExpectReply<GetLuckyWheelDataReqMessage, GetLuckyWheelDataResMessage>();
    ExpectReply<GetSystemMessagesReqMessage, GetSystemMessagesResMessage>();
    ExpectReply<CheckUpdateReqMessage, CheckUpdateResMessage>();
    ExpectReply<CheckBulletinReqMessage, CheckBulletinResMessage>();
    ExpectReply<EchoReqMessage, EchoResMessage>();
    ExpectReply<HeartbeatReqMessage, HeartbeatResMessage>();
}

/// Sends the text of a message, and returns the text of the reply.
std::string Exchange(const std::string& text) {
    // Encrypts the text as a client would, but skips the message classes, so tests can send
    // malformed messages and compare replies letter by letter. If the reply can't be decrypted,
    // the HTTP error is returned instead and shows up in the failed comparison.
    const auto body = AESEncryptedMessageParser::EncryptWithDefaultKey(text);
    const HttpReply reply = HttpRequest::Post(WWWMgr::URL(), *body, 2).Wait();
    return AESEncryptedMessageParser::DecryptWithDefaultKey(reply.body).value_or(reply.error);
}

TEST_F(ServerTest, SpeaksTheAgreedForm) {
    // A message is its number, a bar and a JSON object. The reply repeats the MsgID, here 5, but
    // has a ReqType and a Timeout of its own.
    EXPECT_EQ(Exchange(R"(121|{"MsgID":5,"ReqType":0,"Timeout":5.0})"),
              R"(1|{"ErrorCode":0,"ErrorMessage":"","IntArg":0,"IntArg2":0,"MsgID":5,"ReqType":1,"Timeout":0.0})");
    // Only the first bar separates, since the message itself contains one. The key "msgid" is
    // matched regardless of case, and the escaped character returns as plain UTF-8. The reply's
    // own field comes before those it shares with other replies.
    EXPECT_EQ(Exchange(R"(3|{"Message":"a|\u963f","msgid":7})"),
              "4|{\"Message\":\"a|阿\",\"ErrorCode\":0,\"ErrorMessage\":\"\",\"IntArg\":0,\"IntArg2\":0,\"MsgID\":7,"
              "\"ReqType\":1,\"Timeout\":0.0}");
}

TEST_F(ServerTest, StaysUpWhateverComes) {
    const std::string wrongKey = "fedcba9876543210";
    // A body that can't be decrypted to a message is turned down by HTTP itself, with status 400
    // and no game reply.
    for (const std::string& body :
         {std::string(), std::string("garbage"), ToBase64(EncryptAes("121|{}", wrongKey, wrongKey).value())})
        EXPECT_EQ(HttpRequest::Post(WWWMgr::URL(), body, 2).Wait().error, "HTTP status 400") << body;

    // These are encrypted correctly, so they get a game reply with an error code: an array in
    // place of an object, text in place of a number, an inner JSON text that breaks off, and two
    // numbers that aren't answered with success.
    for (const char* text : {"108|[]", R"(108|{"UserID":"x"})", "123|{\"RoleInfo\":\"{\"}", "999|{}", "-1|{}"}) {
        const auto result = MessageProcessor::BytesToMessage(Exchange(text));
        ASSERT_TRUE(result && result->As<BaseResMessage>()) << text;
        EXPECT_NE(result->As<BaseResMessage>()->ErrorCode, ERR_OK) << text;
    }
    // An ordinary request at the end proves that the server still works after all of the above.
    EXPECT_EQ(ErrorOf(CheckServerStatusReqMessage()), ERR_OK);
}

TEST_F(ServerTest, RefusesWhatWouldHarmOthersAndKeepsNoneOfIt) {
    const auto account = SignIn("phone");
    // The first text lacks fields that an upload needs, and the second has a number that no 32-bit
    // float can hold, as 1e39 is above their limit of about 3.4e38. The reply's message has to
    // give the matching reason.
    for (const char* text : {R"(120|{"DeviceID":"phone","CoinNum":5})",
                             R"(123|{"DeviceID":"phone","RoleInfo":"{\"RoleData\":{\"posX\":1e39}}"})"})
        EXPECT_THAT(Exchange(text), testing::ContainsRegex(R"("ErrorCode":-1,.*(is missing|that fits))")) << text;
    UploadTaskDatasReqMessage tasks;
    tasks.TaskDatas = "[{";
    EXPECT_EQ(ErrorOf(tasks), ERR_DB_ERROR);
    UploadSaveReqMessage endlessBags(account);
    endlessBags.CoinNum = 5;
    // This is well-formed JSON, unlike the task data above, so it is the 30,001 bags that get it
    // refused. The CoinNum of 5 lets the end of the test see whether a refused upload left a part
    // of itself behind.
    endlessBags.BagItems = "[{}";
    for (int bag = 0; bag < 30'000; ++bag) *endlessBags.BagItems += ",{}";
    *endlessBags.BagItems += "]";
    EXPECT_EQ(ErrorOf(endlessBags), ERR_DB_ERROR);
    AddHaterTaskReqMessage endlessWords;
    endlessWords.RoleInfo = "{}";
    // Each quote needs a backslash in JSON, so these 30,000 characters become at least 60,000 when
    // they are written.
    endlessWords.Message = std::string(30'000, '"');
    EXPECT_EQ(ErrorOf(endlessWords), ERR_DB_ERROR);

    UploadSaveReqMessage quotesAStranger(account);
    // Braces inside a JSON string are mere text, so this upload must be accepted. The leading
    // quote is escaped in the JSON. Code that took it for the end of the string would count 30,000
    // nested objects and refuse the save.
    const std::vector<DeadMessageInfo> lastWords{{.Message = '"' + std::string(30'000, '{')}};
    quotesAStranger.DeadMessageDatas = ToJson(lastWords);
    EXPECT_EQ(ErrorOf(quotesAStranger), ERR_OK);

    // The accepted upload was made from the account as it was first received, so coins, name and
    // tasks must still equal that account, and none of the refused tasks may be listed.
    const auto again = SignIn("phone");
    EXPECT_EQ(again.CoinNum, account.CoinNum);
    EXPECT_EQ(again.Name, account.Name);
    EXPECT_EQ(again.TaskDatas, account.TaskDatas);
    EXPECT_THAT(Ask<GetRoleHaterTaskResMessage>(GetRoleHaterTaskReqMessage()).List, IsEmpty());
}

// Builds the bounty that several tests share. Their expected numbers depend on its values: role
// index 3, 100 coins on the role, map index 2 and a fee of 5000. The pretended device should be
// the publisher's when this is called.
AddRewardHaterTaskReqMessage Bounty(int publisher) {
    HaterRoleInfo roleInfo;
    roleInfo.RoleData.curFloor = 1;
    roleInfo.RoleData.mapIdx = 2;
    roleInfo.Coin = 100;
    AddRewardHaterTaskReqMessage request;
    request.UserID = publisher;
    request.CurrentRoleIdx = 3;
    request.RoleInfo = ToJson(roleInfo);
    request.Fee = 5000;
    request.Message = "再见";
    return request;
}

TEST_F(ServerTest, BringsARoleBackWhenItsBountyIsEarned) {
    const int owner = SignInAs("owner");
    EXPECT_EQ(ErrorOf(Bounty(owner)), ERR_OK);

    const int hunter = SignInAs("hunter");
    GetHaterTaskListReqMessage board;
    // The board must then list just the bounty of 5000. Without this value it can also hold
    // invented bounties, as AnInventedBountyRestsForADayAfterAVictory shows.
    board.LastValue = 4000;
    const auto offered = Ask<GetHaterTaskListResMessage>(board);
    EXPECT_FALSE(offered.HasTask);
    ASSERT_THAT(offered.List, SizeIs(1));
    EXPECT_EQ(offered.List[0]->PublisherName, "owner");

    GetHatersAndNotificationsReqMessage floor;
    floor.MapIdx = 2;
    // Until the hunter accepts the bounty, the dead role is only a tombstone with its last words
    // on the map. Accepting swaps the two lists: the role appears to be fought and its tombstone
    // goes.
    auto met = Ask<GetHatersAndNotificationsResMessage>(floor);
    EXPECT_THAT(met.RewardSelfHater, IsEmpty());
    EXPECT_THAT(met.Tombstone, SizeIs(1));
    EXPECT_EQ(met.DeadMessage.at(0).Message, "再见");

    AcceptRewardHaterTaskReqMessage takeOn;
    FinishRewardHaterTaskAfterSucceededAndAddNotificationReqMessage win;
    win.TaskID = takeOn.TaskID = offered.List[0]->ID;
    win.CoinFromHater = 10;
    // The steps have one order, accept and then win, and each counts once. A repeated acceptance
    // or victory is an error here, unlike a repeated upload.
    EXPECT_NE(ErrorOf(win), ERR_OK) << "it isn't accepted yet";
    EXPECT_EQ(ErrorOf(takeOn), ERR_OK);
    EXPECT_NE(ErrorOf(takeOn), ERR_OK);
    EXPECT_TRUE(Ask<GetHaterTaskListResMessage>(board).HasTask);
    met = Ask<GetHatersAndNotificationsResMessage>(floor);
    EXPECT_THAT(met.RewardSelfHater, SizeIs(1));
    EXPECT_THAT(met.Tombstone, IsEmpty());

    EXPECT_EQ(ErrorOf(win), ERR_OK);
    EXPECT_NE(ErrorOf(win), ERR_OK);

    UseDevice("owner");
    // The request was built on the hunter's device, and switching the pretended device doesn't
    // change it.
    floor.DeviceID = "owner";
    met = Ask<GetHatersAndNotificationsResMessage>(floor);
    ASSERT_THAT(met.Notification, SizeIs(1));
    const auto news = std::dynamic_pointer_cast<RewardHaterFinishedNotificationInfo>(
        BaseNotificationInfo::DeserializeNotificationInfo(met.Notification[0].Info));
    ASSERT_TRUE(news);
    EXPECT_EQ(news->CompleterID, hunter);
    EXPECT_EQ(news->RoleIdx, 3);
    // The role had 100 coins and the hunter reported taking 10, so 90 return to the owner.
    EXPECT_EQ(news->Coin, 90);
    // A notice is handed out once, so asking again right away brings nothing.
    EXPECT_THAT(Ask<GetHatersAndNotificationsResMessage>(floor).Notification, IsEmpty());
}

TEST_F(ServerTest, TakesReportsOnADeadRoleOnlyFromWhoMayFightItAndWithinTheCoinsThatThereAre) {
    const int owner = SignInAs("owner");
    EXPECT_EQ(ErrorOf(Bounty(owner)), ERR_OK);
    GetRoleHaterTaskReqMessage own;
    own.RoleIdx = 3;
    const int taskID = Ask<GetRoleHaterTaskResMessage>(own).List.at(0)->ID;

    UploadSaveReqMessage upload(SignIn("hunter"));
    upload.CoinNum = 500;
    upload.Roles = R"([{"ID":20001,"battlePower":400}])";
    EXPECT_EQ(ErrorOf(upload), ERR_OK);
    DecreaseHaterCoinAndAddHaterBattleRecordReq win;
    PutbackRewardHaterTaskAfterFailReqMessage defeat;
    AcceptRewardHaterTaskReqMessage takeOn;
    FinishHaterTaskReqMessage remove;
    remove.TaskID = win.TaskID = defeat.TaskID = takeOn.TaskID = taskID;
    // Claims far more than anybody owns. The sums expected below show that the server reckons with
    // the coins it knows of and not with this figure.
    win.Coin = defeat.CoinFromMe = defeat.CoinToHater = defeat.HaterCoinToHater = 1'000'000;
    // The hunter can neither remove somebody else's task nor report a fight before accepting it.
    // After that one defeat is taken, and the acceptance is used up with it.
    EXPECT_NE(ErrorOf(remove), ERR_OK);
    EXPECT_NE(ErrorOf(win), ERR_OK);
    EXPECT_NE(ErrorOf(defeat), ERR_OK);
    EXPECT_EQ(ErrorOf(takeOn), ERR_OK);
    EXPECT_EQ(ErrorOf(defeat), ERR_OK);
    EXPECT_NE(ErrorOf(defeat), ERR_OK);

    UseDevice("owner");
    RemoveHaterTaskReqMessage buyBack;
    buyBack.CurrentRoleIdx = 3;
    const auto returned = Ask<BaseResMessage>(buyBack);
    // The role's own 100 coins, a tenth of the hunter's 500 and half of the hunter's battle power
    // of 400 make 100 + 50 + 200 = 350. The million that was claimed plays no part.
    EXPECT_EQ(returned.IntArg, 100 + 500 / 10 + 400 / 2);
    EXPECT_EQ(returned.IntArg2, 400 / 200);
    // Buying back can be repeated with the same result until an upload shows the role at index 3
    // alive. After that there is nothing left to return and the sum is 0.
    EXPECT_EQ(Ask<BaseResMessage>(buyBack).IntArg, returned.IntArg) << "the first reply may have been lost";
    UploadSaveReqMessage revived(SignIn("owner"));
    revived.Roles = R"([null,null,null,{"ID":20001,"isAlive":true}])";
    EXPECT_EQ(ErrorOf(revived), ERR_OK);
    EXPECT_EQ(Ask<BaseResMessage>(buyBack).IntArg, 0);
}

TEST_F(ServerTest, KeepsStrangersOffTheTrainingFloors) {
    HaterRoleInfo roleInfo;
    GetHatersAndNotificationsReqMessage floor;
    // The role and the visit must name the same floor, or the lists would be empty for the wrong
    // reason.
    floor.CurFloor = roleInfo.RoleData.curFloor = -1;
    SignIn("phone");
    AddHaterTaskReqMessage publish;
    publish.RoleInfo = ToJson(roleInfo);
    EXPECT_EQ(ErrorOf(publish), ERR_OK);
    EXPECT_THAT(Ask<GetHatersAndNotificationsResMessage>(floor).NonRewardSelfHater, SizeIs(1));
    SignIn("tablet");
    floor.DeviceID = "tablet";
    EXPECT_THAT(Ask<GetHatersAndNotificationsResMessage>(floor).NonRewardHater, IsEmpty());
}

TEST_F(ServerTest, LetsAnInventedPlayerCollectABountyAfterAWhile) {
    // Held before the bounty is published, so that the 15 minutes below count from exactly that
    // moment.
    Clock::Hold(1'800'000'000);
    EXPECT_EQ(ErrorOf(Bounty(SignInAs("alone"))), ERR_OK);
    const auto notices = [] {
        return Ask<GetHatersAndNotificationsResMessage>(GetHatersAndNotificationsReqMessage()).Notification;
    };
    EXPECT_THAT(notices(), IsEmpty());
    Clock::Pass(15 * 60);
    EXPECT_THAT(notices(), SizeIs(1));
    EXPECT_THAT(notices(), IsEmpty());
    Clock::Release();
}

TEST_F(ServerTest, RepeatsANoticeOnlyWhileUploadsShowItsRoleDead) {
    Clock::Hold(1'800'000'000);
    // Signs in anew for each save, so that it starts from the account's present state. The three
    // nulls put the role at index 3, the one that Bounty names.
    const auto upload = [](const std::string& isAlive) {
        UploadSaveReqMessage save(SignIn("alone"));
        save.Roles = R"([null,null,null,{"ID":20001,"isAlive":)" + isAlive + "}]";
        EXPECT_EQ(ErrorOf(save), ERR_OK);
    };
    const auto buyBack = [] {
        RemoveHaterTaskReqMessage request;
        request.CurrentRoleIdx = 3;
        return Ask<BaseResMessage>(request).IntArg;
    };
    const auto notices = [] {
        return Ask<GetHatersAndNotificationsResMessage>(GetHatersAndNotificationsReqMessage()).Notification;
    };
    const int owner = SignInAs("alone");
    // Each case tells what happens between receiving a notice and asking again, and how many
    // notices are then repeated. An upload with the dead role suggests that the client missed the
    // news. An upload with the living role, a purchase or a new bounty settles the old notice,
    // even if a dead role is uploaded afterwards.
    const struct {
        const char* name;
        std::function<void()> afterNotice;
        std::size_t repeated;
    } cases[] = {
        {"no upload", [] {}, 0},
        {"still dead", [&] { upload("false"); }, 1},
        {"revived", [&] { upload("false"), upload("true"), upload("false"); }, 0},
        {"bought back instead",
         [&] {
             // Of the 100 coins in Bounty, 90 are left after the invented player's victory.
             EXPECT_EQ(buyBack(), 90);
             upload("false");
         },
         0},
        {"dead again", [&] { ErrorOf(Bounty(owner)), upload("false"); }, 0},
    };
    // The cases share one server and one owner, so each begins with a new bounty on the same role
    // and must leave no notice behind for the next.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(ErrorOf(Bounty(owner)), ERR_OK);
        upload("false");
        Clock::Pass(15 * 60);
        EXPECT_THAT(notices(), SizeIs(1));
        c.afterNotice();
        const auto again = notices();
        EXPECT_THAT(again, SizeIs(c.repeated));
        // Repeated notices have to be marked as Sent. An empty list passes here, as its size was
        // checked above.
        EXPECT_TRUE(std::ranges::all_of(again, &NotificationData::Sent));
        // One upload brings a notice back once, not at every question that follows.
        EXPECT_THAT(notices(), IsEmpty());
    }
    Clock::Release();
}

/// A package whose only map has two rooms: one to arrive in, one with a box in a corner.
void PackageOneMap(const TestFolder& folder) {
    LevelData map;
    map.cellSizeX = 2;
    map.cellSizeY = 1;
    map.roomParams = {{0, 1, 0, 0}, {1, 1, 1, 0}};
    map.doorParams = {{0, false, 0, 1, 0, 0, 1, 0, 0}};
    // The values are ID, room, grid X, grid Z, size, type and kind, in the order that AddThing
    // uses. So the box lies in room 1 at grid (2, 2) and is 4 grids wide.
    map.placeholderParams = {{0, 0, 4, 4, 1, unsigned(EnumType::Player), 0},
                             {1, 1, 2, 2, 4, unsigned(EnumType::Box), 0}};
    std::filesystem::create_directories(folder.Path() / "package/Map");
    // The stream is a temporary and closes at the end of this statement, so the file is complete
    // before the package is opened. Its name has to match the row's FileNameList.
    std::ofstream(folder.Path() / "package/Map/One.txt") << ToJson(map);
    Resources::Open(folder.Path() / "package");
    GiveRows<Map_main>({{.ID = 1, .FileNameList = "One"}});
}

TEST_F(ServerTest, StartsWithPeopleInTheHouse) {
    // The server is already running, but no request has been sent yet, so the people it invents
    // can still be placed on this map.
    PackageOneMap(folder);
    SignIn("phone");
    EXPECT_THAT(Ask<GetFloorRankingListResMessage>(GetFloorRankingListReqMessage()).List, SizeIs(20));
    EXPECT_THAT(Ask<GetHaterTaskListResMessage>(GetHaterTaskListReqMessage()).List, Not(IsEmpty()));

    const auto met = Ask<GetHatersAndNotificationsResMessage>(GetHatersAndNotificationsReqMessage());
    ASSERT_THAT(met.NonRewardHater, SizeIs(1));
    EXPECT_THAT(met.Tombstone, SizeIs(1));
    const HaterRoleData& fallen = met.NonRewardHater[0]->RoleInfo.RoleData;
    // The role must stand between the second room's edge at 9 and its far wall at 17, outside the
    // corner with the box, which reaches up to X = 12 and Z = 3.5.
    constexpr float secondRoom = 9, wall = 17;
    EXPECT_TRUE(fallen.posX > secondRoom && fallen.posX < wall) << fallen.posX;
    EXPECT_FALSE(fallen.posX < secondRoom + 3 && fallen.posZ < 3.5f) << "in the box";

    DecreaseHaterCoinAndAddHaterBattleRecordReq win;
    win.TaskID = met.NonRewardHater[0]->ID;
    // A repeated report on an invented role without a bounty is no error, but 30 of them still
    // count as one kill. The role then leaves the map and a second tombstone appears.
    for (int report = 0; report < 30; ++report) EXPECT_EQ(ErrorOf(win), ERR_OK);
    UpdateNameReqMessage rename;
    rename.Name = "me";
    EXPECT_EQ(ErrorOf(rename), ERR_OK);
    const auto kills = Ask<GetPlayerKillCountListResMessage>(GetPlayerKillCountListReqMessage()).List;
    EXPECT_EQ(kills.back().Name, "me");
    EXPECT_EQ(kills.back().Count, 1);
    const auto later = Ask<GetHatersAndNotificationsResMessage>(GetHatersAndNotificationsReqMessage());
    EXPECT_THAT(later.NonRewardHater, IsEmpty());
    EXPECT_THAT(later.Tombstone, SizeIs(2));
}

/// Adds a thing to the map that is as large as a tombstone with the area around it in which it can be read.
void AddThing(LevelData& map, const Position& place, EnumType type, unsigned kind) {
    constexpr float size = 3;
    // A room is several cells long only in X and always one cell deep. A place exactly on an edge
    // belongs to no room, and the ASSERT then ends this function before anything is added.
    const auto room = std::ranges::find_if(map.roomParams, [&](const RoomParam& candidate) {
        return place.X > candidate.cellX * CellWidth && place.X < (candidate.cellX + candidate.size) * CellWidth &&
               place.Z > candidate.cellY * CellWidth && place.Z < (candidate.cellY + 1) * CellWidth;
    });
    ASSERT_NE(room, map.roomParams.end());
    // Turns a position in the world into the corner grid of a thing with its centre there. If the
    // centre lies 5.5 grids from the inner wall, 5.5 - 1.5 gives grid 4. Fractions are cut off by
    // the conversion to unsigned.
    const auto gridOf = [](float position, unsigned cell) {
        return unsigned((position - cell * CellWidth - WallThick) * GridsPerUnit - size / 2);
    };
    map.placeholderParams.push_back({unsigned(map.placeholderParams.size()), room->id, gridOf(place.X, room->cellX),
                                     gridOf(place.Z, room->cellY), unsigned(size), unsigned(type), kind});
}

// The map stays fair if it has a tombstone where one role lies, and its elevator where the other does. So the two are
// apart, away from doors and from everything that uses the interact button, and reachable without jigsaw pieces.
TEST_F(ServerTest, PutsBothInventedRolesOfAFloorWhereTheyCanBeFoughtAndRead) {
    using namespace GlobalEnums;
    LoadPackagedTables();
    SignIn("phone");
    int maps = 0;
    Map_main::Foreach([&](int floor, const Map_main& row) {
        GetHatersAndNotificationsReqMessage visit;
        visit.CurFloor = floor;
        visit.MapIdx = 0;
        // A row lists its maps with bars between them, and MapIdx counts them from 0 on each
        // floor. Floors below 1 are skipped.
        for (const std::string& name : floor < 1 ? std::vector<std::string>() : Split(row.FileNameList, '|')) {
            SCOPED_TRACE(name);
            const auto roles = Ask<GetHatersAndNotificationsResMessage>(visit).DeadMessage;
            ASSERT_THAT(roles, SizeIs(2));
            // Tries both ways round: each role's place gets the elevator once while the other gets
            // the tombstone. The map is read afresh, so the second round has no things from the
            // first.
            for (const int first : {0, 1}) {
                LevelData map = ReadMap(name).value();
                // The map's own elevator becomes a podium, which leaves the added one as the only
                // elevator.
                for (PlaceholderParam& thing : map.placeholderParams)
                    if (thing.type == unsigned(EnumType::Building) && thing.subType == unsigned(BuildingType::Elevator))
                        thing.subType = unsigned(BuildingType::Podium);
                AddThing(map, roles[first].Pos, EnumType::Building, unsigned(BuildingType::Elevator));
                AddThing(map, roles[1 - first].Pos, EnumType::Prop, unsigned(PropType::TombstoneProp));
                EXPECT_EQ(FindUnfairness(map), "");
            }
            ++visit.MapIdx;
            ++maps;
        }
    });
    // Without this count the test would also pass if no map had been visited.
    EXPECT_EQ(maps, 20);
}

TEST_F(ServerTest, AnInventedBountyRestsForADayAfterAVictory) {
    Clock::Hold(1'800'000'000);
    SignIn("phone");
    const auto offers = [] { return Ask<GetHaterTaskListResMessage>(GetHaterTaskListReqMessage()).List; };
    const auto before = offers();
    ASSERT_THAT(before, Not(IsEmpty()));
    AcceptRewardHaterTaskReqMessage takeOn;
    FinishRewardHaterTaskAfterSucceededAndAddNotificationReqMessage win;
    takeOn.TaskID = win.TaskID = before[0]->ID;
    EXPECT_EQ(ErrorOf(takeOn), ERR_OK);
    EXPECT_EQ(ErrorOf(win), ERR_OK);

    // The victory hides this bounty from the winner alone. The tablet's user still sees the full
    // list, and after 24 hours the phone can accept it again.
    EXPECT_THAT(offers(), SizeIs(before.size() - 1));
    EXPECT_NE(ErrorOf(takeOn), ERR_OK);
    UseDevice("tablet");
    SignIn("tablet");
    EXPECT_THAT(offers(), SizeIs(before.size())) << "somebody else can earn it";
    UseDevice("phone");
    Clock::Pass(24 * 60 * 60);
    EXPECT_EQ(ErrorOf(takeOn), ERR_OK);
    Clock::Release();
}

TEST_F(ServerTest, BringsNewGambleOffersWhenTheNextDayCanBeSigned) {
    // In POSIX notation CST-8 lies eight hours ahead of UTC. The held time is 08:00 UTC and so
    // 16:00 here, and the 30 hourly rounds cross one local midnight, at hour 8.
    setenv("TZ", "CST-8", 1);
    Clock::Hold(1'800'000'000);
    SetDailyBonusRecordReqMessage sign;
    sign.UserID = SignIn("phone").UserID;
    sign.SettingID = Ask<GetDailyBonusSettingsResMessage>(GetDailyBonusSettingsReqMessage()).SettingID;
    GetGambleDataReqMessage refresh;
    refresh.IsRefresh = true;
    for (int hour = 0; hour < 30; ++hour) {
        const auto offers = Ask<GetGambleDataResMessage>(refresh);
        // The refresh uses up one of the day's turns, so TotalTimes - 1 means that the offers are
        // new. This must hold in exactly those hours in which the bonus can be signed, wherever
        // the server starts its day.
        EXPECT_EQ(offers.LeftTimes == offers.TotalTimes - 1, ErrorOf(sign) == ERR_OK) << "after hour " << hour;
        Clock::Pass(60 * 60);
    }
    // Going back one day is a journey. After two days the clock had been wrong.
    for (const bool isNewDay : {false, true, false}) {
        // If D is the last signed day, the rounds stand on D-1, D-2 and D-3. D-2 is two days back
        // and counts as new. It is then the last signed day itself, so D-3 is only one day back.
        Clock::Pass(-24 * 60 * 60);
        const auto offers = Ask<GetGambleDataResMessage>(refresh);
        EXPECT_EQ(offers.LeftTimes == offers.TotalTimes - 1, isNewDay);
        EXPECT_EQ(ErrorOf(sign) == ERR_OK, isNewDay);
    }
    Clock::Release();
    unsetenv("TZ");
}

TEST_F(ServerTest, SignsADayOnceAndBeginsANewWeek) {
    constexpr int day = 24 * 60 * 60;
    Clock::Hold(20'000 * day);
    SetDailyBonusRecordReqMessage sign;
    sign.UserID = SignIn("phone").UserID;
    sign.SettingID = Ask<GetDailyBonusSettingsResMessage>(GetDailyBonusSettingsReqMessage()).SettingID;
    EXPECT_EQ(ErrorOf(sign), ERR_OK);
    EXPECT_NE(ErrorOf(sign), ERR_OK);
    // Record counts days from the first signing: day 1, then 1 + 2 = 3 and 3 + 4 = 7. Skipped days
    // leave gaps but don't start the week again.
    for (const int daysLater : {2, 4}) {
        Clock::Pass(daysLater * day);
        EXPECT_EQ(ErrorOf(sign), ERR_OK);
    }
    EXPECT_THAT(Ask<GetDailyBonusRecordResMessage>(GetDailyBonusRecordReqMessage()).Record, ElementsAre(1, 3, 7));
    // This is the eighth day, so the full week is over and LastDayIdx is back at 0, before
    // anything is signed.
    Clock::Pass(day);
    EXPECT_EQ(Ask<GetDailyBonusRecordResMessage>(GetDailyBonusRecordReqMessage()).LastDayIdx, 0);
    Clock::Release();
}

} // namespace
} // namespace game
