/*
 * Plays stories in a started game and checks what they do to the screen, the player and the scene.
 * Dialogs go through the one UIDialogManager, whose callbacks tell the game when a story starts
 * and ends. Script commands for Play press, pass time and check panels and positions, while some
 * tests call the managers directly. The last test builds the main maps and measures the colliders
 * of their objects.
 */
#include "engine/contacts/Collider.h"
#include "engine/ui/Interface.h"
#include "game/compiler/StoryRules.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/MapFileNameList.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/floor/MapChoice.h"
#include "game/exploration/scene/objects/Boxes.h"
#include "game/exploration/scene/objects/HoloGraphicTrigger.h"
#include "game/exploration/scene/objects/RadomEventBox.h"
#include "game/exploration/screens/UIDialogManager.h"
#include "game/exploration/screens/UIJoystickPanel.h"
#include "tests/core/StartedGame.h"

#include <gmock/gmock.h>

namespace game {

class Story : public StartedGame {
protected:
    Story() {
        Play("save hall");
        dialogs.OnStartDialogCallback = UIDialogManager::OnStartDialogWhenExploring;
        dialogs.OnEndDialogCallback = UIDialogManager::OnEndDialogWhenExploring;
    }
    // A callback set by a test may refer to that test's locals, which are gone by now, so none may
    // stay behind.
    ~Story() override { dialogs.OnStartDialogCallback = dialogs.OnEndDialogCallback = nullptr; }

    UIDialogManager& dialogs = UIDialogManager::Instance();
};

// Dollar signs split the script into pages. Only the Doc page can be read; the empty, unknown and
// malformed ones around it are passed over. The second script has no readable page at all, so the
// controls must come back without a tap.
TEST_F(Story, SkipsPagesThatCannotBeShownAndGivesTheControlsBack) {
    dialogs.StartDialog("$SONG|la$DIALOG:R:Doc:1|IMAGEID:999|sound$MESSAGE:a:b:38003|x$");
    Play("expect gone Panel_Joystick\nnext 1\nexpect text Panel_StoryDialog has sound\nnext 1");
    Play("expect gone Panel_StoryDialog\nexpect shown Panel_Joystick\nexpect shown Panel_Keys");

    dialogs.StartDialog("MESSAGE:a$b:38003|x");
    Play("expect gone Panel_StoryMessage\nexpect shown Panel_Joystick\nexpect shown Panel_Keys");
}

// An unknown ID starts nothing. Starting 101 again replaces the run in progress without ending it,
// so the end callback runs just once, after the second run has been read.
TEST_F(Story, RecordsAScriptAtItsStartAndEndsOnlyTheLastOne) {
    const PlayerControl& player = *BattleManager::Instance().player;
    std::string ended;
    dialogs.OnEndDialogCallback = [&] { ended += "first"; };
    dialogs.StartDialog(99999);
    EXPECT_FALSE(player.IsInStory());
    dialogs.StartDialog(101);
    EXPECT_TRUE(player.IsInStory());
    EXPECT_TRUE(GameProgressData::Instance()->DialogIDIsViewed(101));

    dialogs.OnEndDialogCallback = [&] { ended += "second"; };
    dialogs.StartDialog(101);
    Play("read");
    EXPECT_EQ(ended, "second");
    EXPECT_FALSE(player.IsInStory());
}

// Without input, the first line still shows at 1.4 s and the second at 1.6 s. The window is there
// at 3.9 s and gone at 4.15 s.
TEST_F(Story, ANoticeRunsByItselfAndATapHurriesIt) {
    dialogs.StartDialog("MESSAGE:Doc:38006|one|two|three");
    Play("pass 1.4\nexpect text Panel_StoryMessage has one\npass 0.2\nexpect text Panel_StoryMessage has two");
    Play("pass 2.3\nexpect shown Panel_StoryMessage\npass 0.25\nexpect gone Panel_StoryMessage");

    dialogs.StartDialog("MESSAGE:Doc:38006|one|two|three");
    Play("next 3\nexpect text Panel_StoryMessage has three\nnext 2\nexpect shown Panel_Joystick");
}

TEST_F(Story, TheBuildRefusesSpeakersWithoutAFigure) {
    // The first hologram has two figures.
    Problems holograms;
    CheckHolograms(ParseTextTable("H.tsv", "ID\tDialog\n1\t0|a$2|b\n2\t0|a\n"), Resources::Package(), holograms);
    EXPECT_THAT(holograms.All(), testing::Contains(testing::StartsWith("H.tsv:2")));
    EXPECT_THAT(holograms.All(), testing::Not(testing::Contains(testing::StartsWith("H.tsv:3"))));
    EXPECT_THAT(holograms.All(), testing::Contains(testing::HasSubstr("the row 3 is missing")));
}

// The walk that LoadData starts in the hall must not carry on after the change to floor 1.
TEST_F(Story, TheGuidedWalkEndsWithTheHall) {
    UIManager::Inst().josystickPanel->LoadData();
    Play("floor 1\nremember start x\npass 1\nexpect x = $start");
}

// The finger is never lifted: once the floor window is open, pulling it to the opposite side must
// not move the player.
TEST_F(Story, TheElevatorStopsAPlayerWhoseFingerStaysDown) {
    Play("place 13,6\npress 1 180,170\nmove 1 180,260\nwait Panel_FloorSelect\nremember front z");
    Play("move 1 180,80\npass 0.5\nexpect z = $front");
}

TEST_F(Story, AWindowThatASecondFingerOpensStopsThePlayer) {
    const std::pair<const char*, const char*> windows[] = {
        {"Panel_Keys/ButtonSet", "Panel_About/Button_Close"},  {"Panel_Keys/ButtonIntegrated", "ButtonCloseIntegrated"},
        {"Panel_Keys/ButtonHaterTask", "ButtonCloseBounties"}, {"Panel_Keys/ButtonSystemMessage", "ButtonCloseMail"},
        {"Panel_Keys/ButtonStore", "ButtonCloseStore"},
    };
    for (const auto& [open, close] : windows) {
        SCOPED_TRACE(open);
        // The check for x < 13 proves that finger 1 really moves the player. It is released only
        // after the position check, so it is the window that stops the walk.
        Play("place 13,4\npress 1 180,170\nmove 1 90,170\nexpect x < 13");
        Play(Format("tap {0}\nremember stop x\npass 0.5\nexpect x = $stop\nrelease 1\ntap {1}", open, close));
    }
}

// The opponent stands on the prop that opens the story, so arriving there touches both at once.
// The story goes first, and the fight follows when it has been read.
TEST_F(Story, AnOpponentThatIsTouchedWithAStoryWaitsForItsEnd) {
    Play("floor 1\nnomonsters\npass 5");
    BattleManager& scene = BattleManager::Instance();
    scene.levelAgent->CreateMonster(30001, world->Find("EmptyProp5(Clone)")->Place().Position(), scene.CurrRoomId);
    Play(R"(place EmptyProp5
            pass 1.2
            expect fighting = false
            expect shown Panel_StoryDialog
            read
            fight
            expect gone Panel_Keys)");
}

TEST_F(Story, TwoClicksInOneFrameRideTheElevatorOnce) {
    Play("walk 13,9\npass 0.3\ntap Panel_FloorSelect/Button0\npass 0.3");
    Play("press 1 Panel_DialogYesNo/ButtonYes\npress 2 Panel_DialogYesNo/ButtonYes");
    Interface& screen = World::Current().Get<Interface>();
    // Both releases are pushed before the next frame runs, so the two clicks arrive together. Each
    // finger must still be down here, or it has no position to release at.
    for (const int finger : {1, 2}) screen.Push(InputEvent::Up(*screen.PointerPosition(finger), finger));
    Play("pass 0.1\nexpect floor = 1");
}

/// A collider through which a thing takes the interact button.
struct InteractArea {
    const Object* thing;
    Rectangle footprint;
};

// A thing with several triggers gets one area for each. Every object collected here needs a
// BoxCollider of its own.
static std::vector<InteractArea> InteractAreasOf(const Object& floor) {
    std::vector<InteractArea> areas;
    for (const RoomObject* thing : floor.GetAllBelow<RoomObject>())
        if (!thing->Owner()->Get<IBox>())
            for (const Trigger* part : thing->Owner()->GetAllBelow<Trigger>())
                areas.push_back({thing->Owner(), part->Owner()->Get<BoxCollider>()->Footprint()});
    for (const HoloGraphicTrigger* scene : floor.GetAllBelow<HoloGraphicTrigger>())
        areas.push_back({scene->Owner(), scene->Owner()->Get<BoxCollider>()->Footprint()});
    for (const RadomEventBox* event : floor.GetAllBelow<RadomEventBox>())
        areas.push_back({event->Owner(), event->Owner()->Get<BoxCollider>()->Footprint()});
    return areas;
}

// On each axis the larger difference is the free space; it is negative where the rectangles
// overlap, which counts as 0. Boxes from (0, 0) to (1, 1) and from (4, 5) to (5, 6) are 3 and 4
// apart, so the gap is 5.
static float Gap(const Rectangle& one, const Rectangle& other) {
    return glm::length(glm::max(glm::max(one.min - other.max, other.min - one.max), 0.0f));
}

// The content build checks the sizes that maps draw. This checks the colliders that the templates really have.
TEST_F(Story, ThePlayerNeverTouchesTwoInteractAreasOnAnyMap) {
    // A round player can touch two areas at once if the gap between them is no wider than its
    // diameter.
    const float playerWidth = 2 * BattleManager::Instance().player->Owner()->Get<CircleCollider>()->radius;
    LevelAgent& level = *BattleManager::Instance().levelAgent;
    for (const auto& [floor, maps] : GlobalVariables::Instance().Maps().Main)
        for (const std::string& map : maps) {
            ASSERT_TRUE(level.ConstructLevel(*ReadMap(map), false));
            level.CreateStaticObjects(false);
            level.CreateProps(false);
            level.CreateHoloGraphics(false);
            level.CreateRadomEventObjects(false);
            const std::vector<InteractArea> areas = InteractAreasOf(*level.Owner());
            for (const InteractArea& one : areas)
                for (const InteractArea& other : areas) {
                    // Comparing addresses drops pairs within one thing and keeps one of the two
                    // orders of every other pair.
                    if (one.thing >= other.thing) continue;
                    EXPECT_GT(Gap(one.footprint, other.footprint), playerWidth)
                        << map << ": " << one.thing->name << " and " << other.thing->name;
                }
        }
}

} // namespace game
