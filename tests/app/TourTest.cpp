/*
 * Checks the tours, which are scripts that play the game step by step and compare what they find.
 * MakeStage builds a small scene and SetUpTour adds it to a tour along with a few values and
 * steps. Play runs one script in a fresh world and returns its problem as text, which the first
 * two tests compare with what they expect. The third test lets PlayTours run script files with the
 * same SetUpTour, and the last one captures part of the same stage as a picture.
 */
#include "engine/app/PlayTours.h"
#include "engine/app/Shell.h"
#include "engine/base/Clock.h"
#include "engine/base/ErrorWatch.h"
#include "engine/base/Random.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Interface.h"
#include "engine/ui/RectTransform.h"
#include "tests/base/TestFolder.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace {

// The position is the offset from the middle of the parent, with y pointing up. The Image gives
// the box a surface that fingers can hit, so even a box without a button can cover another.
Object& AddBox(World& world, const char* name, glm::vec2 position, Object* parent) {
    Object& box = world.Create(name, parent);
    RectTransform::In(box).SetSize({100, 100});
    RectTransform::Of(&box)->SetAnchoredPosition(position);
    box.Add<Image>();
    return box;
}

/// Creates three buttons: one that shows a field, one that is covered, and one that throws.
void MakeStage(World& world) {
    Object& canvas = world.Create("Stage");
    canvas.Add<Canvas>();
    Object& field = AddBox(world, "Field", {-300, 0}, &canvas);
    field.Add<InputField>();
    field.SetActive(false);
    // The capture refers to the object itself, which the world owns, so it stays valid after this
    // function returns.
    AddBox(world, "Open", {0, 0}, &canvas).Add<Button>().clicked.Add([&field] { field.SetActive(true); });
    AddBox(world, "Covered", {300, 0}, &canvas).Add<Button>();
    // Has the same place as the button before it and is created later, so it lies on top and
    // catches the taps.
    AddBox(world, "Curtain", {300, 0}, &canvas);
    AddBox(world, "Trap", {0, 200}, &canvas).Add<Button>().clicked.Add([] { throw std::runtime_error("planted"); });
}

// PlayTours gets this function too, so it must set up everything that a tour needs without relying
// on the test around it.
void SetUpTour(Tour& tour) {
    tour.GetWorld().AddScene("Stage", MakeStage);
    tour.firstScene = "Stage";
    tour.AddValue("dice", [](Arguments&) { return ToText(Random::Int(1, 7)); });
    tour.AddValue("hour", [](Arguments&) { return ToText(Clock::LocalTime().hour); });
    tour.AddStep("crash", [](Arguments&) { std::abort(); });
}

/// Returns the tour's failure message, or an empty text if it passes.
std::string Play(const std::string& script) {
    // The world and the watch are declared before the tour that refers to them, so they outlive
    // it.
    World world;
    Shell::AddSystems(world);
    ErrorWatch errors;
    Tour tour(world, errors);
    SetUpTour(tour);
    // One frame runs first so that the stage is there when the script starts.
    tour.Frame();
    const std::string problem = tour.Play(script);
    // A failed step takes precedence. Only a script that got through is asked for leftover errors,
    // such as an announced one that never came.
    return problem.empty() ? errors.Finish() : problem;
}

} // namespace

TEST(Tour, PassesWhenAllIsAsItsScriptSays) {
    const TestFolder folder;
    // In the second script, # starts a comment even without a blank after it, so 阿灯 is typed and
    // Backspace removes one whole character. In the third, finger 2 must not complete the click of
    // finger 1. In the fifth, the draws are fixed: the first is 5, and 5 - 4 + 1 = 2 matches the
    // next.
    for (const char* script : {
             "expect gone Field\ntap Open\nwait Stage/Field # a comment\nexpect usable Open",
             "tap 640,360\ntap Field\ntype 阿灯 #1\nkey Backspace\nexpect text Stage = 阿\nexpect text Field lacks 灯",
             "press 1 Open\npress 2 Curtain\nrelease 2\nexpect gone Field\nrelease 1\nexpect shown Field",
             "press 1 Open\nmove 1 Curtain\nrelease 1\nexpect gone Field",
             "draws 5 2 2 2\nremember first dice\nexpect dice = $first - 4 + 1\nexpect dice <= 2\nexpect dice > 1",
             "expect hour != 24\nexpect text Stage != 阿\nexpect text Stage =",
             "seed 7\nremember first dice\nseed 7\nexpect dice = $first",
             "error planted\ntap Trap",
         })
        EXPECT_EQ(Play(script), "") << script;
}

TEST(Tour, SaysWhereAndWhyItFailed) {
    const TestFolder folder;
    const std::pair<const char*, const char*> cases[] = {
        {"\njump", "line 2: jump: there is no step \"jump\""},
        {"wait Field", "line 1: wait Field: after 20 seconds"},
        {"tap Field", "Field is not shown"},
        {"tap Covered", "it lies below \"Curtain\""},
        {"tap Open twice", "\"twice\" is too much"},
        {"type a", "no field has the focus"},
        {"release 3", "finger 3 isn't down"},
        {"pass soon", "expected a number"},
        {"scene Attic", "Attic"},
        {"expect shown Stage/Open:2", "it isn't so"},
        {"expect luck = 1", "there is no value \"luck\""},
        {"expect dice = $never", "nothing was remembered as $never"},
        {"draws 3\nexpect dice < 3", "found \"3\""},
        {"draws 3\nexpect dice >= 4", "found \"3\""},
        {"expect text Stage has #1", "nothing follows \"has\""},
        {"remember first dice\nexpect dice != first", "aren't both numbers"},
        {"tap Trap", "line 1: tap Trap: unannounced [Exception] planted"},
        {"error something else\ntap Trap", "unannounced [Exception] planted"},
        {"draws 9\nexpect dice = 6", "unannounced [Assert]"},
        {"error planted", "the announced error \"planted\" never came"},
    };
    // Each script gets a world of its own, so a failure leaves nothing behind for the next.
    for (const auto& [script, problem] : cases) EXPECT_THAT(Play(script), HasSubstr(problem));
}

TEST(Tour, RunsInProcessesOfItsOwnAndIsReportedEvenIfItCrashes) {
    const TestFolder folder;
    std::filesystem::create_directories(folder.Path() / "tours");
    // Restarting with 3 moves the clock on by three hours, and the remembered value survives the
    // restart. The numbers of the pictures go on as well, hence 01 and 02 below.
    Files::Write("tours/good.tour", "pass 0\nshot a\nremember then hour\nrestart 3\nexpect hour = $then + 3\nshot b");
    Files::Write("tours/bad-throw.tour", "restart\nwait Trap\ntap Trap");
    Files::Write("tours/bad-crash.tour", "crash");
    Files::Write("tours/bad-empty.tour", "# pass 1");
    Files::Write("tours/bad-restart.tour", "restart 1 day");
    Resources::Open(folder.Path());
    // Captures the output because the report is printed, not returned. The name selects the tours
    // that begin with it, so "bad" plays four.
    const auto play = [&](const char* name, bool passes) {
        testing::internal::CaptureStdout();
        const bool passed = PlayTours({folder.Path(), "", {name}, SetUpTour});
        const std::string report = testing::internal::GetCapturedStdout();
        EXPECT_EQ(passed, passes) << report;
        return report;
    };
    // The log of a tour that passes is left out of the report, while a failed one shows its steps.
    EXPECT_THAT(play("good", true), Not(HasSubstr("[Log]")));
    EXPECT_TRUE(Files::Exists("good-01-a.png") && Files::Exists("good-02-b.png"));
    EXPECT_THAT(play("bad", false), AllOf(HasSubstr("[Log] > wait Trap"), HasSubstr("line 3: tap Trap"),
                                          HasSubstr("the game crashed"), HasSubstr("0 of 4 tours passed")));
    // A misspelled option has to fail the run, even though the tour named beside it passes.
    EXPECT_FALSE(PlayTours({folder.Path(), "", {"good", "--wdie"}, SetUpTour}));
}

TEST(Capture, GivesABoxOfTheInterfaceAsPng) {
    World world;
    MakeStage(world);
    Interface& interface = world.Get<Interface>();
    EXPECT_FALSE(interface.CapturePng({0, 0, 100, 100})) << "without a display";

    const Shell shell({.title = "test", .offscreen = true});
    world.Find("Trap")->Get<Image>()->color = {1, 0, 0, 1};
    // The box holds the upper half of the trap, and as much above it.
    const auto picture = Texture::FromPng(interface.CapturePng({600, 560, 680, 660}).value());
    ASSERT_EQ(picture->Size(), glm::ivec2(80, 100));
    // Rows run from top to bottom, so the first pixel is the black background and the last one is
    // the red trap.
    EXPECT_EQ(picture->Pixels().front(), 0xff000000);
    EXPECT_EQ(picture->Pixels().back(), 0xff0000ff);
    EXPECT_FALSE(interface.CapturePng({2000, 0, 2100, 100})) << "outside the screen";
}
