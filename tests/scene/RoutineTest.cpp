/*
 * Checks when a Routine, a coroutine started on a component, goes on and what ends it. The
 * routines append letters to `written`, and Frames cuts that text into one entry for each frame,
 * so an expected list shows in which frame each step ran. StartRoutine runs a routine up to its
 * first pause before it returns, so the tests take that first text away before they count frames.
 */
#include "engine/scene/DelayInvoker.h"
#include "tests/scene/Witness.h"

#include <stdexcept>

namespace {

class RoutineTest : public testing::Test {
protected:
    // The world is declared before `owner`, and so exists when the component is created in it.
    RoutineTest() : owner(world.Create("owner").Add<Witness>()) {}

    /// Runs frames, and returns what the routine wrote in each.
    std::vector<std::string> Frames(int count, float seconds = 0.1f) {
        // Text written before the first frame would end up in the first entry.
        std::vector<std::string> frames;
        for (int i = 0; i < count; ++i) {
            world.Frame(seconds);
            frames.push_back(std::exchange(written, ""));
        }
        return frames;
    }

    World world;
    Witness& owner;
    std::string written;
    bool open = false;

    // Each letter after "a" marks the return from another kind of pause.
    Routine Every() {
        written += "a";
        co_await NextFrame{};
        written += "b";
        co_await Seconds(0.3f);
        written += "c";
        co_await EndOfFrame{};
        written += "d";
        co_await Until([this] { return open; });
        written += "e";
    }

    Routine Fails() {
        co_await NextFrame{};
        throw std::runtime_error("lost");
    }

    // A routine awaited here runs as part of this one: its first step comes at once, and its
    // exception ends this one too, so the last line is not reached.
    Routine Outer() {
        co_await Every();
        written += "f";
        co_await Fails();
        written += "never";
    }
};

TEST_F(RoutineTest, GoesOnWhenItsPauseIsOver) {
    owner.StartRoutine(Outer());
    EXPECT_EQ(std::exchange(written, ""), "a");
    // After "b" in the first frame, 0.3 s take three frames of 0.1 s. The end of the frame belongs
    // to the same frame, so "c" and "d" come together in the fourth.
    EXPECT_THAT(Frames(6), ElementsAre("b", "", "", "cd", "", ""));
    open = true;
    // Outer goes on in the very frame in which Every ends. The exception comes a frame later and
    // must not get out of World::Frame.
    EXPECT_THAT(Frames(3), ElementsAre("ef", "", ""));
}

TEST_F(RoutineTest, EndsWithItsObject) {
    const auto hide = [&] { owner.Owner()->SetActive(false); };
    const auto destroy = [&] { owner.Owner()->Destroy(); };
    const auto stop = [&] { owner.StopRoutines(); };
    // Destroying comes last because it can't be undone, while a hidden object is shown again at
    // the start of the next round.
    for (const std::function<void()>& end : std::vector<std::function<void()>>{stop, hide, destroy}) {
        owner.Owner()->SetActive(true);
        owner.StartRoutine(Every());
        EXPECT_EQ(std::exchange(written, ""), "a");
        end();
        EXPECT_THAT(Frames(1), ElementsAre(""));
    }
}

TEST_F(RoutineTest, EndsWithAnObjectThatHidesInOnCreated) {
    Object& object = world.Create("shy");
    // Hidden before the component is added, so that OnCreated waits until `when` and `then` are
    // set.
    object.SetActive(false);
    Witness& shy = object.Add<Witness>();
    shy.when = "created";
    shy.then = [&] {
        shy.StartRoutine(Every());
        // The routine is already running here, so hiding must end it even in the middle of the
        // callback that shows the object.
        object.SetActive(false);
    };
    object.SetActive(true);
    EXPECT_EQ(std::exchange(written, ""), "a");
    EXPECT_THAT(Frames(1), ElementsAre(""));
}

TEST_F(RoutineTest, DelaysAnActionOrNothing) {
    // With frames of 0.1 s, a delay of 0.25 s is over in the third, at 0.3 s. An empty action is
    // waited for as well but not called.
    owner.StartRoutine(DelayInvoker::Invoke([this] { written += "now"; }, 0.25f));
    owner.StartRoutine(DelayInvoker::Invoke(nullptr, 0.1f));
    EXPECT_THAT(Frames(4), ElementsAre("", "", "now", ""));
}

TEST_F(RoutineTest, MayHideItsOwnObject) {
    // A coroutine made from a lambda reads its captures through the lambda object, so `leave` has
    // to outlive the routine.
    const auto leave = [this]() -> Routine {
        co_await NextFrame{};
        owner.Owner()->SetActive(false);
        // Hiding the object ends the routine only at its next pause; the step that is under way is
        // finished first.
        written += "last words";
        co_await NextFrame{};
        written += "never";
    };
    owner.StartRoutine(leave());
    EXPECT_THAT(Frames(3), ElementsAre("last words", "", ""));
}

TEST_F(RoutineTest, OfAComponentAloneRunsToItsFirstPause) {
    // This component belongs to no object, so no frame can carry the routine past its first pause.
    Witness().StartRoutine(Every());
    EXPECT_EQ(written, "a");
}

} // namespace
