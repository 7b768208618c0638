/*
 * Checks jointed figures: reading a rig, playing its animations on a track and placing its bones
 * and slots. A RigTrack moves a RigPose and tells listeners when entries start, complete or reach
 * an event; the fixture turns these calls into lines of text. The last test runs the same rig
 * through a RigPlayer in a world, where hiding and destroying come into play.
 */
#include "engine/motion/RigPlayer.h"

#include "engine/scene/World.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// The scale of 0.5 applies to lengths, so the hand's width of 4 is read as 2. Keys for bones are
// offsets from the setup pose, and an empty attachment name takes the attachment away. "idle"
// gives no length and lasts until its last event, at 1.
const char* const boxer = R"({
    "scale": 0.5,
    "bones": [{"name": "root"}, {"name": "arm", "parent": "root", "x": 4, "rotation": 90}],
    "slots": [
        {"name": "sleeve", "bone": "arm", "dressed": true},
        {"name": "hand", "bone": "arm", "attachment": "palm",
         "attachments": {"palm": {"y": 2, "width": 4, "height": 2}, "fist": {}}}
    ],
    "animations": [
        {"name": "idle", "events": [{"time": 0, "name": "breathe"}, {"time": 1, "name": "sigh"}]},
        {"name": "hit", "length": 0.5, "events": [{"time": 0.2, "name": "begin", "number": 1},
                                                  {"time": 0.4, "name": "end"}],
         "bones": {"arm": {"x": [[0, 6], [0.5, 8]], "rotation": [[0, -90]]}},
         "slots": {"hand": {"attachment": [[0, "fist"], [0.3, ""]], "alpha": [[0, 0.5]]}}}
    ],
    "aliases": {"punch": "hit"}
})";

// The track keeps working on this pose, so the pose is declared, and thus built, before it.
class RigTest : public testing::Test {
protected:
    RigTest() {
        track.started.Add([&](const auto& entry) { told.push_back("start " + entry.name); });
        track.completed.Add([&](const auto& entry) { told.push_back("complete " + entry.name); });
        track.reached.Add([&](const auto& entry, const RigEvent& event) {
            told.push_back(entry.name + " " + event.name + " " + std::to_string(event.number));
        });
    }

    std::vector<std::string> Advance(float seconds) {
        track.Advance(seconds);
        // Takes the lines, so that each expectation covers one call.
        return std::exchange(told, {});
    }

    std::vector<std::string> Set(const char* name, bool loop) {
        track.Set(name, loop);
        return std::exchange(told, {});
    }

    RigPose pose{Rig::Read(boxer)};
    RigTrack track{pose};
    std::vector<std::string> told;
};

TEST_F(RigTest, TellsEverythingInOrderHoweverLongTheFrame) {
    EXPECT_THAT(Set("idle", true), ElementsAre("start idle"));
    // An event at time 0 waits for the first advance and is not told by Set.
    EXPECT_THAT(Advance(0.5f), ElementsAre("idle breathe 0"));
    // The time goes from 0.5 to 2.25, across two ends of the loop. Each round tells its last
    // event, then its completion, then the first event of the next.
    EXPECT_THAT(Advance(1.75f), ElementsAre("idle sigh 0", "complete idle", "idle breathe 0", "idle sigh 0",
                                            "complete idle", "idle breathe 0"));
    // An entry keeps the name it was asked for by, even when that is an alias.
    EXPECT_THAT(Set("punch", false), ElementsAre("start punch"));
    track.timeScale = 2;
    // Double speed makes 0.1 into 0.2, the very time of the event, which already counts as
    // reached.
    EXPECT_THAT(Advance(0.1f), ElementsAre("punch begin 1"));
    EXPECT_THAT(Advance(1), ElementsAre("punch end 0", "complete punch"));
    // Without a loop the completion is told once, and the entry stays current.
    EXPECT_THAT(Advance(1), IsEmpty());
    EXPECT_EQ(track.Current()->name, "punch");
}

TEST_F(RigTest, AnotherAnimationSilencesTheRestOfTheOldOne) {
    track.Set("hit", false);
    track.reached.Add([&](const auto& entry, const RigEvent&) {
        // Keeps the listener from setting an animation again in answer to the new entry.
        if (entry.name != "hit") return;
        track.Set("no such animation", false);
        told.push_back("set");
    });
    // The advance would have reached "end" and the completion of "hit" too, but setting another
    // entry from within a listener cuts them off. An unknown name is no error: it starts and
    // completes without events. "start hit" is in the list because the track was set directly,
    // which leaves the line untaken.
    EXPECT_THAT(Advance(1), ElementsAre("start hit", "hit begin 1", "start no such animation", "set"));
    EXPECT_THAT(Advance(1), ElementsAre("complete no such animation"));
}

TEST_F(RigTest, PosesBonesAndSlots) {
    RigPose::Slot& hand = *pose.FindSlot("hand");
    const auto middle = [&] {
        const auto corners = pose.Corners(hand);
        // Corners 0 and 2 lie opposite each other, so their mean is the centre.
        return (corners[0] + corners[2]) / 2.0f;
    };
    EXPECT_EQ(hand.attachment->width, 2);
    // The arm stands at 4 * 0.5 = 2, and its turn by 90 degrees brings the palm's offset of 1 to
    // -1 along x.
    EXPECT_NEAR(middle().x, 1, 1e-5f);
    EXPECT_NEAR(middle().y, 0, 1e-5f);

    track.Set("hit", false);
    // Set poses the figure at time 0 without waiting for an advance. The key's 6 is added to the
    // arm's 4, and (4 + 6) * 0.5 = 5; the rotation of -90 cancels the 90.
    EXPECT_EQ(hand.attachment->name, "fist");
    EXPECT_EQ(hand.color.a, 0.5f);
    EXPECT_NEAR(middle().x, 5, 1e-5f);
    track.Advance(1);
    EXPECT_EQ(hand.attachment, nullptr);
    // Bone 1 is the arm, and column 2 of its matrix holds the position: (4 + 8) * 0.5 = 6.
    EXPECT_NEAR(pose.BoneToFigure(1)[2].x, 6, 1e-5f);

    pose.SetBonesToSetupPose();
    EXPECT_NEAR(pose.BoneToFigure(1)[2].x, 2, 1e-5f);
    // Only the bones go back; the slot stays empty as the animation left it.
    EXPECT_EQ(hand.attachment, nullptr);
}

TEST(RigReadTest, NamesThePlaceOfAMistake) {
    struct Case {
        const char* json;
        const char* message;
    };
    // A parent has to stand before its child, so naming a later bone is an error of its own. The
    // case with unordered keys has no bones at all and still reports the key, so keys are checked
    // before bone names are looked up.
    const Case cases[] = {
        {R"({"bones": [{"name": "a", "parent": "b"}]})", "bones.0: there is no bone \"b\""},
        {R"({"bones": [{"name": "a", "parent": "b"}, {"name": "b"}]})", "bones.0: a bone stands below"},
        {R"({"bones": [{"name": "a"}], "slots": [{"name": "s", "bone": "a", "dressed": true}],
             "animations": [{"name": "n", "slots": {"s": {"attachment": [[0, "s"]]}}}]})",
         "animations.0.slots.s: the slot is dressed"},
        {R"({"animations": [{"name": "n", "bones": {"a": {}}}]})", "animations.0.bones.a: there is no bone"},
        {R"({"animations": [{"name": "n", "bones": {"a": {"x": [[1, 0], [0, 0]]}}}]})",
         "animations.0.bones.a.x.1: the key's time lies before"},
        {R"({"animations": [{"name": "n", "length": 1, "events": [{"time": 2}]}]})", "animations.0.length: "},
        {R"({"aliases": {"a": "b"}})", "aliases.a: there is no animation \"b\""},
    };
    for (const Case& c : cases) {
        try {
            Rig::Read(c.json);
            // Reached only when reading did not throw.
            ADD_FAILURE() << c.message;
        } catch (const JsonError& error) {
            // Compares part of the message, so its wording may go on after the place and the
            // reason.
            EXPECT_THAT(error.what(), HasSubstr(c.message));
        }
    }
}

TEST(RigPlayerTest, AHiddenFigureWaitsAndADestroyedOneTellsNothing) {
    World world;
    Object& object = world.Create("figure");
    object.SetActive(false);
    RigPlayer& player = object.Add<RigPlayer>();
    player.rig = Rig::Read(boxer);
    player.Track().Set("hit", false);
    int told = 0;
    player.Track().reached.Add([&](const auto&, const auto&) {
        ++told;
        object.Destroy();
    });
    world.Frame(0.3f);
    // No time passes for a hidden figure, although its track was set.
    EXPECT_EQ(told, 0);
    object.SetActive(true);
    player.timeScale = 2;
    // 0.3 seconds at double speed cover all of "hit" with both its events. The listener destroys
    // the figure at the first, so the second is not told.
    world.Frame(0.3f);
    EXPECT_EQ(told, 1);
}

} // namespace
