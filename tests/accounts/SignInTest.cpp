/*
 * Signs in through the login panel and checks which saved game wins, which page follows and which
 * files remain. A test typically writes a save file or token, sets the server's replies, taps a
 * button and then reads status, the tip, the last request and the file. The game with the later
 * time wins, the device's on a tie, and a file that belongs to another game is kept under a
 * numbered name. Further tests cover naming, registration, other platforms and replies from the
 * persistent connection. Clock, NetSettings, GameProgressData and SocialService are shared state,
 * so the order of the set-up steps matters.
 */
#include "engine/base/Clock.h"
#include "game/characters/screens/UIRegister.h"
#include "game/core/save/SaveFile.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/scene/SaveUpload.h"
#include "game/net/AccountMessages.h"
#include "game/net/LoginTokenMgr.h"
#include "game/net/MessageProcessor.h"
#include "game/net/NetSettings.h"
#include "game/net/ServerReply.h"
#include "game/net/scene/FilmService.h"
#include "game/net/scene/SignedIn.h"
#include "game/net/scene/SocialService.h"
#include "game/net/screens/UIRegisterOrLoginPanel.h"
#include "tests/accounts/AtLogin.h"

namespace game {
namespace {

using enum GameStatus;
using enum MsgType;
using testing::HasSubstr;

class SignInTest : public AtLogin {
protected:
    // Both are set without an instance and would reach the next test. The recording service in
    // particular would hide the start button that most tests here tap.
    ~SignInTest() override {
        Clock::Release();
        SocialService::Use(nullptr);
    }

    // Gives the same account for a sign-in by device ID and by token, so a test needn't know which
    // of them the panel chooses. The second tap of a test may well use the token that the first
    // one stored.
    void AnswerWith(std::unique_ptr<GameProgressData> savedGame) {
        const auto reply = ToRegisterOrLoginResMessage(*savedGame);
        reply->Token = "open sesame";
        for (const MsgType request : {MT_DEVICEID_REGISTER_LOGIN_REQ, MT_TOKEN_LOGIN_REQ})
            server.Answer(request, *reply);
    }

    /// Presses the start button with a token and a saved game from before the server's database was new.
    void StartInNewDatabase(const std::string& serverFolder) {
        // The folder has to be in use before the game is saved, because it decides where the file
        // goes.
        NetSettings settings = NetSettings::Current();
        settings.serverFolder = serverFolder;
        NetSettings::Use(settings);
        GameProgressData::Install(WithRole(kBalancer));
        GameProgressData::Instance()->CoinNum = 321;
        SaveToUserSaveFile(22);
        // With no game left in memory, the 321 coins can come only from the file of user 22, to
        // which the token also belongs.
        GameProgressData::Install(nullptr);
        LoginTokenMgr::WriteTokenToFile({22, "of the old database"});
        Tap(panel, "Button_InstantGame");
    }

    // The base class is constructed before this member, so ui is ready to be read here.
    const UIRegisterOrLoginPanel* panel = ui.registerOrLoginPanel;
};

TEST_F(SignInTest, GoesOnWithTheNewerGameAsItsRoleAllows) {
    constexpr int now = 1700000000, kServersCoins = 1, kDevicesCoins = 2;
    enum Device { Empty, HasGame, HasDamagedGame, HasOtherServersGame };
    const struct {
        const char* what;
        Device device;
        // A device's file is saved while the clock is held at now, so this is compared with now: 0
        // and now leave the device's 2 coins, now + 1 brings the server's 1. With now - 1 the
        // device would win by time, so those two cases show that a damaged or foreign file is not
        // even compared.
        int serversTime;
        std::unique_ptr<GameProgressData> savedGame;
        GameStatus next;
        int coins;
    } cases[] = {
        {"new device", Empty, 0, WithRole(kBalancer), GS_INIT, kServersCoins},
        {"server without a time", HasGame, 0, WithRole(kBalancer), GS_INIT, kDevicesCoins},
        {"equally old", HasGame, now, WithRole(kBalancer), GS_INIT, kDevicesCoins},
        {"newer on the server", HasGame, now + 1, WithRole(kBalancer), GS_INIT, kServersCoins},
        {"damaged file", HasDamagedGame, now - 1, WithRole(kBalancer), GS_INIT, kServersCoins},
        {"same ID on another server", HasOtherServersGame, now - 1, WithRole(kBalancer), GS_INIT, kServersCoins},
        {"dead role", Empty, now, WithRole(kBalancer, false), GS_ROLEMANAGEMENT, kServersCoins},
        {"what is no role", Empty, now, WithRole(30000), GS_ROLEMANAGEMENT, kServersCoins},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Clock::Hold(now);
        DeleteUserSaveFile(7);
        if (c.device == HasGame || c.device == HasOtherServersGame) {
            GameProgressData::Install(WithRole(kBalancer));
            GameProgressData::Instance()->CoinNum = kDevicesCoins;
            // The user ID stays 7; the differing name alone marks the file as another account's.
            if (c.device == HasOtherServersGame) GameProgressData::Instance()->Name = "somebody else";
            SaveToUserSaveFile(7);
        } else if (c.device == HasDamagedGame) {
            Files::Write("Save_7", "ENCRnonsense");
        }
        // Drops the game used to write the file, so that the sign-in has to read it from there.
        GameProgressData::Install(nullptr);
        c.savedGame->TimeStamp = c.serversTime;
        c.savedGame->CoinNum = kServersCoins;
        // The cases are const, so their pointers can't be moved from. The game behind the pointer
        // can still be changed, as above, and a copy of it is handed over.
        AnswerWith(std::make_unique<GameProgressData>(*c.savedGame));

        status = GS_REGISTERORLOGIN;
        ui.ShowRegisterOrLoginPanel(true);
        Tap(panel, "Button_InstantGame");
        EXPECT_EQ(status, c.next);
        EXPECT_FALSE(Shows(panel));
        EXPECT_EQ(GlobalVariables::Instance().shoulLoadSave, c.next == GS_INIT);
        // Reads the file back, so that the checks below are about what was stored and not about
        // what the sign-in left in memory.
        ASSERT_TRUE(LoadFromUserSaveFile(7));
        EXPECT_EQ(GameProgressData::Instance()->CoinNum, c.coins);
        // For "newer on the server" the file has to hold now + 1, and for "server without a time"
        // it has to stay at now. A fresh stamp at sign-in would let this copy beat a later one
        // from elsewhere.
        EXPECT_EQ(GameProgressData::Instance()->TimeStamp, c.coins == kServersCoins ? c.serversTime : now)
            << "a login alone makes no copy newer";
    }
    // Number 1 is the damaged file and number 2 the other account's. The game replaced in "newer
    // on the server" came before both and took no number, as it was merely an older state of the
    // same account.
    EXPECT_EQ(Files::Read("Save_7_kept_1"), "ENCRnonsense");
    EXPECT_TRUE(Files::Exists("Save_7_kept_2"));
}

TEST_F(SignInTest, WhatWasPlayedAfterTheClockWasPutBackIsKept) {
    GameProgressData::Install(WithRole(kBalancer));
    SaveToUserSaveFile(7);
    AnswerWith(std::make_unique<GameProgressData>(*GameProgressData::Instance()));
    // The server's copy has the time of the first save. Stamped with the plain clock, the second
    // save would be 3600 seconds older and lose to it, so saving must not let a game's time fall
    // behind.
    Clock::Hold(Clock::UnixTime() - 3600);
    GameProgressData::Instance()->CoinNum = 321;
    SaveToUserSaveFile(7);
    Tap(panel, "Button_InstantGame");
    EXPECT_EQ(GameProgressData::Instance()->CoinNum, 321);
}

TEST_F(SignInTest, WhatAHostPlayedBelowOtherServersIsKept) {
    const auto play = [](const std::string& folder, int coins, int time) {
        NetSettings settings = NetSettings::Current();
        settings.serverFolder = folder;
        NetSettings::Use(settings);
        GameProgressData::Install(WithRole(kBalancer));
        GameProgressData::Instance()->CoinNum = coins;
        SaveToUserSaveFile(7, time);
    };
    // The server's copy will have time 3. Of the games with times 4, 2 and 1 only the first is
    // newer, and it lies in another folder than the one in use. The last call must stay last,
    // since it also sets the folder for the sign-in.
    play("OtherServers/1/", 5100, 4);
    play("OtherServers/2/", 3000, 2);
    play("", 100, 1);
    auto uploaded = WithRole(kBalancer);
    uploaded->TimeStamp = 3;
    AnswerWith(std::move(uploaded));
    const auto obstacle = folder.Path() / "Save_7_kept_1";
    // A directory in the place of the kept copy makes that step fail. The sign-in must then stop
    // before it replaces anything, and the second tap must find all games as they were.
    std::filesystem::create_directory(obstacle);
    Tap(panel, "Button_InstantGame");
    EXPECT_EQ(TakeTip(), LocalizationMgr::Get("TEXT_SAVEFAILED"));
    // The last play left a game installed, so an empty instance shows that the failed sign-in has
    // dropped it.
    EXPECT_FALSE(GameProgressData::Instance()) << "an older game came in";
    std::filesystem::remove(obstacle);
    Tap(panel, "Button_InstantGame");
    EXPECT_EQ(GameProgressData::Instance()->CoinNum, 5100);
    EXPECT_TRUE(Files::Exists("OtherServers/1/Save_7")) << "a copy that fails could not be made again";
}

TEST_F(SignInTest, AnOutdatedFileThatCannotBeReplacedIsNotUploaded) {
    GameProgressData::Install(WithRole(kBalancer));
    SaveToUserSaveFile(7);
    // A directory with this name blocks the new file that is written before it takes the place of
    // Save_7. The server's game is 60 seconds newer, so the sign-in wants to replace the file and
    // can't.
    std::filesystem::create_directory(folder.Path() / "Save_7.new");
    auto newer = WithRole(kBalancer);
    newer->TimeStamp = int(Clock::UnixTime()) + 60;
    AnswerWith(std::move(newer));
    Tap(panel, "Button_InstantGame");
    EXPECT_EQ(TakeTip(), LocalizationMgr::Get("TEXT_SAVEFAILED"));
    // Takes away the sign-in's own request, so that the check below sees just what quitting sends.
    // An upload there would put the older game over the newer one.
    server.TakeLastRequest();
    GlobalInstance::Instance()->OnQuit();
    EXPECT_EQ(server.TakeLastRequest(), MT_NONE);
}

TEST_F(SignInTest, AnAccountWithoutANameGetsOneAndAFreshGame) {
    GameProgressData::Install(WithRole(kBalancer));
    SaveToUserSaveFile(7);
    const auto otherServersGame = Files::Read("Save_7");
    // Number 1 is taken, so the file that has to make way must become number 2 and leave this one
    // unchanged.
    Files::Write("Save_7_kept_1", "kept earlier");
    auto nameless = std::make_unique<GameProgressData>();
    nameless->UserID = 7;
    // A name of blanks counts as no name. This account has no role either, which sets it apart
    // from the nameless account in the next test.
    nameless->Name = "  ";
    AnswerWith(std::move(nameless));
    Tap(panel, "Button_InstantGame");
    EXPECT_EQ(status, GS_CREATENAME);

    // The first character is a full-width space, so trimming has to know more than the ASCII
    // blank. Nothing is left of the name, and no request may go out.
    On<InputField>(ui.RegisterUI, "InputField_Name").SetText("　 ");
    server.TakeLastRequest();
    const auto confirm = [this] { Tap(&On<UINamePanel>(ui.RegisterUI, "Panel_Name"), "Button_OK"); };
    confirm();
    EXPECT_EQ(TakeTip(), Localization::TEXT_NAMEISEMPTY());
    EXPECT_EQ(server.TakeLastRequest(), MT_NONE);

    On<InputField>(ui.RegisterUI, "InputField_Name").SetText(" 阿九 ");
    server.Answer(MT_UPDATE_NAME_REQ, Result(kRefused));
    confirm();
    EXPECT_EQ(TakeTip(), "The porter says no");
    EXPECT_EQ(status, GS_CREATENAME);
    EXPECT_TRUE(UserSaveFileExists(7)) << "a refused naming has moved the file";

    // Only now may the old file be moved aside: the refusal above had to leave it in place,
    // because the player could still give up.
    server.Answer(MT_UPDATE_NAME_REQ, Result(0));
    confirm();
    EXPECT_EQ(status, GS_ROLEMANAGEMENT);
    ASSERT_TRUE(LoadFromUserSaveFile(7));
    EXPECT_EQ(GameProgressData::Instance()->Name, "阿九");
    EXPECT_FALSE(GameProgressData::Instance()->Roles[0]);
    EXPECT_EQ(Files::Read("Save_7_kept_1"), "kept earlier");
    EXPECT_EQ(Files::Read("Save_7_kept_2"), otherServersGame);
}

TEST_F(SignInTest, AnAccountThatHasAGameButNoNameKeepsTheGame) {
    auto nameless = WithRole(kBalancer);
    // The role and the time show that there is a game to keep. Naming fills in the name, and the
    // 321 coins have to survive it.
    nameless->Name = "";
    nameless->TimeStamp = 1;
    nameless->CoinNum = 321;
    AnswerWith(std::move(nameless));
    server.Answer(MT_UPDATE_NAME_REQ, Result(0));
    Tap(panel, "Button_InstantGame");
    On<InputField>(ui.RegisterUI, "InputField_Name").SetText("阿九");
    Tap(&On<UINamePanel>(ui.RegisterUI, "Panel_Name"), "Button_OK");
    EXPECT_EQ(status, GS_ROLEMANAGEMENT);
    EXPECT_EQ(GameProgressData::Instance()->CoinNum, 321);
}

TEST_F(SignInTest, ANamingPageThatWasLeftOpenLeadsToTheGameThatWasBegunElsewhere) {
    Tap(panel, "Button_InstantGame");
    // Plays the part of a second device: it names the account and uploads a game while the first
    // device still shows its naming page.
    UpdateNameReqMessage naming;
    naming.Name = "阿九";
    ASSERT_TRUE(AskServer(naming));
    const auto played = WithRole(kBalancer);
    // The server made this account during the tap, so its ID has to be taken from there.
    played->UserID = GlobalVariables::Instance().userData->UserID;
    played->TimeStamp = 1;
    played->CoinNum = 321;
    ASSERT_TRUE(UploadSave(UploadSaveReqMessage(*ToRegisterOrLoginResMessage(*played))).succeeded);

    On<InputField>(ui.RegisterUI, "InputField_Name").SetText("阿九");
    Tap(&On<UINamePanel>(ui.RegisterUI, "Panel_Name"), "Button_OK");
    // The fresh game of the naming page would overwrite the 321 coins. The player is therefore
    // sent back to sign in again, which then loads the uploaded game.
    EXPECT_EQ(TakeTip(), LocalizationMgr::Get("ERR_ACCOUNT_RELOGIN"));
    EXPECT_EQ(status, GS_REGISTERORLOGIN);
    EXPECT_FALSE(Shows(ui.RegisterUI, "Panel_Name"));
    ASSERT_TRUE(Shows(panel, "Button_InstantGame"));
    Tap(panel, "Button_InstantGame");
    EXPECT_EQ(status, GS_INIT);
    EXPECT_EQ(GameProgressData::Instance()->CoinNum, 321);
}

TEST_F(SignInTest, AGameThatNobodyCanReadLeavesThePlayerAndTheFileWhereTheyAre) {
    errors.Announce("The saved game can't be read");
    Files::Write("Save_7", "ENCRnonsense");
    const auto reply = ToRegisterOrLoginResMessage(*WithRole(kBalancer));
    // The JSON breaks off here, so the reply can't serve as a replacement for the damaged file.
    reply->Roles = "[{";
    server.Answer(MT_DEVICEID_REGISTER_LOGIN_REQ, *reply);
    Tap(panel, "Button_InstantGame");
    EXPECT_EQ(TakeTip(), LocalizationMgr::Get("TEXT_SAVEUNREADABLE"));
    // Without this, a missing text could equal an empty tip and the check above would pass with
    // nothing shown.
    EXPECT_NE(LocalizationMgr::Get("TEXT_SAVEUNREADABLE"), "");
    EXPECT_EQ(status, GS_REGISTERORLOGIN);
    EXPECT_TRUE(Shows(panel));
    EXPECT_EQ(Files::Read("Save_7"), "ENCRnonsense");
}

TEST_F(SignInTest, OnlyAnotherDevicesAccountNeedsAValidToken) {
    // Makes the server create this device's account first, so that its ID is known.
    const auto own = AskServer<RegisterOrLoginResMessage>(RegisterOrLoginWithDeviceIDReqMessage());
    for (const bool isOwn : {false, true}) {
        // !isOwn counts as 1 or 0: the first round stores the ID before the device's own, the
        // second its own. The token is invalid in both.
        LoginTokenMgr::WriteTokenToFile({own->UserID - !isOwn, "replaced"});
        Tap(panel, "Button_InstantGame");
        // Holds for both rounds. For another account the game may not turn to the device ID after
        // the refusal, as that would silently open a different game.
        EXPECT_EQ(server.TakeLastRequest(), MT_TOKEN_LOGIN_REQ) << "a refused sign-in has opened another account";
        EXPECT_EQ(TakeTip(), isOwn ? "" : LocalizationMgr::Get("ERR_ACCOUNT_RELOGIN"));
        EXPECT_EQ(status, isOwn ? GS_CREATENAME : GS_REGISTERORLOGIN);
    }
}

TEST_F(SignInTest, LoggingOutIsOfferedWhileThereIsALogin) {
    // A token file counts as a login even if it can't be read; otherwise the player would have no
    // way to be rid of it.
    Files::Write("Token", "unreadable");
    ui.ShowRegisterOrLoginPanel(false);
    ui.ShowRegisterOrLoginPanel(true);
    EXPECT_TRUE(Shows(panel, "Button_Logout"));
    server.Answer(MT_DEVICEID_REGISTER_LOGIN_REQ, Result(kRefused));
    Tap(panel, "Button_InstantGame");
    EXPECT_FALSE(Shows(panel, "Button_Logout"));
}

TEST_F(SignInTest, WhoPlaysAloneGoesOnWithTheirFileInANewDatabase) {
    // The new database gives this device ID 21, while its game is in the file of user 22. A file
    // for 21 already exists and has to be kept before the game moves there.
    Files::Write("Save_21", "of whom the old database knew by the new ID");
    const auto obstacle = folder.Path() / "Save_21.new";
    std::filesystem::create_directory(obstacle);
    StartInNewDatabase("");
    EXPECT_EQ(TakeTip(), LocalizationMgr::Get("TEXT_SAVEFAILED"));
    EXPECT_EQ(status, GS_REGISTERORLOGIN);
    std::filesystem::remove(obstacle);
    const auto signIn = [] { return AskServer<RegisterOrLoginResMessage>(RegisterOrLoginWithDeviceIDReqMessage()); };
    // The server does what either request asks for, but the game is told otherwise.
    for (const MsgType lost : {MT_UPLOAD_SAVE_REQ, MT_UPDATE_NAME_REQ}) {
        server.Answer(lost, Result(kRefused));
        Tap(panel, "Button_InstantGame");
        EXPECT_NE(TakeTip(), "");
        EXPECT_EQ(status, GS_REGISTERORLOGIN);
        EXPECT_EQ(signIn()->CoinNum, 321) << "another device would begin anew";
        server.Answer(lost, Result(0));
    }
    Tap(panel, "Button_InstantGame");
    EXPECT_EQ(status, GS_INIT);
    // Quitting uploads the game, so the account read next shows what the server holds after a full
    // session.
    GlobalInstance::Instance()->OnQuit();
    const auto account = signIn();
    EXPECT_EQ(account->UserID, 21);
    EXPECT_EQ(account->Name, "阿九");
    EXPECT_EQ(account->CoinNum, 321);
    EXPECT_THAT(account->Roles.value(), HasSubstr(ToText(kBalancer)));
    EXPECT_TRUE(Files::Exists("Save_21_kept_1"));
}

TEST_F(SignInTest, ANewDatabaseOfAnotherServerGetsNoOldGame) {
    // With a folder of its own the server is somebody else's, so the file of user 22 isn't carried
    // over and the account starts with a name.
    StartInNewDatabase("OtherServers/1/");
    EXPECT_EQ(status, GS_CREATENAME);
}

TEST_F(SignInTest, ChecksARegistrationBeforeItIsSent) {
    const struct {
        const char *account, *password, *repeated;
        std::string tip;
        MsgType request;
    } cases[] = {
        {"a@b.c", " ", "x", Localization::TEXT_ACCOUNTORPASSWORDEMPTY(), MT_NONE},
        {"nobody", "lamp", "Lamp", Localization::TEXT_PASSWORDNOTSAME(), MT_NONE},
        {"nobody", "lamp", "lamp", Localization::TEXT_ACCOUNTMUSTBEEMAIL(), MT_NONE},
        {" a@b.c ", "lamp ", " lamp", "The porter says no", MT_ACCOUNT_REGISTER_REQ},
    };
    server.Answer(MT_ACCOUNT_REGISTER_REQ, Result(kRefused));
    Tap(panel, "Button_AccountRegister");
    // The cases follow the order of the checks: a blank password is told before the mismatch with
    // "x", and a mismatch before the missing address. In the last case "lamp " and " lamp" agree
    // once trimmed, so the request goes out and the server's own refusal is shown.
    for (const auto& c : cases) {
        On<InputField>(panel, "InputField_Account").SetText(c.account);
        On<InputField>(panel, "InputField_Password").SetText(c.password);
        On<InputField>(panel, "InputField_PasswordValidate").SetText(c.repeated);
        Tap(panel, "Button_Register");
        EXPECT_EQ(TakeTip(), c.tip);
        EXPECT_EQ(server.TakeLastRequest(), c.request);
    }
    EXPECT_THAT(server.LastText(), HasSubstr("\"Account\":\"a@b.c\""));
    // The password may not appear in the request as it was typed.
    EXPECT_THAT(server.LastText(), testing::Not(HasSubstr("lamp")));
}

TEST(EmailAddress, IsANameAndTwoLabelsOrMore) {
    for (const char* account : {"a@b.c", "_a-b@mail.tower-9.example", "9@9.9", "li.ming@example.com"})
        EXPECT_TRUE(IsEmailAddress(account));
    for (const char* account : {"", "a", "a@b", "-a@b.c", "a..b@c.d", ".a@c.d", "a.@c.d", "@b.c", "a@.c", "a@b..c",
                                "a@b.c.", "a@b.-c", "a@b@c.d", "a@b.c ", "阿@b.c"})
        EXPECT_FALSE(IsEmailAddress(account)) << account;
}

/// Answers at once, and records its calls.
class RecordingService final : public SocialService {
public:
    SocialResult answer;
    std::string token;
    std::vector<std::string> asked;

    bool IsAvailable() const override { return true; }
    void CancelAuthorize(int platform) override { asked.push_back("forget " + std::to_string(platform)); }
    void GetUserInfo(int platform, Handler handler) override {
        asked.push_back("who " + std::to_string(platform));
        // Fills in the platform that was asked for, so a test needn't set it. The handler runs
        // before this method returns, so the whole sign-in is over when Tap returns.
        answer.platform = platform;
        handler(answer);
    }
    std::string AccessToken(int) const override { return token; }
};

TEST_F(SignInTest, AnotherPlatformTellsWhoThePlayerIs) {
    errors.Announce("fail! throwable stack");
    const auto service = std::make_shared<RecordingService>();
    SocialService::Use(service);
    ui.ShowRegisterOrLoginPanel(false);
    // The panel was already open before the service was set, so it is shown anew to choose its
    // buttons again.
    ui.ShowRegisterOrLoginPanel(true);
    EXPECT_FALSE(Shows(panel, "Button_InstantGame"));
    server.Answer(MT_REGISTER_OR_LOGIN_WITH_JUDGE_REQ, Result(kRefused));

    using enum ResponseState;
    const struct {
        const char* button;
        SocialResult answer;
        const char* token;
        const char* sent;
    } cases[] = {
        {"Button_WeiXin",
         {Success, 0, {{"unionid", "u1"}, {"id", "x"}}},
         "t1",
         R"("Account":"u1","Password":"t1","SocialPlatform":1)"},
        {"Button_Facebook", {Success, 0, {{"id", "f1"}}}, "t2", R"("Account":"f1","Password":"t2","SocialPlatform":2)"},
        {"Button_WeiXin", {Success, 0, {{"id", "x"}}}, "t1", nullptr},
        {"Button_Facebook", {Success, 0, {{"id", "f1"}}}, "", nullptr},
        {"Button_WeiXin", {Cancel, 0, {}}, "t1", nullptr},
        {"Button_WeiXin", {Fail, 0, {{"unionid", "u1"}}}, "t1", nullptr},
    };
    // Button_WeiXin needs "unionid" and sends nothing with "id" alone, while Button_Facebook takes
    // "id". A missing token, a cancelled or a failed request sends nothing either.
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.button << ' ' << int(c.answer.state));
        service->answer = c.answer;
        service->token = c.token;
        Tap(panel, c.button);
        EXPECT_EQ(server.TakeLastRequest(), c.sent ? MT_REGISTER_OR_LOGIN_WITH_JUDGE_REQ : MT_NONE);
        EXPECT_THAT(server.LastText(), HasSubstr(c.sent ? c.sent : ""));
        // The busy panel has to go after every outcome, also where no request follows.
        EXPECT_FALSE(Shows(ui.busyPanel));
    }

    // A stored token is used without asking the platform, if it came from that platform.
    LoginTokenMgr::WriteTokenToFile({7, "open sesame", "", int(SocialPlatformType::Facebook)});
    server.Answer(MT_TOKEN_LOGIN_REQ, Result(kRefused));
    service->asked.clear();
    Tap(panel, "Button_Facebook");
    EXPECT_EQ(server.TakeLastRequest(), MT_TOKEN_LOGIN_REQ);
    Tap(panel, "Button_WeiXin");
    // Looks at both taps together: the first has added no call. The service knows this platform as
    // 22, whereas the request above carries SocialPlatform 1.
    EXPECT_THAT(service->asked, testing::ElementsAre("forget 22", "who 22"));
}

TEST_F(SignInTest, ShowsItsStillPictureUntilAFilmBegins) {
    FilmService& film = FilmService::Current();
    // Being ready is not enough: the still picture has to stay until there is a frame to cover it.
    film.ready.Raise();
    EXPECT_TRUE(Shows(panel, "Tower"));
    ui.ShowLoadingPanel(true);
    film.firstFrameReady.Raise();
    EXPECT_FALSE(Shows(panel, "Tower"));
    Play("expect gone Panel_Loading");
}

TEST_F(SignInTest, TakesOnlyItsOwnReplyFromThePersistentConnection) {
    // Takes the reply by value, so setting the ID leaves the caller's account unchanged for the
    // next delivery.
    const auto deliver = [](auto reply, int msgID) {
        reply.MsgID = msgID;
        MessageProcessor::ProcessMessageNeedNotResp(reply);
    };
    RegisterOrLoginResMessage account = *ToRegisterOrLoginResMessage(*WithRole(kBalancer));
    account.Token = "open sesame";

    ui.registerOrLoginPanel->AwaitLoginReply(4);
    deliver(account, 3);
    // A refusal also ends the wait for number 4, so the account that comes later under the same
    // number is ignored.
    deliver(Result(kRefused), 4);
    EXPECT_EQ(TakeTip(), "The porter says no");
    deliver(account, 4);
    EXPECT_EQ(status, GS_REGISTERORLOGIN) << "a request has one reply";

    ui.registerOrLoginPanel->AwaitLoginReply(5);
    deliver(account, 5);
    // The sign-in is checked after a frame has run, since the reply comes from the connection and
    // not from a tap.
    world->Frame(0.02f);
    EXPECT_EQ(status, GS_ROLEMANAGEMENT);
    EXPECT_EQ(LoginTokenMgr::ReadTokenFromFile().value().Token, "open sesame");
}

} // namespace
} // namespace game
