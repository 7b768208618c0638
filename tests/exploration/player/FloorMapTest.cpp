/*
 * Draws the map of a small floor and compares single pixels with the colours expected for walls,
 * rooms, doors and a mark. The table counts y from the top, while the picture stores its bottom
 * row first.
 */
#include "game/exploration/screens/FloorMap.h"
#include "engine/base/Color.h"

#include <gtest/gtest.h>

namespace game {

TEST(FloorMap, ShowsWhatThePlayerKnows) {
    // Two rooms beside each other, the right one two cells wide, and one behind the first.
    const LevelData floor{3,
                          2,
                          1,
                          {{0, 1, 0, 0}, {1, 2, 1, 0}, {2, 1, 0, 1}},
                          {{0, false, 0, 1, 0, 0, 1, 0, 0}, {1, true, 0, 2, 0, 0, 0, 1, 0}},
                          {}};
    FloorMap map(floor);
    // A room cell takes 16 grid steps and a wall 1, so three columns need 3 * 16 + 4 = 52 and two
    // rows 2 * 16 + 3 = 35. Each step is 4 pixels.
    EXPECT_EQ(map.SizeInGrid(), glm::ivec2(52, 35));
    ASSERT_EQ(map.Picture()->Size(), glm::ivec2(208, 140));

    // Red lies on one diagonal, so a mark drawn upside down would fail. Its zero pixels let the
    // room's grey through.
    const Texture mark({2, 2}, {0, 0xff0000ff, 0xff0000ff, 0});
    // Rooms 0 and 1 are known and 1 is the present one. Room 2 stays out, though the door to it is
    // drawn.
    map.Draw({0, 1}, 1, [&](unsigned room) { return room == 0 ? &mark : nullptr; });

    constexpr Texture::Pixel transparent = 0, black = 0xff000000, white = 0xffffffff, red = 0xff0000ff;
    const Texture::Pixel grey = Color{0.5f, 0.5f, 0.5f, 1}.Packed();
    const Texture::Pixel yellow = Color{1, 0.92156863f, 0.015686275f, 1}.Packed();
    const struct {
        int x, y;
        Texture::Pixel pixel;
        const char* what;
    } places[] = {
        {0, 0, black, "the outer wall"},
        {4, 4, grey, "the first room's corner"},
        {67, 67, grey, "its other corner"},
        {35, 36, grey, "beside the mark"},
        {36, 36, red, "the mark"},
        {35, 35, red, "the mark"},
        {72, 4, white, "the present room"},
        {203, 67, white, "its far corner"},
        {204, 67, black, "the wall after it"},
        {68, 36, yellow, "the door between them"},
        {71, 39, yellow, "its other corner"},
        {68, 40, black, "the wall beside the door"},
        {32, 68, yellow, "the door behind"},
        {36, 100, transparent, "a room that nobody has seen"},
    };
    for (const auto& place : places) {
        const glm::ivec2 size = map.Picture()->Size();
        // With a height of 140, y = 4 is stored in row 135.
        EXPECT_EQ(map.Picture()->Pixels()[(size.y - 1 - place.y) * size.x + place.x], place.pixel) << place.what;
    }
}

} // namespace game
