/*
 * Checks the ranges of random draws, their repetition from a seed, and scripted draws that replace
 * chance in tests. The generator is shared by the whole process, so each test sets its state
 * first.
 */
#include "engine/base/Random.h"

#include <gtest/gtest.h>

#include <algorithm>

using namespace engine;

TEST(Random, DrawsStayInTheirRangeAndReachItsEnds) {
    Random::Seed(1);
    // Both start outside the range, so the first draw replaces them.
    int lowest = 9, highest = 0;
    for (int i = 0; i < 1000; ++i) {
        const int draw = Random::Int(2, 5);
        lowest = std::min(lowest, draw);
        highest = std::max(highest, draw);
        const float share = Random::Float(0.1f, 0.3f);
        ASSERT_TRUE(share >= 0.1f && share <= 0.3f);
    }
    EXPECT_EQ(lowest, 2);
    // The upper end of Int is excluded, but an empty range gives its lower end.
    EXPECT_EQ(highest, 4);
    EXPECT_EQ(Random::Int(3, 3), 3);
}

TEST(Random, TheSameSeedGivesTheSameDraws) {
    Random::Seed(7);
    const float first = Random::Float();
    // The width of this range does not fit an int.
    const int second = Random::Int(-2147483648, 2147483647);
    Random::Seed(7);
    EXPECT_EQ(Random::Float(), first);
    EXPECT_EQ(Random::Int(-2147483648, 2147483647), second);
}

TEST(Random, ScriptedDrawsComeInTheirOrder) {
    Random::Script({1, 3, 0.25});
    EXPECT_EQ(Random::Float(), 1);
    EXPECT_EQ(Random::Int(0, 4), 3);
    EXPECT_EQ(Random::Float(), 0.25f);
    EXPECT_EQ(Random::Scripted(), 0u);
}
