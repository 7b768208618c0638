#include "game/core/save/SaveFile.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/Notices.h"
#include "game/net/HaterMessages.h"
#include "tests/core/StartedGame.h"

namespace game {
namespace {

class NothingLostTest : public StartedGame {
protected:
    static GameProgressData& SavedGame() { return *GameProgressData::Instance(); }

    /// What the next start would find if the game were killed now.
    static std::unique_ptr<GameProgressData> OnTheDisk() {
        return CreateWithRegisterOrLoginResMessage(
            LoadRegisterOrLoginResMessageFromUserSaveFile(SavedGame().UserID).get());
    }

    static std::string ShownTip() {
        const UITipPanel& tip = *UIManager::Inst().tipPanel;
        return tip.Owner()->ActiveInHierarchy() ? tip.Tip() : "";
    }
};

TEST_F(NothingLostTest, TheStartingKitIsOnTheDiskOnceTheRoleHasEntered) {
    Play("save hall; set BagItems/0/weapon null; set BagItems/0/clothes null; set BagItems/0/legGuard null");
    EXPECT_TRUE(OnTheDisk()->BagItems[0]->weapon);
}

TEST_F(NothingLostTest, ARoleOfAnUnknownLevelStaysOutAndIsKept) {
    errors.Announce("know no strength");
    Play("save hall");
    SavedGame().CurrentRole()->curLevel = 999;
    status = GameStatus::GS_INITROLE;
    Play("wait status = GS_ROLEMANAGEMENT");
    EXPECT_EQ(ShownTip(), LocalizationMgr::Get("TEXT_ROLECANNOTENTER"));
    ASSERT_TRUE(GlobalInstance::Instance()->Save());
    EXPECT_EQ(OnTheDisk()->Roles[0]->curLevel, 999);
    EXPECT_TRUE(IsProfession(OnTheDisk()->Roles[0]->ID));
}

TEST_F(NothingLostTest, ASaveThatFailsIsToldAndTheNextOneTriesAgain) {
    Play("save hall; coins 1\ncoins 2");
    // A folder where the file is written aside stops even the superuser.
    const auto obstacle = folder.Path() / Format("Save_{0}.new", SavedGame().UserID);
    std::filesystem::create_directory(obstacle);
    Play("tap Panel_Keys/ButtonSet\nwait Panel_About\npass 0.3\ntap Panel_About/Button_UploadSave");
    EXPECT_EQ(ShownTip(), LocalizationMgr::Get("TEXT_SAVEFAILED"));
    EXPECT_EQ(OnTheDisk()->CoinNum, 1);
    server.TakeLastRequest();
    GlobalInstance::Instance()->OnFocusLost();
    EXPECT_EQ(server.TakeLastRequest(), MsgType::MT_NONE) << "the outdated file was uploaded";

    std::filesystem::remove(obstacle);
    EXPECT_TRUE(GlobalInstance::Instance()->Save());
    EXPECT_EQ(OnTheDisk()->CoinNum, 2);
}

TEST_F(NothingLostTest, WhatANoticePaysIsOnTheDiskAndOnTheServer) {
    Play("save hall; coins 1");
    RewardHaterFinishedNotificationInfo bounty;
    bounty.Coin = 100;
    GetHatersAndNotificationsResMessage news;
    news.Notification = {{.Info = ToJson(bounty)}};
    server.Answer(MsgType::MT_GET_HATERS_AND_NOTIFICATIONS_REQ, news);
    Play("floor 1");
    EXPECT_EQ(OnTheDisk()->CoinNum, 101);
    EXPECT_NE(server.LastText().find("\"CoinNum\":101,"), std::string::npos);
}

} // namespace
} // namespace game
