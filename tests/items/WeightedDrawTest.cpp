/*
 * Checks the two draws from a list, one weighted by chances and one that picks several different
 * entries. Scripted numbers take the place of chance, so each expected entry follows from the list
 * alone.
 */
#include "game/items/WeightedDraw.h"

#include "engine/base/Random.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(WeightedDraw, GivesABoundaryToTheLaterEntry) {
    // Chances are added up from the front: with two of 0.25 the first covers draws below 0.25 and
    // the second those below 0.5. Past the sum the result is -1 or the last entry, depending on
    // the flag. An entry with chance 0 is passed over even on its boundary, as in the last case.
    const struct {
        std::vector<float> chances;
        float draw;
        int orNone, orLast;
    } cases[] = {
        {{0.25f, 0.25f}, 0, 0, 0},
        {{0.25f, 0.25f}, 0.25f, 1, 1},
        {{0.25f, 0.25f}, 0.5f, -1, 1},
        {{0.25f, 0.25f}, 1, -1, 1},
        {{0.75f, 0.75f}, 0.75f, 1, 1},
        {{0.75f, 0.75f}, 1, 1, 1},
        {{0, 1}, 0, 1, 1},
        {{1}, 1, -1, 0},
        {{}, 0, -1, -1},
        {{0.5f, 0, 0.5f}, 0.5f, 2, 2},
    };
    for (const auto& c : cases) {
        std::vector<IDProbabilityPair> list;
        for (float chance : c.chances) list.push_back({0, chance});
        // Each of the two calls below uses up one draw.
        Random::Script({c.draw, c.draw});
        EXPECT_EQ(RandomAmongList(list, true), c.orNone) << c.draw;
        EXPECT_EQ(RandomAmongList(list, false), c.orLast) << c.draw;
    }
    Random::Script({});
}

TEST(WeightedDraw, DrawsEachEntryAtMostOnce) {
    // The draws act as positions among what is left: 1 takes 20, 1 then takes 30 from {10, 30},
    // and 0 takes 10. Asking for 5 ends after the three entries.
    Random::Script({1, 1, 0});
    EXPECT_EQ(RandomAmongList({10, 20, 30}, 5), (std::vector{20, 30, 10}));
    EXPECT_EQ(RandomAmongList({10, 20, 30}, 0), std::vector<int>());
    EXPECT_EQ(Random::Scripted(), 0u);
}

} // namespace
} // namespace game
