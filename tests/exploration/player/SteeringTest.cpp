/*
 * Checks the two steps that turn a thumb's pull into a walking direction: the joystick's unit
 * vector, and the way walls in contact bend a push. Both are tested as plain calculations with
 * tables of input and expected output.
 */
#include "game/exploration/scene/player/WallContacts.h"
#include "game/exploration/screens/UIJoystickPanel.h"

#include <gtest/gtest.h>

namespace game {

static void ExpectNear(glm::vec2 value, glm::vec2 expected) {
    EXPECT_NEAR(value.x, expected.x, 1e-5f);
    EXPECT_NEAR(value.y, expected.y, 1e-5f);
}

TEST(Joystick, PointsWhereItIsPulledAtFullLength) {
    // Fractions are cut off towards zero first: (-3.9, -4.9) becomes (-3, -4), which has length 5
    // and gives (-0.6, -0.8). If both parts vanish, as with (0.9, -0.9), the result is straight
    // down.
    const struct {
        glm::vec2 knob, direction;
    } cases[] = {
        {{5, 0}, {1, 0}},         {{-5, 0}, {-1, 0}},     {{0, 5}, {0, 1}},
        {{0, -5}, {0, -1}},       {{3, 4}, {0.6f, 0.8f}}, {{-3.9f, -4.9f}, {-0.6f, -0.8f}},
        {{0.9f, -0.9f}, {0, -1}},
    };
    for (const auto& [knob, direction] : cases) {
        SCOPED_TRACE(testing::Message() << knob.x << ", " << knob.y);
        ExpectNear(UIJoystickPanel::Direction(knob), direction);
    }
}

TEST(WallContacts, LetWhoeverWalksIntoAWallGoOnAlongIt) {
    struct Wall {
        const char* name;
        glm::vec3 place;
    };
    const Wall up{"OppositeWall_3", {0, 0, 1}}, down{"OppositeWall_1", {0, 0, -1}}, left{"SideWall_1", {-1, 0, 0}},
        right{"SideWall_2", {1, 0, 0}}, jamb{"little_wall_0", {1, 0, 1}}, box{"TreasureBox", {0, 0, 1}};
    // A push into one wall turns along it and keeps its full length: (0.3, -0.4) against the lower
    // wall gives (0.5, 0). A head-on push goes to the right. Pushes away from the wall, into two
    // walls at once or against a box stay as they are.
    const struct {
        std::vector<Wall> walls;
        glm::vec2 push, way;
    } cases[] = {
        {{}, {0.6f, 0.8f}, {0.6f, 0.8f}},
        {{up}, {0.6f, 0.8f}, {1, 0}},
        {{up}, {-0.6f, 0.8f}, {-1, 0}},
        {{up}, {0, 1}, {1, 0}},
        {{up}, {0.6f, -0.8f}, {0.6f, -0.8f}},
        {{down}, {0.3f, -0.4f}, {0.5f, 0}},
        {{left}, {-0.8f, -0.6f}, {0, -1}},
        {{right}, {0.8f, 0.6f}, {0, 1}},
        {{right}, {-0.8f, 0.6f}, {-0.8f, 0.6f}},
        {{jamb}, {0.6f, 0.8f}, {1, 0}},
        {{up, right}, {0.6f, 0.8f}, {0.6f, 0.8f}},
        {{box}, {0.6f, 0.8f}, {0.6f, 0.8f}},
    };
    for (const auto& [walls, push, way] : cases) {
        SCOPED_TRACE(testing::Message() << (walls.empty() ? "nothing" : walls[0].name) << ", " << push.x << ", "
                                        << push.y);
        WallContacts contacts;
        std::vector<std::unique_ptr<Object>> touched;
        for (const Wall& wall : walls) {
            // Objects are held by pointer, so the growing vector doesn't move one between Add and
            // Remove.
            touched.push_back(std::make_unique<Object>(wall.name));
            touched.back()->Place().SetLocalPosition(wall.place);
            contacts.Add(*touched.back(), {0, 0, 0});
        }
        ExpectNear(contacts.Slide(push), way);
        for (const auto& wall : touched) contacts.Remove(*wall);
        ExpectNear(contacts.Slide(push), push);
    }
}

} // namespace game
