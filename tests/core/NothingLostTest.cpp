/*
 * Plays through moments in which a game could lose something, such as a kill, a failed save, a
 * lost reply or a clock that is wrong, and compares the game in memory with the file on the disk
 * and the last upload. Play runs a script of commands and taps, OnTheDisk reads the file back as
 * the next start would, and server stands for the other side and can be told to lose its replies.
 * Several tests hold the clock and release it at their end, because it is set through static
 * calls.
 */
#include "engine/base/Clock.h"
#include "game/core/save/SaveFile.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/scene/LevelNews.h"
#include "game/core/scene/SaveUpload.h"
#include "game/core/screens/Notices.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/items/RoleStats.h"
#include "game/net/AccountMessages.h"
#include "game/net/HaterMessages.h"
#include "game/net/ServerReply.h"
#include "tests/core/StartedGame.h"

namespace game {
namespace {

class NothingLostTest : public StartedGame {
protected:
    static GameProgressData& SavedGame() { return *GameProgressData::Instance(); }

    /// Returns the save that the next start would load if the game were killed now.
    static std::unique_ptr<GameProgressData> OnTheDisk() {
        return CreateWithRegisterOrLoginResMessage(
            LoadRegisterOrLoginResMessageFromUserSaveFile(SavedGame().UserID).get());
    }

    // A tip that is no longer visible counts as none, so an old text can't satisfy a test.
    static std::string ShownTip() {
        const UITipPanel& tip = *UIManager::Inst().tipPanel;
        return tip.Owner()->ActiveInHierarchy() ? tip.Tip() : "";
    }
};

TEST_F(NothingLostTest, TheStartingKitIsOnTheDiskOnceTheRoleHasEntered) {
    // The test asks for no save itself, so the weapon found in the file must have been written as
    // part of entering.
    Play("save hall; set BagItems/0/weapon null; set BagItems/0/clothes null; set BagItems/0/legGuard null");
    EXPECT_TRUE(OnTheDisk()->BagItems[0]->weapon);
}

TEST_F(NothingLostTest, ARoleOfAnUnknownLevelStaysOutAndIsKept) {
    errors.Announce("know no strength");
    Play("save hall");
    // No strength is known for this level, so the role is sent back to the role management instead
    // of entering.
    SavedGame().CurrentRole()->curLevel = 999;
    status = GameStatus::GS_INITROLE;
    Play("wait status = GS_ROLEMANAGEMENT");
    EXPECT_EQ(ShownTip(), LocalizationMgr::Get("TEXT_ROLECANNOTENTER"));
    // Saving after the refusal must neither drop the role nor change its level.
    ASSERT_TRUE(GlobalInstance::Instance()->Save());
    EXPECT_EQ(OnTheDisk()->Roles[0]->curLevel, 999);
    EXPECT_TRUE(IsProfession(OnTheDisk()->Roles[0]->ID));
}

TEST_F(NothingLostTest, ASaveThatFailsIsToldAndTheNextOneTriesAgain) {
    Play("save hall; coins 1\ncoins 2");
    // A folder in the place of the temporary file makes the save fail, even for root.
    const auto obstacle = folder.Path() / Format("Save_{0}.new", SavedGame().UserID);
    std::filesystem::create_directory(obstacle);
    Play("tap Panel_Keys/ButtonSet\nwait Panel_About\npass 0.3\ntap Panel_About/Button_UploadSave");
    EXPECT_EQ(ShownTip(), LocalizationMgr::Get("TEXT_SAVEFAILED"));
    // The file still has the coins of the last save that worked, while memory already has 2.
    EXPECT_EQ(OnTheDisk()->CoinNum, 1);
    // The comma belongs to the searched text: "2," can't be mistaken for the beginning of a longer
    // number such as 25.
    const auto expectUpload = [&](const std::string& coins) {
        EXPECT_EQ(server.TakeLastRequest(), MsgType::MT_UPLOAD_SAVE_REQ);
        EXPECT_NE(server.LastText().find("\"CoinNum\":" + coins), std::string::npos) << "an outdated game was uploaded";
    };
    // The upload takes the game from memory, so it carries 2 coins although the file has stayed at
    // 1.
    expectUpload("2,");
    Play("coins 3");
    GlobalInstance::Instance()->OnFocusLost();
    expectUpload("3,");
    // The change of floor has begun but no frame has run yet. Losing the focus at this moment must
    // send nothing.
    GlobalInstance::Instance()->ChangeLevel(0, 1);
    GlobalInstance::Instance()->OnFocusLost();
    EXPECT_EQ(server.TakeLastRequest(), MsgType::MT_NONE) << "a role between two floors was uploaded";
    Play("wait status = GS_MAZE");

    std::filesystem::remove(obstacle);
    // Once the folder is out of the way, a single save catches up with all that the file has
    // missed.
    EXPECT_TRUE(GlobalInstance::Instance()->Save());
    EXPECT_EQ(OnTheDisk()->CoinNum, 3);
}

TEST_F(NothingLostTest, WhatANoticePaysIsOnTheDiskAndOnTheServer) {
    Play("save hall; coins 1; role 1 DEFENDER MALE; die 0");
    RewardHaterFinishedNotificationInfo bounty;
    bounty.Coin = 100;
    GetHatersAndNotificationsResMessage news;
    news.Notification = {{.Info = ToJson(bounty)}};
    server.Answer(MsgType::MT_GET_HATERS_AND_NOTIFICATIONS_REQ, news);
    Play("floor 1");
    // The 1 coin from before and the bounty of 100. The test asks for no save, so the floor change
    // has to write and upload them.
    EXPECT_EQ(OnTheDisk()->CoinNum, 101);
    EXPECT_NE(server.LastText().find("\"CoinNum\":101,"), std::string::npos);
}

TEST_F(NothingLostTest, WhoChangesPlacesGoesOnEvenIfTheClockWasAheadOnce) {
    const std::int64_t now = Clock::UnixTime();
    // The first save is made with the clock eight hours ahead. After that the clock goes back, so
    // newer progress bears an earlier time.
    Clock::Hold(now + 8 * 3600);
    Play("save hall; coins 10");
    Clock::Hold(now);
    // Three rounds, expecting 10, 1010 and 2010 coins. Each one changes the server folder before
    // the login and must find the coins that the round before has set.
    for (int coins = 10; coins < 3010; coins += 1000) {
        Restart();
        NetSettings settings = NetSettings::Current();
        settings.serverFolder = settings.serverFolder.empty() ? "OtherServers/1/" : "";
        NetSettings::Use(settings);
        Play(Format("login\nexpect coins = {0}\ncoins {1}", coins, coins + 1000));
    }
    Clock::Release();
}

TEST_F(NothingLostTest, ADeviceThatHasOnlyWaitedUndoesNothing) {
    Clock::Hold(Clock::UnixTime());
    Play("save hall; coins 10");
    ASSERT_TRUE(GlobalInstance::Instance()->Save());
    // This copy plays the part of another device: it is 20 seconds newer and has 1000 coins more.
    const auto elsewhere = OnTheDisk();
    elsewhere->TimeStamp += 20;
    elsewhere->CoinNum = 1010;
    ASSERT_TRUE(UploadSave(UploadSaveReqMessage(*ToRegisterOrLoginResMessage(*elsewhere))).succeeded);
    // The local game goes on for longer than those 20 seconds without gaining anything. If that
    // made its copy the newer one, the login would bring back 10 coins instead of 1010.
    Play("walk 19,5\npass 60");
    Restart();
    // The hour separates an old time from one set at the login. A file stamped on entering would
    // fail the check against 3000 seconds.
    Clock::Pass(3600);
    Play("login\nexpect coins = 1010");
    EXPECT_LT(OnTheDisk()->TimeStamp, Clock::UnixTime() - 3000) << "entering the hall alone makes no copy newer";
    Clock::Release();
}

TEST_F(NothingLostTest, AnAccountThatIsKilledRightAfterNamingHasItsStartingBalances) {
    world->LoadScene("test");
    Play("wait status = GS_REGISTERORLOGIN\npass 1\ntap Button_InstantGame\nwait status = GS_CREATENAME");
    UpdateNameReqMessage naming;
    naming.Name = "阿九";
    // The name goes to the server directly, and the kill follows at once, so the game never gets
    // to act on the reply.
    ASSERT_TRUE(AskServer(naming));
    Kill();
    world->LoadScene("test");
    Play("wait status = GS_REGISTERORLOGIN\npass 1\ntap Button_InstantGame\nwait status = GS_ROLEMANAGEMENT\n"
         "expect coins = 100\nexpect diamonds = 60");
}

TEST_F(NothingLostTest, EitherAnItemThatWaitsForRoomOrItsSourceSurvivesAKill) {
    const std::string drop = "tap Panel_DialogYesNo/ButtonNo", pick = "tap Panel_DialogYesNo/ButtonYes";
    // Accepts the item, deletes what lies in one cell of the bag to make room, and closes the bag.
    const std::string store = pick + "\npass 0.3\ntap Panel_Bag/ButtonDelete\ntap Panel_Bag/BagCell(Clone)23\n"
                                     "tap Panel_Bag/ButtonDelete\ntap Panel_RightTab/ButtonCloseBag";
    const std::string confirm = "tap Panel_BattleSettlement/Button_OK\npass 0.3\n";
    enum Source { Box, FullStorage, Event, Victory };
    // For each source and answer: whether the box or event is still there after the kill, and
    // where the item is found then. An open question (an empty answer) leaves the item in the
    // storage, or the box unopened if the storage is full too.
    const struct {
        Source source;
        std::string answer;
        bool sourceSurvives;
        int inBag, inStorage;
    } cases[] = {
        {Box, "", false, 0, 1},     {Box, pick, false, 0, 1},        {Box, drop, false, 0, 0},
        {Box, store, false, 1, 0},  {FullStorage, "", true, 0, 0},   {FullStorage, store, false, 1, 0},
        {Event, "", false, 0, 1},   {Event, pick, false, 0, 1},      {Event, drop, false, 0, 0},
        {Victory, "", false, 0, 1}, {Victory, confirm, false, 0, 1}, {Victory, confirm + store, false, 1, 0},
    };
    const auto sources = [] { return SavedGame().BoxDatas.size() + SavedGame().RandomEventDatas.size(); };
    // Counts all but item 67000, which serves only to fill the places.
    const auto finds = [](const ItemPlace& place) {
        int count = 0;
        place.ForEachItem([&](const BagItemData& item) { count += item.ID != 67000; });
        return count;
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(Format("source {0}: {1}", int(c.source), c.answer));
        Play("save hall; item 67000 2376; floor 1\nnomonsters");
        // Taken before the box or event is touched, so one that was used up shows as a difference
        // of 1.
        const std::size_t before = sources();
        if (c.source == FullStorage) Play("stored 67000 2376");
        if (c.source == Box || c.source == FullStorage) Play("draws 0.8\nplace TreasureBox\nwait Panel_DialogYesNo");
        if (c.source == Event) Play("place RadomEvent1\npass 0.3\ntap Panel_RadomEventUI/Confirm");
        if (c.source == Victory)
            UIManager::Inst().ShowBattleSettlementPanel(true, 0, 0, GenerateBagItemDataWithID(50001));
        // Saves while the question is still open. The save after the answer then has to replace
        // what this one wrote, or a dropped item would come back.
        ASSERT_TRUE(GlobalInstance::Instance()->Save());
        Play("pass 0.3\n" + c.answer);
        ASSERT_TRUE(GlobalInstance::Instance()->Save());
        // The running game doesn't show the waiting item in its storage, even where the next login
        // finds it there.
        EXPECT_EQ(finds(Inventory().Storage()), 0);

        Kill();
        Play("login");
        // A victory uses up neither a box nor an event, so nothing may be missing in that case.
        EXPECT_EQ(before - sources(), c.source != Victory && !c.sourceSurvives ? 1u : 0u);
        EXPECT_EQ(finds(Inventory().Bag()), c.inBag);
        EXPECT_EQ(finds(Inventory().Storage()), c.inStorage);
        // Removes the save, so that the next case doesn't begin with this one's items.
        DeleteUserSaveFile(SavedGame().UserID);
        Kill();
    }
}

TEST_F(NothingLostTest, AGiftWhoseReplyIsLostIsPaidOnceAtTheNextAttempt) {
    Play("save hall");
    const struct {
        std::string open, claim, close;
    } cases[] = {{"ButtonActivity", "Day_1/ButtonSign", "ButtonCloseSignIn"},
                 {"ButtonSystemMessage", "Messages/GetButton", "ButtonCloseMail"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.claim);
        Play("coins 0\ntap " + c.open + "\npass 0.3");
        // The claim is sent but its reply gets lost, so the game must not pay on its own.
        server.Suffer(Fault::GoneInMidReply);
        Play("tap " + c.claim + "\nexpect coins = 0");
        server.Suffer(Fault::None);
        // Two fingers press the same button at once. Only one payment may come of it, so the file
        // must have 200 coins and not 400.
        Play(Format("press 1 {0}\npress 2 {0}\nrelease 1\nrelease 2\nexpect gone {0}\ntap {1}", c.claim, c.close));
        EXPECT_EQ(OnTheDisk()->CoinNum, 200);
    }
}

TEST_F(NothingLostTest, ANoticeWhoseReplyIsLostComesAgainAndPaysOnce) {
    Clock::Hold(Clock::UnixTime());
    Play("save hall; role 1 DEFENDER MALE; die 0; coins 0");
    HaterRoleInfo fallen;
    fallen.Coin = 100;
    AddRewardHaterTaskReqMessage bounty;
    bounty.RoleInfo = ToJson(fallen);
    ASSERT_TRUE(AskServer(bounty));
    Clock::Pass(15 * 60);
    server.Suffer(Fault::GoneInMidReply);
    Play("floor 1\nexpect coins = 0");
    server.Suffer(Fault::None);
    // The lost reply left 0 coins and the notice unpaid. On floor 2 it comes again: 90 of the 100
    // coins arrive and the fallen role is alive in the save. Floor 3 must not pay a second time.
    Play("floor 2\nexpect coins = 90\nexpect saved Roles/0/isAlive\nfloor 3\nexpect coins = 90");
    Clock::Release();
}

TEST_F(NothingLostTest, ALearnedTalentIsOnTheDisk) {
    Play("save hall; level 10; set TalentProgress/0/TalentPoints 50\ntap Panel_Keys/ButtonTalent\npass 0.3\ntap "
         "IconEnergy1\ntap ButtonAwake");
    // No save is asked for here, so fewer than 50 points in the file show that learning the talent
    // wrote it.
    EXPECT_LT(OnTheDisk()->TalentProgress[0]->TalentPoints, 50);
}

TEST_F(NothingLostTest, ALevelAndTheExperienceThatIsLeftAreOnTheDisk) {
    Play("save hall; exp 1000");
    UIManager::Inst().ShowLevelUpPanel(true);
    Play("pass 0.3\ntap Panel_LevelUp/ButtonLevelUp");
    const RoleData role = *OnTheDisk()->Roles[0];
    EXPECT_EQ(role.curLevel, 2);
    // Going from level 1 to 2 costs the experience listed for level 1, and the rest of the 1000
    // must be kept.
    EXPECT_EQ(role.curExp, 1000 - GetPlayerInfo(role.ID, 1)->exp);
}

} // namespace
} // namespace game
