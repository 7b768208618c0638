#include "game/characters/screens/UIRegister.h"
#include "game/core/save/SaveFile.h"
#include "game/core/screens/Dialogs.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/items/RoleStats.h"
#include "game/net/HaterMessages.h"
#include "tests/accounts/AtLogin.h"

#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

namespace game {
namespace {

using enum GameStatus;
using enum MsgType;
using enum RoleManagementStatus;

class RoleScreenTest : public AtLogin {
protected:
    RoleScreenTest() { BattleManager::Instance().playerInfo = GetPlayerInfo(kBalancer, 1).value(); }

    void Open(std::unique_ptr<GameProgressData> savedGame, RoleManagementStatus mode) {
        GameProgressData::Install(std::move(savedGame));
        status = GS_ROLEMANAGEMENT;
        ui.RegisterUI->ShowRoleManagementPanel(false, RMS_STARTGAME);
        ui.RegisterUI->ShowRoleManagementPanel(true, mode);
    }
    void ChooseFirstSlot() { On<Toggle>(&On<RoleCreateOrChoice>(panel, "Slot0"), "Toggle_Role").Switch(true); }
    void SayYes() { Tap(ui.dialogYesNoPanel, "ButtonYes"); }
    std::string TakeMessage() {
        const std::string message = Shows(ui.dialogOKPanel) ? On<Text>(ui.dialogOKPanel, "TextInfo").text : "";
        ui.ShowDialogOKPanel(false);
        return message;
    }

    static GameProgressData& SavedGame() { return *GameProgressData::Instance(); }

    const UIRoleManagementPanel* panel = &On<UIRoleManagementPanel>(ui.RegisterUI, "Panel_RoleManagement");
};

TEST_F(RoleScreenTest, EntersTheGameAsItWasOpened) {
    const struct {
        RoleManagementStatus mode;
        int reply;
        GameStatus next;
        bool loadsFloor;
    } cases[] = {
        {RMS_STARTGAME, 0, GS_INIT, true},
        {RMS_DIE, 0, GS_INITROLE, false},
        {RMS_ROLEMANAGEMENT, 0, GS_INITROLE, false},
        {RMS_BACK, 0, GS_INITROLE, false},
        {RMS_BACK, kRefused, GS_ROLEMANAGEMENT, true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << "mode " << int(c.mode) << ", reply " << c.reply);
        server.Answer(MT_UPDATE_ROLE_INFO_REQ, Result(c.reply));
        GlobalVariables::Instance().shoulLoadSave = true;
        Open(WithRole(kBalancer), c.mode);
        Tap(panel, "Button_OK");
        EXPECT_EQ(server.TakeLastRequest(), MT_UPDATE_ROLE_INFO_REQ);
        EXPECT_EQ(status, c.next);
        EXPECT_EQ(Shows(panel), c.next == GS_ROLEMANAGEMENT);
        EXPECT_EQ(GlobalVariables::Instance().shoulLoadSave, c.loadsFloor);
        EXPECT_EQ(TakeTip(), c.reply == 0 ? "" : "The porter says no");
    }
}

TEST_F(RoleScreenTest, OnlyLivingRolesAreChosenByThemselves) {
    Open(WithRole(kBalancer, false), RMS_STARTGAME);
    EXPECT_FALSE(Shows(panel, "Button_Delete"));
    ChooseFirstSlot();
    EXPECT_TRUE(Shows(panel, "Button_Delete"));
    EXPECT_EQ(On<Text>(panel, "Text_Intro").text, "(Lv.1憎恨者)");

    Open(WithRole(30000), RMS_STARTGAME);
    EXPECT_TRUE(Shows(panel, "Button_Create"));
    EXPECT_FALSE(Shows(panel, "Toggle_Role"));

    Open(nullptr, RMS_STARTGAME);
    EXPECT_FALSE(Shows(panel, "Button_Create"));
}

TEST_F(RoleScreenTest, AFreeSlotIsPointedOutThoughARoleWithoutAProfessionIsInIt) {
    auto savedGame = WithRole(kBalancer, false);
    savedGame->Roles.assign(MAX_ROLE, savedGame->Roles[0]);
    savedGame->Roles[3].emplace();
    Open(std::move(savedGame), RMS_STARTGAME);
    EXPECT_TRUE(Shows(panel, "Create"));
    EXPECT_FALSE(Shows(panel, "NoSlot"));
}

TEST_F(RoleScreenTest, FreedRolesAreBackBeforeAPriceIsPaid) {
    const auto free = [this](const std::vector<int>& slots) {
        GetHatersAndNotificationsResMessage news;
        for (const int slot : slots) {
            RewardHaterFinishedNotificationInfo bounty;
            bounty.RoleIdx = slot;
            bounty.Coin = 100;
            news.Notification.push_back({.Info = ToJson(bounty)});
        }
        server.Answer(MT_GET_HATERS_AND_NOTIFICATIONS_REQ, news);
    };
    const struct {
        std::string button;
        bool isQuestionOpen;
    } cases[] = {
        {"", false}, {"Button_OK", false}, {"Button_OK", true}, {"Button_Delete", false}, {"Button_Delete", true}};
    for (const auto& [button, isQuestionOpen] : cases) {
        SCOPED_TRACE((button.empty() ? "at the opening" : button) + (isQuestionOpen ? ", with its question open" : ""));
        auto savedGame = WithRole(kBalancer, false);
        savedGame->Roles[1] = savedGame->Roles[2] = savedGame->Roles[0];
        savedGame->NonRewardHaterDatas = {std::make_shared<HaterTaskInfo>()};
        savedGame->DiamondNum = 500;
        free(button.empty() ? std::vector{1, 2} : std::vector<int>());
        Open(std::move(savedGame), RMS_STARTGAME);
        if (!button.empty()) {
            On<Toggle>(&On<RoleCreateOrChoice>(panel, "Slot2"), "Toggle_Role").Switch(true);
            if (isQuestionOpen) Tap(panel, button.c_str());
            free({1, 2});
            isQuestionOpen ? SayYes() : Tap(panel, button.c_str());
        }
        EXPECT_FALSE(Shows(ui.dialogYesNoPanel));
        EXPECT_EQ(On<Text>(&On<Button>(panel, "Button_OK"), "Text").text, "进入游戏");
        EXPECT_EQ(On<Toggle>(&On<RoleCreateOrChoice>(panel, "Slot2"), "Toggle_Role").On(), !button.empty());
        EXPECT_EQ(std::exchange(NotificationMgr::Instance().Notifications, {}).size(), 2u);
        EXPECT_THAT(server.LastText(), testing::HasSubstr(R"("CoinNum":200,)")) << "the coins weren't uploaded";

        ASSERT_TRUE(LoadFromUserSaveFile(7));
        EXPECT_EQ(SavedGame().CoinNum, 200);
        EXPECT_EQ(SavedGame().DiamondNum, 500);
        EXPECT_FALSE(SavedGame().Roles[0]->isAlive);
        EXPECT_TRUE(SavedGame().Roles[1]->isAlive && SavedGame().Roles[2]->isAlive);
        EXPECT_EQ(SavedGame().NonRewardHaterDatas.size(), 1u) << "they belong to the saved floor";
    }
}

TEST_F(RoleScreenTest, BuysADeadRoleBackOnceTheServerLetsItGo) {
    const Price price = GetOtherCost("COST_REDEEM").value();
    const struct {
        int diamonds, reply;
        bool isAsked, isAlive;
        std::string message;
    } cases[] = {
        {price.amount - 1, 0, false, false, Format(Localization::TEXT_COSTNOTENOUGH(), Localization::TEXT_DIAMOND())},
        {price.amount, kRefused, true, false, Localization::TEXT_CANNOTDELETEROLE()},
        {price.amount, 0, true, true, Format(Localization::TEXT_REDEEMTIP(), 5, 3)},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.message);
        server.Answer(MT_REMOVE_HATER_TASK_REQ, Result(c.reply, 5, 3));
        Open(WithRole(kBalancer, false), RMS_STARTGAME);
        SavedGame().DiamondNum = c.diamonds;
        SaveToUserSaveFile(7);
        ChooseFirstSlot();
        Tap(panel, "Button_OK");
        server.TakeLastRequest();
        SayYes();
        EXPECT_EQ(server.TakeLastRequest(), c.isAsked ? MT_REMOVE_HATER_TASK_REQ : MT_NONE);
        EXPECT_EQ(TakeMessage(), c.message);

        ASSERT_TRUE(LoadFromUserSaveFile(7));
        EXPECT_EQ(SavedGame().Roles[0]->isAlive, c.isAlive);
        EXPECT_EQ(SavedGame().DiamondNum, c.isAlive ? 0 : c.diamonds);
        EXPECT_EQ(SavedGame().CoinNum, c.isAlive ? 5 : 0);
        EXPECT_EQ(SavedGame().HaterCoinNum, c.isAlive ? 3 : 0);
    }
}

TEST_F(RoleScreenTest, DeletesADeadRoleOnlyIfTheServerLetsItGo) {
    const struct {
        bool isAlive;
        int reply;
        bool isAsked, isGone;
    } cases[] = {{true, kRefused, false, true}, {false, kRefused, true, false}, {false, 0, true, true}};
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << (c.isAlive ? "alive" : "dead") << ", reply " << c.reply);
        server.Answer(MT_REMOVE_HATER_TASK_REQ, Result(c.reply));
        Open(WithRole(kBalancer, c.isAlive), RMS_STARTGAME);
        SaveToUserSaveFile(7);
        ChooseFirstSlot();
        Tap(panel, "Button_Delete");
        SayYes();
        EXPECT_EQ(server.TakeLastRequest(), c.isAsked ? MT_REMOVE_HATER_TASK_REQ : MT_NONE);
        EXPECT_EQ(TakeTip(), c.isGone ? "" : Localization::TEXT_CANNOTDELETEROLE());
        ASSERT_TRUE(LoadFromUserSaveFile(7));
        EXPECT_EQ(!SavedGame().Roles[0], c.isGone);
        EXPECT_EQ(!SavedGame().BagItems[0], c.isGone);
    }
}

TEST_F(RoleScreenTest, ANewRoleIsWhatWasChosen) {
    Open(std::make_unique<GameProgressData>(), RMS_STARTGAME);
    Tap(&On<RoleCreateOrChoice>(panel, "Slot1"), "Button_Create");
    const auto* first = &On<UIRoleCreationProfessionPanel>(ui.RegisterUI, "Panel_RoleCreationProfession");
    On<Toggle>(first, "HuiZhang_XingYunZhe").Switch(true);
    EXPECT_FALSE(On<Button>(first, "Button_OK").interactable);
    On<Toggle>(first, "HuiZhang_FangYuZhe").Switch(true);
    EXPECT_TRUE(On<Button>(first, "Button_OK").interactable);
    Tap(first, "Button_OK");
    const RoleData& role = *SavedGame().Roles[1];
    EXPECT_EQ(role.ID, int(AvatarProfessionID::DEFENDER_ID));
    EXPECT_EQ(role.profession, AvatarProfession::DEFENDER);
    EXPECT_GT(role.curHP, 0);

    const auto* second = &On<UIRoleCreationAvatarPanel>(ui.RegisterUI, "Panel_RoleCreationAvatar");
    const auto& skin = role.avatarData.Skeleton.Path;
    EXPECT_EQ(skin, "Rigs/Players/Skeletons/Female/Yellow/skeleton");
    Tap(&On<UISwitchBar>(second, "SwitchBar_Skin"), "ButtonNext");
    EXPECT_EQ(skin, "Rigs/Players/Skeletons/Female/White/skeleton");
    On<Toggle>(second, "Toggle_Male").Switch(true);
    EXPECT_EQ(skin, "Rigs/Players/Skeletons/Male/Yellow/skeleton");
    Tap(second, "Button_Back");
    Tap(first, "Button_Back");
    EXPECT_FALSE(SavedGame().Roles[1]);
    EXPECT_TRUE(Shows(panel));
}

TEST_F(RoleScreenTest, ANewRoleIsOnTheDiskOnceItsLookIsConfirmed) {
    auto afterDeletion = std::make_unique<GameProgressData>();
    afterDeletion->CurrentRoleIdx = 1;
    afterDeletion->DoorDatas = {{0, int(DoorType::Gold)}};
    afterDeletion->VisitedRoomIDs = {0, 3};
    Open(std::move(afterDeletion), RMS_STARTGAME);
    Tap(&On<RoleCreateOrChoice>(panel, "Slot1"), "Button_Create");
    Tap(&On<UIRoleCreationProfessionPanel>(ui.RegisterUI, "Panel_RoleCreationProfession"), "Button_OK");
    Tap(&On<UIRoleCreationAvatarPanel>(ui.RegisterUI, "Panel_RoleCreationAvatar"), "Button_OK");
    ASSERT_TRUE(LoadFromUserSaveFile(SavedGame().UserID));
    ASSERT_TRUE(SavedGame().Roles[1]);
    EXPECT_EQ(SavedGame().Roles[1]->ID, kBalancer);
    // Otherwise a login would resume the floor of the role that had this slot before.
    EXPECT_TRUE(SavedGame().DoorDatas.empty() && SavedGame().VisitedRoomIDs.empty());
}

TEST_F(RoleScreenTest, ASwitchBarStopsAtBothEnds) {
    GameProgressData::Install(WithRole(kBalancer));
    ui.RegisterUI->ShowRoleCreationAvatarPanel(0, true);
    UISwitchBar& bar = On<UISwitchBar>(ui.RegisterUI, "SwitchBar_Hairstyle");
    bar.items = {{RoleSex::Women, {"bun", "braid", "bald"}}};
    bar.words = {{"bald", "none"}};
    std::vector<int> told;
    bar.OnValueChanged.Clear();
    bar.OnValueChanged.Add([&](int index) { told.push_back(index); });

    const auto state = [&] {
        const auto arrow = [&](const char* name) { return On<Button>(&bar, name).interactable; };
        return std::string(arrow("ButtonPrevious") ? "< " : "  ") + On<Text>(&bar, "Text").text +
               (arrow("ButtonNext") ? " >" : "  ");
    };
    bar.Reset(RoleSex::Women);
    std::vector<std::string> seen = {state()};
    for (const char* arrow : {"ButtonPrevious", "ButtonNext", "ButtonNext", "ButtonNext", "ButtonPrevious"}) {
        Tap(&bar, arrow);
        seen.push_back(state());
    }
    bar.Reset(RoleSex::Man);
    seen.push_back(state());
    EXPECT_THAT(seen,
                testing::ElementsAre("  bun >", "  bun >", "< braid >", "< none  ", "< none  ", "< braid >", "    "));
    EXPECT_THAT(told, testing::ElementsAre(1, 2, 1));
}

} // namespace
} // namespace game
