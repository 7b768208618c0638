/*
 * Checks the bookkeeping of GameProgressData, which covers counted deeds, monster families and the
 * quick-use bar, and then the small settings that PlayerSet keeps in Preferences. Tests that touch
 * Preferences work in a TestFolder, and the day test holds the Clock to travel in time.
 */
#include "game/core/save/PlayerSet.h"
#include "game/records/GameProgressData.h"

#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "game/records/GameNews.h"
#include "tests/base/TestFolder.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using enum AchievementFlag;

// Most flags count up by one, but AF_MAX_FLOOR and AF_MAX_LEVEL take the larger of the old count
// and the role's value: floor 5 leaves a count of 7 alone and raises 3 to 5. Task progress moves
// only with a task for the flag, and for floors it is 5 even where the count stays 7. Listeners
// are told once in all cases, even for AF_NONE, which counts nothing.
TEST(Progress, CountsDeeds) {
    const struct {
        AchievementFlag flag;
        bool hasTask;
        int before, count, progress;
    } cases[] = {
        {AF_REFINE_TIME, true, 7, 8, 1}, {AF_REFINE_TIME, false, 7, 8, 0}, {AF_MAX_FLOOR, true, 7, 7, 5},
        {AF_MAX_FLOOR, true, 3, 5, 5},   {AF_MAX_LEVEL, false, 0, 6, 0},   {AF_HOLOGRAPHIC_FRAGMENT_NUM, true, 7, 8, 0},
        {AF_NONE, true, 7, 7, 0},
    };
    for (const auto& c : cases) {
        GameProgressData game;
        game.Roles[0].emplace().maxFloor = 5;
        game.Roles[0]->curLevel = 6;
        game.AchievementFlagData.AchievementCount[c.flag] = c.before;
        if (c.hasTask) game.TaskDatas.AchievementFlagList = {c.flag};
        int told = 0;
        const ListenerId listener = News().DeedCounted.Add([&] { ++told; });
        game.AddAchievemntCount(c.flag);
        News().DeedCounted.Remove(listener);
        EXPECT_EQ(game.AchievementFlagData.AchievementCount[c.flag], c.count) << EnumName(c.flag);
        EXPECT_EQ(game.TaskDatas.CompleteProgress[c.flag], c.progress) << EnumName(c.flag);
        EXPECT_EQ(told, 1);
    }
}

TEST(Progress, RemembersMonsterFamilies) {
    GameProgressData game;
    game.AddIllustrationRecord(GlobalEnums::MonsterType::Monster3Bones);
    game.AddIllustrationRecord(GlobalEnums::MonsterType::Monster94neeye);
    // The family is the enumerator's name without "Monster" and the digits after it, so
    // Monster94neeye gives "neeye".
    EXPECT_EQ(game.AchievementFlagData.IllustrationRecord,
              (std::map<std::string, bool>{{"Bones", true}, {"neeye", true}}));
}

TEST(Progress, TheQuickUseBarFollowsTheBag) {
    GameProgressData game;
    const auto bar = [&] {
        std::vector<int> ids;
        for (const auto& slot : game.PropBarDatas) ids.push_back(slot ? slot->ID : 0);
        return ids;
    };
    game.UpdatePropBarDataForMedicineAndMushroom(65003, -1);
    EXPECT_EQ(bar(), (std::vector{0, 0, 0, 0}));
    // Five items compete for four slots. The last, 65001, finds none free, yet it is still
    // recorded as seen.
    for (int id : {65003, 60000, 65002, 60001, 65001}) game.UpdatePropBarDataForMedicineAndMushroom(id, 3);
    EXPECT_EQ(bar(), (std::vector{65003, 60000, 65002, 60001}));
    EXPECT_TRUE(game.AchievementFlagData.MushroomIllustrationRecord[65001]);
    game.UpdatePropBarDataForMedicineAndMushroom(60000, -2);
    EXPECT_EQ(game.bagItemCountDict[60000], 1);
    // The count goes 3 - 2 - 1 = 0, which erases the entry and empties the slot. The other items
    // keep their places, and 65001 does not move up into the gap.
    game.UpdatePropBarDataForMedicineAndMushroom(60000, -1);
    EXPECT_EQ(bar(), (std::vector{65003, 0, 65002, 60001}));
    EXPECT_FALSE(game.bagItemCountDict.contains(60000));
    EXPECT_EQ(game.PropBarDatas[0]->enumType, 22);
}

TEST(PlayerSet, WritesDefaultsWhenFirstRead) {
    const TestFolder folder;
    EXPECT_TRUE(PlayerSet::GetBGMStatus());
    EXPECT_EQ(Preferences::GetInt("BGMToggle"), 1);
    EXPECT_EQ(PlayerSet::GetWatchAdsCount(), 15);
    EXPECT_EQ(Preferences::GetInt("WAds"), 15);
    // Any stored number but the usual 0 or 1 must still be readable; 7 counts as on.
    Preferences::SetInt("Barrage", 7);
    EXPECT_TRUE(PlayerSet::GetBarragePanel());
}

TEST(PlayerSet, ADayIsNewOnceAndAgainAfterTheClockWasDaysAhead) {
    const TestFolder folder;
    constexpr int day = 24 * 60 * 60;
    constexpr int november9 = 1699531200;
    Preferences::SetText("DayTime", "9999");
    // A later day is new, also across the end of a month (22) or a year (53). One day back is not
    // new and leaves the remembered day alone: after 53, day 52 is refused, while 51 is two days
    // back and so counts as new.
    const std::pair<int, bool> cases[] = {{0, true},  {1, true},   {0, false}, {1, false}, {22, true},
                                          {53, true}, {52, false}, {51, true}, {0, true}};
    for (const auto& [days, isNew] : cases) {
        SCOPED_TRACE(days);
        Clock::Hold(november9 + days * day);
        EXPECT_EQ(PlayerSet::GetIsNewDay(), isNew);
        EXPECT_FALSE(PlayerSet::GetIsNewDay());
    }
    Clock::Release();
}

} // namespace
} // namespace game
