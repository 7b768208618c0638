/*
 * Checks how achievements and tasks are completed, claimed and paid. Both work on the same goals,
 * which Goal::Find looks up in tables that the fixture fills, but they keep separate progress:
 * achievements count in AchievementFlagData, tasks in TaskDatas. Claims go through the saved game,
 * so the tests set its counters directly and then look at coins, bag and lists of finished goals.
 */
#include "game/social/Achievements.h"

#include "engine/base/Random.h"
#include "game/items/Inventory.h"
#include "tests/items/SavedGame.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using enum AchievementFlag;
using testing::ElementsAre;

class AchievementsTest : public SavedGameTest {
protected:
    // Goals 1 and 2 count the same kind up to 5 and 2, goals 3 and 4 are a record of 2 and 4, and
    // goal 5 has no reward. An achievement has the same ID as its condition, so one number names
    // both.
    AchievementsTest() {
        constexpr int kCoins = 100, kNoReward = -1;
        const auto condition = [](int id, AchievementFlag kind, int count, int reward) {
            return Condition_AchievementCondition{{}, id, "", 0, std::uint8_t(kind), count, reward};
        };
        const std::vector conditions = {condition(1, AF_BEATBACK_TIME, 5, kCoins),
                                        condition(2, AF_BEATBACK_TIME, 2, kCoins),
                                        condition(3, AF_MAX_FLOOR, 2, kCoins), condition(4, AF_MAX_FLOOR, 4, kCoins),
                                        condition(5, AF_REFINE_TIME, 1, kNoReward)};
        std::vector<Achievement_Achievement> achievements;
        for (const auto& row : conditions) achievements.push_back({{}, row.ID, "", row.ID});
        GiveRows(conditions);
        GiveRows(achievements);
        // The reward of goals 1 to 4: 10 coins.
        GiveRows<Result_ResultData>({{.ID = kCoins, .ResultEnumType = 2, .RAndP = 10}});
    }
    // The script belongs to Random as a whole, so it is emptied lest the next test draw from it.
    ~AchievementsTest() override { Random::Script({}); }

    TaskData& data = game.TaskDatas;
    int draws = 0;
};

TEST_F(AchievementsTest, OnlyAClaimableAchievementPaysAndOnlyOnce) {
    const struct {
        int id, count;
        bool isShare;
        int coins;
    } cases[] = {{2, 1, false, 0}, {2, 1, true, 0}, {2, 2, false, 10}, {2, 2, true, 20}, {5, 1, false, 0}};
    for (const auto& c : cases) {
        const Goal goal = *Goal::Find(c.id);
        game.CoinNum = 0;
        // Claims and coins stay in the game, so each case starts from a clean count.
        game.AchievementFlagData = {};
        game.AchievementFlagData.AchievementCount[goal.Kind()] = c.count;
        EXPECT_EQ(Achievements().Claim(goal, c.isShare).has_value(), c.coins > 0);
        EXPECT_FALSE(Achievements().Claim(goal, c.isShare));
        EXPECT_EQ(game.CoinNum, c.coins);
        EXPECT_EQ(Achievements().State(goal) == AchievementState::Claimed, c.coins > 0);
    }
}

TEST_F(AchievementsTest, ARewardWithoutRoomCanBeClaimedOnceThereIsSome) {
    constexpr int kCatalyst = 67010;
    GiveRows<Medicine_Medicine>({{.ID = kCatalyst}});
    // Replaces the coins by an item, which needs a cell in the bag.
    GiveRows<Result_ResultData>({{.ID = 100, .RAndP = kCatalyst}});
    const Goal goal = *Goal::Find(2);
    const struct {
        std::function<bool()> claim;
        int num;
    } cases[] = {{[&] { return Achievements().Claim(goal, false).has_value(); }, 1},
                 {[&] { return Achievements().Claim(goal, true).has_value(); }, 2},
                 {[&] { return Tasks().Claim(goal).has_value(); }, 1}};
    for (const auto& c : cases) {
        game.AchievementFlagData = {};
        // The achievement and the task each get their own count of 2, so that all three ways to
        // claim are open.
        game.AchievementFlagData.AchievementCount[AF_BEATBACK_TIME] = 2;
        data = {};
        data.TaskIDs = {2};
        data.CompleteProgress[AF_BEATBACK_TIME] = 2;
        Inventory items;
        game.BagItems[0].emplace();
        // A hat in each empty cell leaves no room in bag or storage.
        items.PutBagItemsIntoBag(HatData(), items.Bag().EmptyCells());
        items.PutBagItemsIntoStorage(HatData(), items.Storage().EmptyCells());
        const std::string before = ToJson(game);
        EXPECT_FALSE(c.claim());
        // A refused claim must leave the whole saved game as it was; a reward half given or a goal
        // already marked would show in the text.
        EXPECT_TRUE(ToJson(game) == before);
        EXPECT_THAT(told, ElementsAre("背包空间不足，请至少留出一个空位"));
        // Puts a new, empty bag in place of the full one. Storage stays full, so room in the bag
        // is enough.
        game.BagItems[0].emplace();
        EXPECT_TRUE(c.claim());
        EXPECT_EQ(items.Bag().GetTotalNum(kCatalyst), c.num);
        told.clear();
    }
}

TEST_F(AchievementsTest, EachTaskIsTheEasiestOpenGoalOfAnotherKind) {
    data.TaskIDs = {77};
    data.FinshTaskID = {3};
    Random::Script({0, 1, 2, 3});
    Tasks().AddNewTask(draws);
    // No goal has the ID 77, so it is dropped. Of the first kind, goal 2 is easier than goal 1;
    // goal 3 is finished, so goal 4 stands for the second kind; goal 5 is the only one of its
    // kind.
    EXPECT_THAT(data.TaskIDs, ElementsAre(2, 4, 5));
    EXPECT_THAT(data.AchievementFlagList, ElementsAre(AF_BEATBACK_TIME, AF_MAX_FLOOR, AF_REFINE_TIME));
}

TEST_F(AchievementsTest, TheDrawEndsWhenTooFewKindsAreLeft) {
    data.FinshTaskID = {3, 4, 5};
    Tasks().AddNewTask(draws);
    // Goals 1 and 2 are still open but of one kind, so there is one task, and the draw must not go
    // on looking for others.
    EXPECT_THAT(data.TaskIDs, ElementsAre(2));
    EXPECT_EQ(draws, 0);
}

TEST_F(AchievementsTest, AGoalForARecordBeginsWithTheBestOfAllRoles) {
    const Goal floors = *Goal::Find(4), beatbacks = *Goal::Find(2);
    game.AchievementFlagData.AchievementCount[AF_BEATBACK_TIME] = 9;
    game.AchievementFlagData.AchievementCount[AF_MAX_FLOOR] = 2;
    EXPECT_EQ(Tasks().Progress(floors), 2);
    game.Roles[1].emplace().maxFloor = 4;
    // The best floor of role 1 is 4, which beats the stored 2 and reaches goal 4. It counts for
    // the achievement as well.
    EXPECT_TRUE(Tasks().IsComplete(floors));
    EXPECT_EQ(Achievements().State(floors), AchievementState::Claimable);
    // A plain count starts at nothing for a task, whatever the achievement has collected before.
    EXPECT_EQ(Tasks().Progress(beatbacks), 0);
}

TEST_F(AchievementsTest, AClaimedTaskResetsACountButNotARecord) {
    data.TaskIDs = {2, 3};
    EXPECT_FALSE(Tasks().Claim(*Goal::Find(2)));
    data.CompleteProgress[AF_BEATBACK_TIME] = data.CompleteProgress[AF_MAX_FLOOR] = 6;
    EXPECT_TRUE(Tasks().Claim(*Goal::Find(2)));
    EXPECT_TRUE(Tasks().Claim(*Goal::Find(3)));
    // The record still stands at 6, above the 2 that goal 3 needs, so progress alone can't refuse
    // the second claim.
    EXPECT_FALSE(Tasks().Claim(*Goal::Find(3)));
    EXPECT_EQ(game.CoinNum, 20);
    EXPECT_EQ(data.CompleteProgress[AF_BEATBACK_TIME], 0);
    EXPECT_EQ(data.CompleteProgress[AF_MAX_FLOOR], 6);
    EXPECT_THAT(data.FinshTaskID, ElementsAre(2, 3));
    // Claiming a task must not use up the achievement with the same ID.
    EXPECT_TRUE(game.AchievementFlagData.FinishedAchievements.empty());
}

} // namespace
} // namespace game
