/*
 * Checks when and in which order a World calls its components. A Witness notes its callbacks as
 * texts in a shared record, and reading that record through Calls also empties it, so an
 * expectation covers what happened since the previous one. The tests steer the world by frames,
 * visibility, focus and quitting.
 */
#include "tests/scene/Witness.h"

#include <stdexcept>

namespace {

class CallbackTest : public testing::Test {
protected:
    // The record outlives a single test, so leftovers of the previous one are thrown away.
    CallbackTest() { Witness::Calls(); }

    World world;
};

TEST_F(CallbackTest, ComeInOrderOverALife) {
    Object& top = world.Create("top");
    top.SetActive(false);
    // The child gets its component first, yet the parent is called first below: the order follows
    // the tree, not the time of adding.
    world.Create("child", &top).Add<Witness>();
    top.Add<Witness>();
    world.Frame(oneFrame);
    EXPECT_THAT(Witness::Calls(), IsEmpty());

    top.SetActive(true);
    EXPECT_THAT(Witness::Calls(), ElementsAre("top: created", "child: created", "top: shown", "child: shown"));
    // Losing focus before the start goes unreported, and the start itself waits for the next
    // frame.
    world.LoseFocus();
    world.Frame(oneFrame);
    EXPECT_THAT(Witness::Calls(), ElementsAre("top: started", "child: started", "top: step", "child: step",
                                              "top: frame", "child: frame", "top: late", "child: late"));
    top.SetActive(false);
    top.SetActive(true);
    EXPECT_THAT(Witness::Calls(), ElementsAre("top: hidden", "child: hidden", "top: shown", "child: shown"));

    world.Find("child")->Get<Witness>()->SetEnabled(false);
    world.LoseFocus();
    world.Quit();
    // A frame of no length brings no "step". The disabled child misses the focus, quit and frame
    // calls, though it is still told when it is hidden and destroyed below.
    world.Frame(0);
    EXPECT_THAT(Witness::Calls(), ElementsAre("top: focus lost", "top: quit", "top: frame", "top: late"));
    EXPECT_TRUE(world.Quitting());

    // Destroying takes effect in the next frame, which then brings the farewell calls and no
    // "frame" before them.
    top.Destroy();
    EXPECT_THAT(Witness::Calls(), IsEmpty());
    world.Frame(oneFrame);
    EXPECT_THAT(Witness::Calls(), ElementsAre("top: hidden", "child: hidden", "top: destroyed", "child: destroyed"));
}

TEST_F(CallbackTest, StartWaitsWhileHiddenOrDisabled) {
    Witness& witness = world.Create("late").Add<Witness>();
    // Hiding is reported at once, even before the start. SetEnabled(false) adds no call of its
    // own, but it puts off the start just as hiding does.
    witness.Owner()->SetActive(false);
    world.Frame(0);
    witness.Owner()->SetActive(true);
    witness.SetEnabled(false);
    world.Frame(0);
    EXPECT_THAT(Witness::Calls(), ElementsAre("late: created", "late: shown", "late: hidden", "late: shown"));
    witness.SetEnabled(true);
    world.Frame(0);
    EXPECT_THAT(Witness::Calls(), ElementsAre("late: started", "late: frame", "late: late"));
}

// A callback's changes apply at once, also to its own object and to those that are called next.
TEST_F(CallbackTest, MayHideMakeAndDestroy) {
    Object& first = world.Create("first");
    Object& second = world.Create("second");
    first.Add<Witness>();
    second.Add<Witness>();
    world.Frame(0);
    Witness::Calls();

    first.Get<Witness>()->when = "frame";
    // The second object is marked before its turn and so gets no "frame", and the first, now
    // hidden, gets no "late". The new one is created and shown at once but has to wait for the
    // next frame to start.
    first.Get<Witness>()->then = [&] {
        second.Destroy();
        first.SetActive(false);
        world.Create("new").Add<Witness>();
    };
    world.Frame(0);
    EXPECT_THAT(Witness::Calls(), ElementsAre("first: frame", "first: hidden", "new: created", "new: shown",
                                              "second: hidden", "second: destroyed"));
    world.Frame(0);
    EXPECT_THAT(Witness::Calls(), ElementsAre("new: started", "new: frame", "new: late"));
}

TEST_F(CallbackTest, AnErrorEndsThatCallbackAlone) {
    std::vector<std::string> errors;
    const ListenerId listener = Log::Feed().Add([&](const LogMessage& message) {
        if (message.level == LogLevel::Exception) errors.push_back(message.text);
    });
    Witness& failing = world.Create("failing").Add<Witness>();
    world.Create("other").Add<Witness>();
    world.Frame(0);
    Witness::Calls();
    failing.when = "frame";
    // The exception is caught around the single callback and logged, so the other object still
    // gets its frame and even the failing one its "late".
    failing.then = [] { throw std::runtime_error("no such room"); };
    world.Frame(0);
    Log::Feed().Remove(listener);
    EXPECT_THAT(Witness::Calls(), ElementsAre("failing: frame", "other: frame", "failing: late", "other: late"));
    EXPECT_THAT(errors, ElementsAre("no such room"));
}

// A component that was never added to an object has neither owner nor world, and SetEnabled has to
// cope with that.
TEST_F(CallbackTest, AComponentWorksAlone) {
    Witness alone;
    alone.SetEnabled(false);
    EXPECT_FALSE(alone.Owner() || alone.GetWorld() || alone.Running() || alone.Destroyed());
}

} // namespace
