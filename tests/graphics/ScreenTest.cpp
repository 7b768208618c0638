#include "engine/graphics/Screen.h"

#include <glm/geometric.hpp>
#include <gtest/gtest.h>

using namespace engine;

TEST(ScreenTest, IsAsWideAsTheFirstWindowAndThenKeepsItsShape) {
    Screen::Open({1600, 800});
    EXPECT_EQ(Screen::Size(), glm::vec2(1440, 720));

    struct Case {
        glm::ivec2 window, corner, size;
    };
    // Windows that are too wide, too high, and twice as large. The first two get black bars.
    for (const Case& test : {Case{{1000, 400}, {100, 0}, {800, 400}}, Case{{800, 800}, {0, 200}, {800, 400}},
                             Case{{2880, 1440}, {0, 0}, {2880, 1440}}}) {
        Screen::FitInto(test.window);
        EXPECT_EQ(Screen::PictureCorner(), test.corner);
        EXPECT_EQ(Screen::PictureSize(), test.size);
        // The middle of the window, counted from above, is the middle of the screen.
        EXPECT_LT(glm::distance(Screen::FromWindow(glm::vec2(test.window) / 2.0f), glm::vec2(720, 360)), 0.01f);
    }
    Screen::Open({1280, 720});
}

TEST(ScreenTest, IsNeverNarrowerThanTheWindowsNeed) {
    Screen::Open({1024, 768});
    EXPECT_EQ(Screen::Size(), glm::vec2(1280, 720));
    EXPECT_EQ(Screen::PictureCorner(), glm::ivec2(0, 96));
    Screen::Open({1280, 720});
}
