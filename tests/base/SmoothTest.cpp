/*
 * Checks that smoothing settles on its target without passing it, for frames from a tiny part of
 * the smoothing time to 25 times as long, and with a push either way.
 */
#include "engine/base/Smooth.h"

#include <gtest/gtest.h>

TEST(Smooth, ArrivesInAboutTheSmoothingTimeAndNeverOvershoots) {
    for (const float frame : {0.001f, 0.02f, 0.33f, 5.0f})
        for (const float push : {0.0f, 50.0f, -50.0f}) {
            float value = 3, velocity = push;
            for (float time = 0; time < 2; time += frame) {
                value = engine::Smooth(value, 10, velocity, 0.2f, frame);
                ASSERT_LE(value, 10) << frame << " " << push;
            }
            EXPECT_NEAR(value, 10, 0.001f) << frame << " " << push;
        }
    // A frame without length changes neither value nor velocity.
    float velocity = 4;
    EXPECT_EQ(engine::Smooth(3, 10, velocity, 0.2f, 0), 3);
    EXPECT_EQ(velocity, 4);
}
