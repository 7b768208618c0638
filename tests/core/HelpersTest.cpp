/*
 * Tests small helpers one by one: copying and clearing child objects, picking random ids, placing
 * points of the world on the canvas, adding event callbacks, and finding a player's head pictures
 * on the disk. There is no common fixture. Tests that need objects make their own World, while
 * scripted random draws and the installed GameProgressData are state outside the test, which has
 * to be used up or removed at its end.
 */
#include "engine/base/Crypto.h"
#include "engine/base/Random.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/World.h"
#include "game/core/screens/CommonTool.h"
#include "game/core/screens/HeadPictures.h"
#include "game/core/screens/UIUtil.h"
#include "game/records/GameProgressData.h"
#include "tests/base/TestFolder.h"

#include <gtest/gtest.h>

#include <array>
#include <fstream>

namespace game {
namespace {

TEST(CommonToolTest, CopiesStandAtTheirParentEmptyObjectsAtTheOrigin) {
    World world;
    Object& parent = world.Create("Parent");
    parent.Place().SetPosition({5, 0, 0});
    parent.Place().SetLocalScale(glm::vec3(2));
    Object& source = world.Create("Source");
    source.Place().SetPosition({1, 2, 3});
    // The copy must be active even though its source is not.
    source.SetActive(false);

    const Object& copy = CommonTool::AddChild(&parent, source, "");
    EXPECT_EQ(copy.name, "Source(Clone)");
    EXPECT_TRUE(copy.ActiveInHierarchy());
    // The source's position of (1, 2, 3) is dropped. The copy stands where its parent stands and
    // takes on the parent's scale of 2.
    EXPECT_EQ(copy.Place().Position(), glm::vec3(5, 0, 0));
    EXPECT_EQ(copy.Place().Scale(), glm::vec3(2));

    const Object& empty = CommonTool::LoadOrCreateChild(parent, "Empty");
    // An empty child takes over neither the parent's place nor its scale: seen from the world it
    // stays at 0 with scale 1.
    EXPECT_EQ(empty.Place().Position(), glm::vec3(0));
    EXPECT_EQ(empty.Place().Scale(), glm::vec3(1));
    // A child of that name exists by now, so it is returned and the source is not copied.
    EXPECT_EQ(&CommonTool::LoadOrCreateChild(parent, "Empty", &source), &empty);

    CommonTool::DestroyAllChild(parent);
    // Runs a frame before looking, so it is enough that the children are gone by its end.
    world.Frame(0.02f);
    EXPECT_TRUE(parent.Children().empty());
}

TEST(CommonToolTest, PicksAnotherIdThanTheCurrent) {
    // A second draw chooses among the ids left without the first pick. With current 8, draw 1 hits
    // 8 itself, and the next 1 then takes 9 out of 7 and 9. With current -1 there are two draws as
    // well: 0 takes 7, then 0 takes 8 out of 8 and 9.
    const struct {
        int current;
        std::initializer_list<double> draws;
        int picked;
    } cases[] = {{8, {0}, 7}, {8, {1, 0}, 7}, {8, {1, 1}, 9}, {-1, {0, 0}, 8}, {-1, {2, 1}, 8}};
    for (const auto& c : cases) {
        Random::Script(c.draws);
        EXPECT_EQ(CommonTool::RandomIdFromExcel(std::array{7, 8, 9}, c.current), c.picked);
        // No scripted draw may be left over, which also checks how many were made.
        EXPECT_EQ(Random::Scripted(), 0u);
    }
}

TEST(UIUtilTest, FindsPointsOfTheWorldOnTheCanvas) {
    World world;
    EXPECT_FALSE(UIUtil::CalcCharacterUIPostion({0, 0, 5}, 0)) << "there is no camera";
    Object& eye = world.Create("Main Camera");
    eye.tag = "MainCamera";
    eye.Add<Camera>().fieldOfView = 90;

    // At 90 degrees the view reaches 5 up and down at depth 5, which is 360 on the canvas around
    // the centre (640, 360). The point (5, -2.5, 5) thus lies at x 640 + 360 and y 360 - 180, and
    // the offset of 40 lifts y to 220. Points at the camera or behind it have no place.
    const struct {
        glm::vec3 point;
        std::optional<glm::vec3> place;
        bool isInScreen;
    } cases[] = {
        {{0, 0, 5}, glm::vec3(640, 400, 0), true},  {{5, -2.5f, 5}, glm::vec3(1000, 220, 0), true},
        {{0, 6, 5}, glm::vec3(640, 832, 0), false}, {{0, 0, 0}, std::nullopt, false},
        {{0, 0, -5}, std::nullopt, false},
    };
    for (const auto& c : cases) {
        const auto place = UIUtil::CalcCharacterUIPostion(c.point, 40);
        ASSERT_EQ(place.has_value(), c.place.has_value());
        if (place) {
            EXPECT_LT(glm::distance(*place, *c.place), 0.01f);
        }
        EXPECT_EQ(UIUtil::IsPositionInScreen(c.point), c.isInScreen);
    }
}

TEST(UIUtilTest, ACallbackAddedTwiceRunsTwice) {
    World world;
    Object& key = world.Create("Key");
    int clicks = 0;
    for (int i = 0; i < 2; ++i) UIUtil::AddEventTrigger(key, PointerAction::Click, [&] { ++clicks; });
    // An empty callback may be added too; the click below must neither fail on it nor count it.
    UIUtil::AddEventTrigger(key, PointerAction::Click, {});
    key.Get<PointerEvents>()->Handle(PointerAction::Click, {});
    EXPECT_EQ(clicks, 2);
}

TEST(HeadPicturesTest, NoNameLeavesTheFolder) {
    const struct {
        std::string_view name;
        std::string_view folder;
    } cases[] = {
        {"安 a..b", "/PlayerHead/安 a..b"}, {"../x\\y", "/PlayerHead/.._x_y"}, {"a\n\x7f\u0085", "/PlayerHead/a___"},
        {"..", "/PlayerHead/_.."},          {".", "/PlayerHead/_."},
    };
    for (const auto& c : cases) EXPECT_EQ(HeadPictures::PlayerHeadFolder(c.name), c.folder);
}

TEST(HeadPicturesTest, ReadsTheHeadOfARole) {
    constexpr std::string_view picture =
        "iVBORw0KGgoAAAANSUhEUgAAAFUAAABVAQAAAAAQjpX3AAAAFElEQVR42mP4jwAMo+xR9ih7xLAB2/ujh6sT1QkAAAAASUVORK5CYII=";
    const TestFolder folder;
    GameProgressData::Install(std::make_unique<GameProgressData>());
    // This name has to lead to the folder "_..", as in the test above.
    GameProgressData::Instance()->Name = "..";
    std::filesystem::create_directories(folder.Path() / "PlayerHead/_..");
    std::ofstream(folder.Path() / "PlayerHead/_../PlayerHead_2.png", std::ios::binary) << *FromBase64(picture);
    std::ofstream(folder.Path() / "PlayerHead/_../PlayerHead_1.png") << "no picture";

    const auto head = HeadPictures::GetPlayerHeadSprite(2);
    ASSERT_TRUE(head);
    EXPECT_EQ(head->size, glm::vec2(85));
    // Picture 1 exists but can't be read as an image, and picture 0 has no file. Both give no
    // sprite.
    EXPECT_FALSE(HeadPictures::GetPlayerHeadSprite(1));
    EXPECT_FALSE(HeadPictures::GetPlayerHeadSprite(0));
    GameProgressData::Install(nullptr);
}

} // namespace
} // namespace game
