/*
 * Checks how MapFileNameList picks a floor's map from names joined by bars in Map_main. Without a
 * last map the pick is drawn at random; otherwise the next one follows in turn, so on floor 2
 * index 2 wraps around to d. Floor 1 gives a until the progress data says it was visited, and from
 * then on turns between b and c only.
 */
#include "game/exploration/MapFileNameList.h"

#include "engine/base/Random.h"
#include "game/designdata/rows/FloorRows.h"
#include "game/records/GameProgressData.h"
#include "tests/items/Tables.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(MapFileNameList, PicksTheMapOfAFloor) {
    GiveRows<Map_main>(
        {{.ID = 1, .FileNameList = "a|b|c"}, {.ID = 2, .FileNameList = "d|e|f"}, {.ID = 3, .FileNameList = "g"}});
    GameProgressData::Install(std::make_unique<GameProgressData>());
    MapFileNameList maps;
    maps.Load();

    const struct {
        int floor, last;
        bool knowsFirstMap;
        std::initializer_list<double> draws;
        std::string name;
    } cases[] = {
        {2, -1, false, {2}, "f"}, {2, 0, false, {}, "e"},  {2, 2, false, {}, "d"},
        {3, 0, false, {0}, "g"},  {1, -1, false, {}, "a"}, {1, 1, false, {}, "a"},
        {1, -1, true, {2}, "c"},  {1, 2, true, {}, "b"},   {1, 1, true, {}, "c"},
    };
    for (const auto& c : cases) {
        GameProgressData::Instance()->AchievementFlagData.HasVisitedFirstMapOfFloor1 = c.knowsFirstMap;
        Random::Script(c.draws);
        const auto pick = maps.GetRandomMapName("main", c.floor, c.last);
        ASSERT_TRUE(pick);
        EXPECT_EQ(pick->name, c.name) << c.floor << ' ' << c.last;
        // The index is as much a result as the name, and must lead back to the same map.
        EXPECT_EQ(maps.GetMapFileName("main", c.floor, pick->idx), c.name);
        // A draw left over would mean that the pick was made without asking for it.
        EXPECT_EQ(Random::Scripted(), 0u);
    }
    EXPECT_FALSE(maps.GetRandomMapName("main", 4, -1));
    EXPECT_FALSE(maps.GetRandomMapName("cellar", 2, -1));
    EXPECT_FALSE(maps.GetMapFileName("main", 2, 3));
    EXPECT_FALSE(maps.GetMapFileName("main", 2, -1));
    // The progress data is global, so it is taken away again before other tests run.
    GameProgressData::Install(nullptr);
}

} // namespace
} // namespace game
