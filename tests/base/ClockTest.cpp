/*
 * Checks that a held clock moves only by the frames and pauses it is told about.
 */
#include "engine/base/Clock.h"

#include <gtest/gtest.h>

#include <cstdlib>

using namespace engine;

TEST(Clock, AHeldClockMovesWithFramesAndPassOnly) {
    setenv("TZ", "CST-8", 1);
    Clock::Hold(1000000000);
    const double realTime = Clock::RealTime(), gameTime = Clock::GameTime();
    Clock::BeginFrame(0.02f);
    EXPECT_FLOAT_EQ(Clock::FrameTime(), 0.02f);
    Clock::BeginFrame(2.5f);
    EXPECT_FLOAT_EQ(Clock::FrameTime(), 0.33f);
    Clock::Pass(10);
    // A long frame is cut to 0.33 for the game, so game time grows by 0.02 + 0.33 = 0.35. Real
    // time takes it in full, plus the pause: 0.02 + 2.5 + 10 = 12.52.
    EXPECT_NEAR(Clock::GameTime() - gameTime, 0.35, 1e-6);
    EXPECT_NEAR(Clock::RealTime() - realTime, 12.52, 1e-6);
    EXPECT_EQ(Clock::UnixTime(), 1000000012);
    EXPECT_EQ(Clock::LocalTime(), (DateTime{2001, 9, 9, 9, 46, 52}));
    Clock::Release();
}
