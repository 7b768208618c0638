/*
 * Checks how a circle slides along walls and which contacts colliders are told of. The Slide cases
 * call the function directly, while the others place a player with a body in a world, run frames
 * and compare the lines that Witness components write. Those lines pass through one shared list,
 * which is emptied after each step, so every expectation covers a single frame and also fixes the
 * order of calls.
 */
#include "engine/contacts/Contacts.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr float step = 0.02f;

TEST(SlideTest, WallsStopTheCircleAndLetItSlide) {
    const std::vector<Rectangle> walls = {
        {{0, 0}, {8, 0.5f}},     // two pieces in a row along x
        {{8, 0}, {16, 0.5f}},    //
        {{0, 0}, {0.5f, 8}},     // and one along y
        {{10, 5}, {12, 5.001f}}, // a thin one
        {{4, 0}, {4.2f, 1.3f}},  // with the next one, a gap that is too narrow
        {{4.9f, 0}, {5.1f, 1.3f}},
    };
    struct Case {
        const char* what;
        glm::vec2 from, move, to;
    };
    // The circle has a radius of 0.4, so it stops 0.4 before a wall: 0.5 + 0.4 = 0.9, or 5 - 0.4 =
    // 4.6 for the thin one, which a move of 9 must not jump over. The last gap is 0.7 wide and the
    // circle 0.8. It comes to rest on both corners, 0.35 to each side, at a height of 1.3 +
    // sqrt(0.16 - 0.1225) = 1.4936.
    const Case cases[] = {
        {"free", {3, 3}, {0.1f, 0.2f}, {3.1f, 3.2f}},
        {"straight into a wall", {7, 1}, {0, -1}, {7, 0.9f}},
        {"along a wall, over the seam", {7.9f, 0.9f}, {0.3f, -0.1f}, {8.2f, 0.9f}},
        {"into a corner", {1, 1}, {-3, -2}, {0.9f, 0.9f}},
        {"out of a corner", {0.9f, 0.9f}, {1, 1}, {1.9f, 1.9f}},
        {"fast against something thin", {11, 3}, {0, 9}, {11, 4.6f}},
        {"out of a wall that has come over it", {15, 0.4f}, {0, 0}, {15, 0.9f}},
        {"into a gap without room", {4.55f, 2}, {0, -1}, {4.55f, 1.4936f}},
    };
    for (const Case& c : cases) {
        const glm::vec2 to = Slide(c.from, 0.4f, c.move, walls);
        EXPECT_NEAR(to.x, c.to.x, 1e-3f) << c.what;
        EXPECT_NEAR(to.y, c.to.y, 1e-3f) << c.what;
    }
}

// Shared by all witnesses, which know nothing of the fixture.
std::vector<std::string> told;

class Witness : public Component {
public:
    void OnContactBegin(Collider& own, Collider& other) override {
        // Noted before the other object is destroyed, because the line needs its name.
        Note("meets", own, other);
        if (destroysOther) other.Owner()->Destroy();
    }
    void OnContactStay(Collider& own, Collider& other) override { Note("touches", own, other); }
    void OnContactEnd(Collider& own, Collider& other) override { Note("leaves", own, other); }

    bool destroysOther = false;
    FIELDS(Witness)

private:
    static void Note(std::string what, const Collider& own, const Collider& other) {
        told.push_back(own.Owner()->name + " " + what + " " + other.Owner()->name);
    }
};

// The player has a body, a solid circle of 0.4 and a child with a slightly larger sensor circle of
// 0.5. Each of the two has its own witness, so the lines tell which collider was touched.
class ContactsTest : public testing::Test {
protected:
    ContactsTest() {
        told.clear();
        player.Add<CircleCollider>().radius = 0.4f;
        player.Add<Witness>();
        CircleCollider& feeler = world.Create("feeler", &player).Add<CircleCollider>();
        feeler.radius = 0.5f;
        feeler.sensor = true;
        feeler.Owner()->Add<Witness>();
    }

    // Boxes get no body, and a witness of their own, so that both sides of a contact can be heard.
    BoxCollider& Box(std::string name, float x, bool sensor) {
        Object& object = world.Create(std::move(name));
        object.Place().SetPosition({x, 0, 0});
        object.Add<Witness>();
        BoxCollider& box = object.Add<BoxCollider>();
        box.sensor = sensor;
        return box;
    }

    std::vector<std::string> PlaceAt(float x) {
        player.Place().SetPosition({x, 0, 0});
        return NextStep();
    }

    std::vector<std::string> NextStep() {
        world.Frame(step);
        // Takes the lines and leaves the list empty for the next step.
        return std::exchange(told, {});
    }

    World world;
    Object& player = world.Create("player");
    Body& body = player.Add<Body>();
};

TEST_F(ContactsTest, EachPairIsToldToItsSides) {
    Box("wall", 1, false);
    Box("glass", 5, true);
    // The wall begins at 0.5, just where the player's circle ends, and drawing back by 0.02 does
    // not break the contact. Both sides of a solid pair are told. The feeler reaches into the wall
    // as well, but no line comes of that.
    EXPECT_THAT(PlaceAt(0.1f), ElementsAre("player meets wall", "wall meets player"));
    EXPECT_THAT(PlaceAt(0.08f), ElementsAre("player touches wall", "wall touches player"));
    // At 4.05 the feeler reaches 4.55 and the player only 4.45, so the glass at 4.5 meets the
    // feeler alone.
    EXPECT_THAT(PlaceAt(4.05f), ElementsAre("player leaves wall", "wall leaves player", "feeler meets glass"));
    // Between the glass and the solid player only the sensor is told, and between two sensors only
    // the feeler.
    EXPECT_THAT(PlaceAt(5), ElementsAre("glass meets player", "feeler touches glass"));
    // Ends are told before the beginnings of the same step.
    EXPECT_THAT(PlaceAt(1.9f),
                ElementsAre("feeler leaves glass", "glass leaves player", "player meets wall", "wall meets player"));
}

TEST_F(ContactsTest, TheBodySlidesAlongAWallWithoutLosingTouch) {
    BoxCollider& wall = Box("wall", 0, false);
    wall.size = {0.5f, 3, 20};
    // Turned by 90 degrees, the wall runs 20 along x and is 0.5 thick along z.
    wall.Owner()->Place().SetLocalAngles({0, 90, 0});
    player.Place().SetPosition({0, 0, 1});
    body.velocity = {2, 0, -2};
    int begun = 0, ended = 0;
    // 100 steps of 0.02 make 2 seconds, in which x grows by 2 * 2 = 4 unhindered. Along z the wall
    // holds the player at 0.25 + 0.4 = 0.65. The pressing must count as one lasting contact and
    // not flicker.
    for (int i = 0; i < 100; ++i)
        for (const std::string& what : NextStep()) {
            begun += what == "player meets wall";
            ended += what == "player leaves wall";
        }
    EXPECT_EQ(begun, 1);
    EXPECT_EQ(ended, 0);
    EXPECT_NEAR(player.Place().Position().x, 4, 1e-3f);
    EXPECT_NEAR(player.Place().Position().z, 0.65f, 1e-3f);
}

TEST_F(ContactsTest, WhatIsHiddenDisabledOrDestroyedIsDroppedWithoutAnEnd) {
    BoxCollider& glass = Box("glass", 0, true);
    Object& object = *glass.Owner();
    const auto meets = ElementsAre("glass meets player", "feeler meets glass");
    EXPECT_THAT(NextStep(), meets);
    // Hiding and showing between two frames is enough to forget the contact: it begins again, with
    // no end told before.
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_THAT(NextStep(), meets);
    glass.SetEnabled(false);
    EXPECT_THAT(NextStep(), IsEmpty());
    glass.SetEnabled(true);
    EXPECT_THAT(NextStep(), meets);
    object.Destroy();
    EXPECT_THAT(NextStep(), IsEmpty());
}

TEST_F(ContactsTest, AListenerMayDestroyWhatIsStillToBeTold) {
    player.Get<Witness>()->destroysOther = true;
    Box("monster", 0.8f, false);
    // The player is told first and destroys the monster, so the monster's own line no longer
    // comes.
    EXPECT_THAT(NextStep(), ElementsAre("player meets monster"));
}

TEST_F(ContactsTest, ABoxThatOnlyGivesASizeTouchesNobody) {
    // The player stands in the middle of the slab, and yet it is neither told nor pushed out.
    Box("slab", 0, false).touches = false;
    EXPECT_THAT(NextStep(), IsEmpty());
    EXPECT_EQ(player.Place().Position(), glm::vec3(0));
}

} // namespace
