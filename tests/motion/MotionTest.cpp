/*
 * Checks curves, tweens and clips, the three ways in which values change over time here. Curves
 * are read from JSON and asked for single values. Tweens and clips run inside a world whose frames
 * the tests advance by hand, so that each expected value follows from the time passed. The clip
 * tests write a clip to a folder of their own and let a ClipPlayer move a small tree of objects.
 */
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Colored.h"
#include "engine/motion/Tween.h"

#include "engine/scene/World.h"
#include "tests/base/TestFolder.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

Curve CurveOf(const char* json) {
    Curve curve;
    FromJson(json, curve);
    return curve;
}

TEST(CurveTest, RunsBetweenItsKeys) {
    struct Case {
        const char* keys;
        float time, value;
    };
    // Without a mode, two keys are joined by a smooth step: at 0.25 it gives 10 * 0.15625 =
    // 1.5625. An inner key takes its slope from its neighbours, (20 - 0) / 2 = 10 in the case of
    // 11.09. A peak stays flat. Where the first and last values agree, the slope at the start
    // reaches across the seam: (10 - -10) / 2 = 10, which gives the 1.09.
    const Case cases[] = {
        {"[]", 1, 0},
        {"[[1, 5]]", 0, 5},
        {"[[0, 0], [1, 10]]", 0.5f, 5},
        {"[[0, 0], [1, 10]]", 0.25f, 1.5625f},
        {"[[0, 0], [1, 10]]", 2, 10},
        {"[[0, 0, \"Linear\"], [1, 10]]", 0.25f, 2.5f},
        {"[[0, 0, \"Hold\"], [1, 10]]", 0.99f, 0},
        {"[[0, 0], [1, 10], [2, 10]]", 1.5f, 10},
        {"[[0, 0], [1, 10], [2, 20]]", 1.1f, 11.09f},
        {"[[0, 0], [1, 10], [2, -10], [3, 0]]", 0.1f, 1.09f},
    };
    for (const Case& c : cases) EXPECT_NEAR(CurveOf(c.keys).At(c.time), c.value, 1e-4f) << c.keys << " at " << c.time;
}

class TweenTest : public testing::Test {
protected:
    World world;
    Object& object = world.Create("object");
};

TEST_F(TweenTest, ShakesStayWithinTheirStrengthAndEndWhereTheyBegan) {
    const glm::vec3 home(5, 6, 7);
    object.Place().SetLocalPosition(home);
    const ShakeSettings sideways{.duration = 0.5f, .strength = {2, 0, 0}};
    float farthest = 0;
    // 40 frames last 0.8 seconds. The second shake starts in frame 7 and needs 0.5, so both are
    // over by the end.
    for (int frame = 0; frame < 40; ++frame) {
        // The second shake begins while the first has the object displaced.
        if (frame == 0 || frame == 7) Tween::For(object).ShakePosition(object, sideways);
        world.Frame(0.02f);
        farthest = std::max(farthest, std::abs(object.Place().LocalPosition().x - home.x));
        EXPECT_EQ(object.Place().LocalPosition().y, home.y);
    }
    EXPECT_GT(farthest, 0);
    // Two shakes of strength 2 may add up to 4 while they overlap.
    EXPECT_LE(farthest, 4);
    // The second shake must not take the displaced position for its home, or the object would end
    // beside it.
    EXPECT_NEAR(object.Place().LocalPosition().x, home.x, 1e-4f);
}

TEST_F(TweenTest, RunsStepsOneAfterTheOther) {
    float blend = 1;
    glm::vec3 turn(0);
    int done = 0;
    // The two chains run side by side; 1 and 10 keep their endings apart in one number.
    Tween::For(object).To(blend, 0, 0.1f).Hold(0.1f).To(turn, {0, 0, 8}, 0.1f).Then([&] { ++done; });
    Tween::For(object).ToX(object, 0, 0.1f).Then([&] { done += 10; });
    // Tweens go on while their owner is hidden.
    object.SetActive(false);

    world.Frame(0.05f);
    // Steps slow down toward their end: at half time 1 - 0.5 * 0.5 = 0.75 of the way is done,
    // which leaves 0.25.
    EXPECT_FLOAT_EQ(blend, 0.25f);
    world.Frame(0.1f);
    EXPECT_EQ(blend, 0);
    EXPECT_EQ(done, 10);
    world.Frame(0.1f);
    // After 0.25 seconds in all, the turn has run for 0.05, half its time, so it stands at 0.75 *
    // 8 = 6. Time left over from one step passes to the next.
    EXPECT_NEAR(turn.z, 6, 1e-4f);
    world.Frame(0.3f);
    EXPECT_EQ(turn.z, 8);
    EXPECT_EQ(done, 11);
}

TEST_F(TweenTest, VanishesWithItsOwnerAndWithWhatItMoves) {
    Object& moved = world.Create("moved");
    float value = 0;
    bool done = false;
    // A step of no duration still sets its value. The call after it destroys the owner, and the
    // rest of the chain must not run.
    Tween::For(object).To(value, 1, 0).Then([&] { object.Destroy(); }).Then([&] { done = true; });
    // Here the owner lives on, but the object being moved is gone, which ends the chain without
    // its last call.
    Tween::For(world.Create("third")).ToX(moved, 1, 0.1f).Then([&] { done = true; });
    moved.Destroy();
    world.Frame(0.2f);
    world.Frame(0.2f);
    EXPECT_EQ(value, 1);
    EXPECT_FALSE(done);
}

// Stands on the same object as the ClipPlayer, where it receives the alpha track as Colored and
// the events as ClipListener.
class Lamp : public Component, public Colored, public ClipListener {
public:
    Color GetColor() const override { return color; }
    void SetColor(const Color& changed) override { color = changed; }
    void OnClipEvent(std::string_view operation) override {
        // Noted before playing again, so that the list keeps the order of the events.
        told.emplace_back(operation);
        if (again) Owner()->Get<ClipPlayer>()->Play();
    }

    Color color;
    bool again = false;
    std::vector<std::string> told;
    FIELDS(Lamp)
};

// Builds Box, Lid and Lock, matching the paths in the clip: "." is the box itself and "Lid/Lock"
// leads down from it. The clip is written and its folder opened before the player's record names
// it.
class ClipTest : public testing::Test {
protected:
    ClipTest() {
        Files::Write("Open.clip", R"({
            "tracks": {".": {"alpha": [[0, 0, "Linear"], [0.2, 1]]},
                       "Lid/Lock": {"x": [[0, 1, "Linear"], [0.2, 3]], "scale": [[0, 2]], "scaleY": [[0, 3]],
                                    "shown": [[0, true], [0.2, false]]}},
            "events": [{"time": 0.2, "call": "OnOpen"}, {"time": 0, "call": "OnMove"}]})");
        Resources::Open(folder.Path());
        ReadRecord(ClipPlayer::FieldsOf(), &player, *ParseJson(R"({"clips": ["Open"]})"));
        // No track moves y, so this 7 has to survive every pose.
        lock.Place().SetLocalPosition({0, 7, 0});
    }

    TestFolder folder;
    World world;
    Object& box = world.Create("Box");
    Object& lock = world.Create("Lock", &world.Create("Lid", &box));
    Lamp& lamp = box.Add<Lamp>();
    ClipPlayer& player = box.Add<ClipPlayer>();
};

TEST_F(ClipTest, PlaysForwardsAndBackwardsAndStopsAtEitherEnd) {
    player.Play();
    // Halfway through the 0.2 seconds x is 2 and alpha 0.5. The tracks for scale and scaleY
    // multiply, which gives 2 * 3 = 6 for y.
    world.Frame(0.1f);
    EXPECT_EQ(lock.Place().LocalPosition(), glm::vec3(2, 7, 0));
    EXPECT_EQ(lock.Place().LocalScale(), glm::vec3(2, 6, 2));
    EXPECT_FLOAT_EQ(lamp.color.a, 0.5f);
    world.Frame(0.3f);
    EXPECT_FALSE(lock.ActiveSelf());
    EXPECT_FALSE(player.IsPlaying());
    // Events come by their time and not in the order of the clip, which lists OnOpen first.
    EXPECT_THAT(lamp.told, ElementsAre("OnMove", "OnOpen"));

    ClipState& open = *player.State("Open");
    // Playing backwards has to start from the end. At speed -2 a frame of 0.05 goes back by 0.1,
    // to the middle of the clip.
    open.time = open.Length();
    open.speed = -2;
    player.Play();
    world.Frame(0.05f);
    EXPECT_FLOAT_EQ(lamp.color.a, 0.5f);
    EXPECT_TRUE(lock.ActiveSelf());
    world.Frame(0.3f);
    EXPECT_EQ(lamp.color.a, 0);
    EXPECT_FALSE(player.IsPlaying());
    // No event is told on the way back.
    EXPECT_EQ(lamp.told.size(), 2u);
}

TEST_F(ClipTest, StandsStillWhileHidden) {
    player.Play();
    world.Frame(0.1f);
    box.SetActive(false);
    world.Frame(0.3f);
    EXPECT_EQ(player.State("Open")->time, 0.1f);
    EXPECT_TRUE(player.IsPlaying());
}

TEST_F(ClipTest, CanBeginAnewAtEachShowing) {
    // With whenShown set, being shown starts the clip from 0 and poses it at once. The second
    // round would otherwise go on from 0.1.
    player.whenShown = true;
    for (int showing = 0; showing < 2; ++showing) {
        box.SetActive(false);
        box.SetActive(true);
        EXPECT_EQ(lamp.color.a, 0) << "posed before the next frame";
        world.Frame(0.1f);
        EXPECT_FLOAT_EQ(lamp.color.a, 0.5f);
    }
}

TEST_F(ClipTest, AListenerCanPlayItAgainAtItsEnd) {
    player.Play();
    lamp.again = true;
    world.Frame(0.3f);
    EXPECT_TRUE(player.IsPlaying());
    // Alpha 0.5 means the new run stands at 0.1: what the first frame had left after the clip's
    // end is not carried over.
    world.Frame(0.1f);
    EXPECT_FLOAT_EQ(lamp.color.a, 0.5f);
}

} // namespace
