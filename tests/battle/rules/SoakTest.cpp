#include "tests/battle/rules/RandomFight.h"

#include <gtest/gtest.h>

namespace game {

TEST(BattleSoak, EveryFightEndsSoundlyAndASeedRepeatsIt) {
    LoadPackagedTables();
    std::map<RandomFight::Ending, int> endings;
    for (std::uint32_t seed = 1; seed <= 1000; ++seed) {
        const RandomFight::Result result = RandomFight::Run(seed);
        ASSERT_EQ(result.fault, "") << "seed " << seed;
        ASSERT_EQ(RandomFight::Run(seed).digest, result.digest) << "seed " << seed;
        ++endings[result.ending];
    }
    EXPECT_EQ(endings.size(), 3u) << "the fights should reach victory, escape and death";
    GameProgressData::Install(nullptr);
}

} // namespace game
