/*
 * Plays short scenes of exploration on a small drawn floor with the game's own content. The
 * fixture links the built package into a temporary folder, swaps in its own map, installs a role
 * and loads floor 1. Tests then push touch events and step the world by fixed frames, so input,
 * movement, contacts and windows run together as in play. Contacts are read from the log, which
 * the fixture listens to until it is destroyed.
 */
#include "engine/app/Components.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "game/battle/scene/BattleScene.h"
#include "game/battle/screens/UIDetail.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/Dialogs.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/GlobalGameData.h"
#include "game/designdata/rows/PlayerRows.h"
#include "game/exploration/MapFileNameList.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/floor/DoorAgent.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/items/RoleStats.h"
#include "tests/base/TestFolder.h"
#include "tests/exploration/floor/DrawnMap.h"
#include "tests/items/Tables.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;
using namespace testing;

namespace game {

// The apple lies on the way to the door, the box above it, and the monster behind the door.
static const char* const kMap = R"(
###################################
#                #                #
#        xx      #                #
#                #                #
#  SS     aa     D        11      #
#                #                #
#                #                #
#                #                #
#                #                #
###################################
)";

constexpr glm::vec2 up(0, 1), down(0, -1), left(-1, 0), right(1, 0);

/// Runs the game's own content on the map above, and moves the player by the joystick.
class WalkTest : public Test {
protected:
    // The order matters: the package must be open before the game data is loaded, InstallRole
    // looks up a row of that data, and LoadLevel needs the role and the map. Listening starts
    // last, so messages from loading aren't taken for contacts.
    WalkTest() {
        AddEngineComponents();
        OpenPackage();
        GlobalGameData::Instance().LoadFiles();
        InstallRole();
        // Instances are renamed after their originals, because code that looks for objects by name
        // wouldn't find them under a name ending in (Clone).
        for (const auto& child : Resources::Load<Template>("Scenes/test")->Root().Children())
            if (child->name != "GlobalInstance") world.Instance(*child).name = child->name;
        UIManager::Inst().HideAllUIPanels();
        scene.LoadLevel("main", 1, false);
        heard = Log::Feed().Add([this](const LogMessage& message) { Hear(message.text); });
    }
    // The listener holds a pointer to this fixture, so it has to go before the members are
    // destroyed.
    ~WalkTest() override {
        Log::Feed().Remove(heard);
        GameProgressData::Install(nullptr);
    }

    // Map is the one entry that isn't linked. It becomes a real folder, so that the drawn floor
    // can be written there without touching the built package.
    void OpenPackage() {
        const fs::path built = fs::read_symlink("/proc/self/exe").parent_path() / "package";
        for (const fs::directory_entry& entry : fs::directory_iterator(built))
            if (entry.path().filename() != "Map") fs::create_symlink(entry, folder.Path() / entry.path().filename());
        fs::create_directory(folder.Path() / "Map");
        // The temporary stream is closed at the end of this statement, so the file is complete
        // before the folder is opened.
        std::ofstream(folder.Path() / "Map/Walk.txt") << ToJson(Drawn(kMap));
        Resources::Open(folder.Path());
        // The list for floor 1 holds this single name, so no other map can be chosen.
        GlobalVariables::Instance().Maps().Main[1] = {"Walk"};
    }

    void InstallRole() {
        auto savedGame = std::make_unique<GameProgressData>();
        // This reference stays valid after the move below, since only the ownership of the save
        // changes hands.
        RoleData& role = savedGame->Roles[0].emplace();
        role.ID = 20000;
        role.curFloor = 1;
        savedGame->BagItems[0].emplace();
        savedGame->TalentProgress[0].emplace();
        GameProgressData::Install(std::move(savedGame));
        scene.playerInfo = *GetPlayerInfo(role.ID, role.curLevel);
        // The row's maximum becomes the current health; the hunger test counts down from it.
        scene.playerInfo.curHP = scene.playerInfo.HP;
    }

    // Keeps just the two kinds of messages that the tests compare, so that other logging can
    // change freely.
    void Hear(const std::string& text) {
        for (const char* contact : {"OnPlayerTriggerEnter:", "SwitchBattle:"})
            if (text.starts_with(contact)) contacts.push_back(text);
    }

    // Steps of 0.02 seconds make runs repeatable: Pass(0.02f) is exactly one frame, and half a
    // second is about 25.
    void Pass(float seconds) {
        for (; seconds > 0; seconds -= 0.02f) world.Frame(0.02f);
    }
    // Puts the thumb down, pulls it 60 units in the given direction and holds it there. The extra
    // frame at the end lets the release be handled before the caller looks at the result.
    void Walk(glm::vec2 direction, float seconds) {
        constexpr glm::vec2 thumb(150, 150);
        Interface& screen = world.Get<Interface>();
        screen.Push(InputEvent::Down(thumb));
        screen.Push(InputEvent::Move(thumb + direction * 60.0f));
        Pass(seconds);
        screen.Push(InputEvent::Up(thumb + direction * 60.0f));
        Pass(0.02f);
    }
    // Empties the list, so each check sees what happened since the one before.
    std::vector<std::string> TakeContacts() { return std::exchange(contacts, {}); }
    int ItemsInBag() {
        int count = 0;
        // Adds up the sizes of stacks, so a second item counts even if it joins an occupied cell.
        Inventory().Bag().ForEachItem([&](const BagItemData& item) { count += item.num; });
        return count;
    }

    TestFolder folder;
    World world;
    BattleManager& scene = BattleManager::Instance();
    std::vector<std::string> contacts;
    ListenerId heard;
};

TEST_F(WalkTest, MeetsWhatStandsInTheWay) {
    Walk(right, 0.9f);
    EXPECT_THAT(TakeContacts(), ElementsAre("OnPlayerTriggerEnter:AppleFoodProp(Clone)"));
    EXPECT_EQ(ItemsInBag(), 1);
    // Opening the box logs no contact, which is why the next check lists the two triggers alone.
    Walk(up, 1);
    EXPECT_EQ(ItemsInBag(), 2) << "from the box";

    Walk(down, 0.6f);
    Walk(right, 2);
    EXPECT_THAT(TakeContacts(), ElementsAre("OnPlayerTriggerEnter:Trigger", "OnPlayerTriggerEnter:Trigger2"))
        << "the monster was met in the first seconds, when nobody can be hurt";
    EXPECT_EQ(scene.CurrRoomId, 1);
    // Lets the protected seconds run out while the player stays where the monster was met. This
    // alone starts the first battle.
    Pass(1);

    for (int battle = 1; battle <= 2; ++battle) {
        SCOPED_TRACE(battle);
        // After those seconds, staying there is enough. After an escape it takes a new touch.
        if (battle == 2) {
            Walk(left, 0.3f);
            Walk(right, 0.4f);
        }
        EXPECT_THAT(TakeContacts(), ElementsAre("SwitchBattle:1"));
        // The change of scene takes time, both into the battle and back out of it.
        Pass(2);
        scene.FindBattleField().Battle().BackToExplore();
        Pass(2);
        EXPECT_THAT(TakeContacts(), ElementsAre("SwitchBattle:0"));
        // Pushing on against the monster right after the escape must not start another battle.
        Walk(right, 1);
        EXPECT_THAT(TakeContacts(), IsEmpty()) << "who escapes still stands before the monster";
    }
}

TEST_F(WalkTest, FindsTheDoorOpenWheneverItComesBack) {
    const DoorAgent& door = *scene.levelAgent->doorList[0];
    // Sets the player down to the left of the door instead of walking, so that the time away is
    // exact to a frame.
    const auto standAt = [&](float distance, float seconds) {
        scene.player->Owner()->Place().SetPosition(door.Owner()->Place().Position() - glm::vec3(distance, 0, 0));
        Pass(seconds);
    };
    // The door closes half a second after the player has left.
    for (int steps = 20; steps < 30; ++steps) {
        // Stays away for 0.4 to 0.58 seconds, one frame longer each time. The player thus returns
        // before, during and after the moment of closing, and 0.2 seconds must be enough to find
        // the door open in each case.
        standAt(4, 0.02f * float(steps));
        standAt(1, 0.2f);
        EXPECT_EQ(door.status, DoorAgent::Open) << "after " << steps << " steps";
    }
}

TEST_F(WalkTest, TellsAboutAMonsterThatIsPressedForASecond) {
    Walk(right, 0.9f);
    Pass(2);
    Interface& screen = world.Get<Interface>();
    const Object& monster = *world.FindWithTag("Monster");
    const Camera& camera = *world.FindWithTag("MainCamera")->Get<Camera>();
    // The times 0.9 and 1.2 lie on both sides of the required second, and 80 units to the side
    // miss the monster. A press that begins on a window goes on for 1.2 seconds too, but must not
    // count for what the window covered.
    const struct {
        const char* what;
        bool beginsOnWindow;
        float besides, seconds;
        bool tells;
    } presses[] = {
        {"on a window that then closes", true, 0, 1.2f, false},
        {"beside the monster", false, 80, 1.2f, false},
        {"too short", false, 0, 0.9f, false},
        {"long enough", false, 0, 1.2f, true},
    };
    // One of its buttons lies over the monster.
    UIManager::Inst().ShowKeysPanel(false);
    const ElementDetail& popup = *UIManager::Inst().DetailUI->elementDetail;
    for (const auto& press : presses) {
        // Converts the monster's place in the world to screen coordinates, which is what touch
        // events use.
        const glm::vec2 place =
            glm::vec2(camera.WorldToScreen(monster.Place().Position())) + glm::vec2(press.besides, 0);
        UIManager::Inst().ShowDialogOKPanel(press.beginsOnWindow);
        screen.Push(InputEvent::Down(place));
        Pass(0.1f);
        UIManager::Inst().ShowDialogOKPanel(false);
        // The first tenth of a second has passed already, so the whole press lasts as long as the
        // table says.
        Pass(press.seconds - 0.1f);
        EXPECT_EQ(popup.IsOpen(), press.tells) << press.what;
        screen.Push(InputEvent::Up(place));
        // Gives the popup time to finish closing and become inactive, so that the next press
        // starts without it.
        Pass(0.5f);
        EXPECT_FALSE(popup.Owner()->ActiveSelf()) << press.what;
    }
}

TEST_F(WalkTest, APopupClosesWithTheFingerThoughAFightHasBegunUnderIt) {
    Walk(right, 0.9f);
    // Waits until nobody is protected any more; otherwise the touch below wouldn't start a fight.
    Pass(5);
    UIManager::Inst().ShowKeysPanel(false);
    // The monster is moved to where its fighter will stand on the screen.
    constexpr glm::vec2 place(865, 310);
    Object& monster = *world.FindWithTag("Monster");
    const Camera& camera = *world.FindWithTag("MainCamera")->Get<Camera>();
    // Keeps the monster's present depth from the camera and changes just where it appears on the
    // screen.
    monster.Place().SetPosition(camera.ScreenToWorld({place, camera.WorldToScreen(monster.Place().Position()).z}));
    world.Get<Interface>().Push(InputEvent::Down(place));
    Pass(1.2f);
    const ElementDetail& popup = *UIManager::Inst().DetailUI->elementDetail;
    ASSERT_TRUE(popup.IsOpen());
    // Standing on the monster starts the fight while the finger is still down, so the release
    // comes in another scene than the press.
    scene.player->Owner()->Place().SetPosition(monster.Place().Position());
    Pass(2);
    world.Get<Interface>().Push(InputEvent::Up(place));
    Pass(0.1f);
    EXPECT_FALSE(popup.IsOpen());
}

TEST_F(WalkTest, LeavesWhatTheBagHasNoRoomFor) {
    UIManager& ui = UIManager::Inst();
    // Occupies each cell, so neither the apple nor the contents of the box can be taken.
    Inventory().Bag().ForEachCell([](ItemPointer& cell) { cell = GenerateBagItemDataWithID(50000); });
    Walk(right, 0.9f);
    EXPECT_TRUE(ui.IsDialogOKShown());
    EXPECT_TRUE(world.Find("AppleFoodProp(Clone)"));

    // The message has to be closed before the joystick can be used again.
    ui.ShowDialogOKPanel(false);
    Walk(up, 1);
    const Object& question = *ui.dialogYesNoPanel->Owner();
    ASSERT_TRUE(question.ActiveSelf());
    // Refusing leaves the box where it is at first. It disappears within the 5.1 seconds that
    // follow.
    question.FindDeep("ButtonNo")->Get<Button>()->clicked.Raise();
    EXPECT_FALSE(question.ActiveSelf());
    EXPECT_TRUE(world.Find("TreasureBox(Clone)"));
    Pass(5.1f);
    EXPECT_FALSE(world.Find("TreasureBox(Clone)"));
}

TEST_F(WalkTest, PutsTheFirstReturnCardWhereTheGuideShowsIt) {
    constexpr GridIndex shown{0, 2, 0}, firstEmpty{0, 0, 0};
    const ItemPlace bag = Inventory().Bag();
    // Puts bread in the cell that the guide points at and keeps the pointer, so that the last
    // check can tell that this very item was moved.
    const ItemPointer bread = bag.At(shown) = GenerateBagItemDataWithID(68008);
    // The game marks this guide as finished on any numbered floor.
    GameProgressData::Instance()->TutorialFlagData[TutorialFlag::TF_GUIDE_BackToRoom] = false;
    Walk(up, 0.5f);
    // Set only after the first walk, so that the value is still unused when the box is reached.
    Random::Script({0.65}); // draws the return card from the loot of floor 1
    Walk(right, 1);
    // Clears the script, so that later draws don't depend on this test.
    Random::Script({});
    ASSERT_TRUE(bag.At(shown));
    EXPECT_EQ(bag.At(shown)->ID, EnumID::Card_ReturnCard_ID);
    // The card takes the guide's cell, and the bread gives way to the first empty one.
    EXPECT_EQ(bag.At(firstEmpty), bread);
}

TEST_F(WalkTest, GetsHungryAndThenWeak) {
    // Short intervals replace the game's own: hunger falls by 2 each second, and at zero hunger
    // health falls by 3 each half second. Init follows so that the player takes up the new values.
    GiveRows<Hunger_Hunger>({{.ID = "HUNGER_DECREASE_INTERVAL", .Value = 1},
                             {.ID = "HUNGER_DECREASE_VALUE", .Value = 2},
                             {.ID = "HP_DECREASE_INTERVAL", .Value = 0.5f},
                             {.ID = "HP_DECREASE_VALUE", .Value = 3}});
    scene.player->Init();
    RoleData& role = *GameProgressData::Instance()->CurrentRole();
    const int health = scene.playerInfo.curHP;
    role.hunger = 3;
    scene.player->EnableHungerTimer(true);
    Pass(2);
    EXPECT_EQ(role.hunger, 3) << "hunger hasn't been explained yet";

    GameProgressData::Instance()->TutorialFlagData[TutorialFlag::TF_OPEN_HUNGRY] = true;
    scene.player->EnableHungerTimer(true);
    // One interval and a tenth: hunger goes from 3 to 1, and the check stays clear of the next
    // step.
    Pass(1.1f);
    EXPECT_EQ(role.hunger, 1);
    UIManager::Inst().ChangeUIOpenCnt(true);
    Pass(2);
    EXPECT_EQ(role.hunger, 1) << "it rests behind windows";
    UIManager::Inst().ChangeUIOpenCnt(false);
    Pass(1);
    // Taking 2 from 1 stops at zero. Health is still untouched, as its own interval has just
    // begun.
    EXPECT_EQ(role.hunger, 0);
    EXPECT_EQ(scene.playerInfo.curHP, health);
    Pass(1.1f);
    // Two intervals of half a second fit into 1.1 seconds, so 3 is lost twice.
    EXPECT_EQ(scene.playerInfo.curHP, health - 6);
}

} // namespace game
