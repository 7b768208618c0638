/*
 * Runs the started game through its states, from the login screen to the waiting room and the
 * maze, and checks what changes of floor, restarts and queued notices leave behind. The fixture
 * installs a saved game with one role on floor 0. Tests then set the status to GS_INIT and run
 * frames until the wanted state is reached. World, status and managers are shared, so the order of
 * these steps matters.
 */
#include "game/core/scene/GlobalInstance.h"

#include "game/core/save/SaveFile.h"
#include "game/core/screens/Dialogs.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/floor/DoorAgent.h"
#include "game/items/ItemFactory.h"
#include "game/net/NotificationMgr.h"
#include "tests/core/StartedGame.h"

namespace game {
namespace {

using enum GameStatus;

class LevelTest : public StartedGame {
protected:
    static constexpr int kUserID = 7;

    LevelTest() {
        Start();
        auto savedGame = std::make_unique<GameProgressData>();
        savedGame->UserID = kUserID;
        RoleData& role = savedGame->Roles[0].emplace();
        role.ID = int(AvatarProfessionID::BALANCER_ID);
        role.curFloor = 0;
        savedGame->BagItems[0].emplace();
        savedGame->TalentProgress[0].emplace();
        GameProgressData::Install(std::move(savedGame));
    }

    /// Starts the game in a new world, and runs it up to the login screen.
    void Start() {
        world.emplace();
        world->LoadScene("test");
        RunUntil(GS_REGISTERORLOGIN);
    }

    // Gives up after 100 frames. The ASSERT leaves only this function, so a test goes on after a
    // failure here.
    void RunUntil(GameStatus wanted) {
        for (int frame = 0; frame < 100 && status != wanted; ++frame) world->Frame(0.02f);
        ASSERT_EQ(status, wanted);
    }

    static GameProgressData& SavedGame() { return *GameProgressData::Instance(); }
    static Transform& Player() { return BattleManager::Instance().player->Owner()->Place(); }
    static DoorAgent& FirstDoor() { return *BattleManager::Instance().levelAgent->doorList.front(); }
};

TEST_F(LevelTest, AFloorIsFoundAgainAsItWasLeft) {
    status = GS_INIT;
    RunUntil(GS_WAITINGROOM);
    GlobalInstance::Instance()->ChangeLevel(0, 1);
    RunUntil(GS_MAZE);
    EXPECT_EQ(SavedGame().CurrentRole()->maxFloor, 1);

    // The door and the position are changed by hand, so that the restored floor can be told from
    // one that was merely built again.
    FirstDoor().param.type = unsigned(DoorType::Gold);
    Player().SetPosition(Player().Position() + glm::vec3(0.5f, 0, 0.5f));
    const glm::vec3 left = Player().Position();
    world->Quit();
    world->Frame(0);

    // With no game installed any more, what is found below can only come from the save file.
    GameProgressData::Install(nullptr);
    Start();
    ASSERT_TRUE(LoadFromUserSaveFile(kUserID));
    // With this flag GS_INIT leads straight to the maze, without a call of ChangeLevel.
    GlobalVariables::Instance().shoulLoadSave = true;
    status = GS_INIT;
    RunUntil(GS_MAZE);
    EXPECT_EQ(FirstDoor().param.type, unsigned(DoorType::Gold));
    EXPECT_EQ(Player().Position(), left);
}

TEST_F(LevelTest, NoticesWaitUntilTheOneBeforeWasRead) {
    // Runs one frame first, since a waiting notice gets its turn there, and returns an empty text
    // if the dialog is closed.
    const auto seen = [this] {
        world->Frame(0.02f);
        const Object& dialog = *UIManager::Inst().dialogOKPanel->Owner();
        return dialog.ActiveSelf() ? dialog.Find("ImageBackground/TextInfo")->Get<Text>()->text : "";
    };
    const auto confirm = [] {
        UIManager::Inst().dialogOKPanel->Owner()->Find("ImageBackground/ButtonOK")->Get<Button>()->clicked.Raise();
    };
    // A dialog that has nothing to do with the notices is open already, and they must not replace
    // its text.
    UIManager::Inst().ShowDialogOKPanel(true, "something else");
    NotificationMgr::Instance().Notifications = {"first", "second"};
    EXPECT_EQ(seen(), "something else");
    confirm();
    EXPECT_EQ(seen(), "first");
    confirm();
    EXPECT_EQ(seen(), "second");
    confirm();
    EXPECT_EQ(seen(), "");
}

TEST_F(LevelTest, ARoleBeginsWithoutTheKeysAndTheQuickUseBarOfTheLastOne) {
    // A reference to the slot itself, so the check at the end sees whether the slot was emptied.
    ItemPointer& key = SavedGame().StoryBagItems.grids[0][0];
    key = GenerateBagItemDataWithID(63000);
    SavedGame().PropBarDatas[0] = PropBarData{int(EnumType::Medicine), 2, 60002};
    status = GS_INIT;
    RunUntil(GS_WAITINGROOM);
    EXPECT_FALSE(key);
    EXPECT_FALSE(SavedGame().PropBarDatas[0]);
}

TEST_F(LevelTest, OnlyAnotherFloorIsAChange) {
    errors.Announce("ChangeLevel oldLevel == newLevel");
    status = GS_INIT;
    RunUntil(GS_WAITINGROOM);
    // Without the file from entering the waiting room, a file found at the end could only have
    // been written by ChangeLevel.
    DeleteUserSaveFile(kUserID);
    GlobalInstance::Instance()->ChangeLevel(0, 0);
    EXPECT_EQ(status, GS_WAITINGROOM);
    EXPECT_FALSE(UserSaveFileExists(kUserID));
}

} // namespace
} // namespace game
