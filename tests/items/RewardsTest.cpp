/*
 * Checks taking rewards and foretelling whether there is room for them. TakeReward and
 * FindMissingRoom work on the installed game without being handed it; the Inventory here sets up
 * and inspects that same game. The last test holds the forecast against what really happens when
 * the item is put in.
 */
#include "game/items/Rewards.h"

#include "game/items/Inventory.h"
#include "tests/items/SavedGame.h"

#include <climits>

namespace game {
namespace {

class RewardsTest : public SavedGameTest {
protected:
    template <class Kind> static ItemPointer Stack(int num) {
        auto item = std::make_shared<Kind>();
        item->num = num;
        return item;
    }

    Inventory inventory{game};
};

TEST_F(RewardsTest, ARewardGoesIntoOneCellWholeOrNotAtAll) {
    inventory.PutBagItemsIntoBag(FoodData(), 96);
    // The 96 units of food take one cell and the hats the other 23. Four more would make 100 and
    // are refused whole; the total of 99 after the next three shows that none of the four slipped
    // in.
    inventory.PutBagItemsIntoBag(HatData(), 23);
    EXPECT_EQ(TakeReward(Stack<FoodData>(4)), Intake::BagFull);
    EXPECT_EQ(TakeReward(Stack<FoodData>(3)), Intake::Stored);
    EXPECT_EQ(inventory.Bag().GetTotalNum(68000), 99);

    // Story props go to a bag of their own, one a cell, so the full main bag does not stop them.
    for (int i = 0; i < 24; ++i) EXPECT_EQ(TakeReward(Stack<StoryPropData>(1)), Intake::Stored);
    EXPECT_EQ(TakeReward(Stack<StoryPropData>(1)), Intake::StoryBagFull);
}

TEST_F(RewardsTest, MedicineOverItsLimitGoesToTheStorageAndOneWithoutABuffHasNoLimit) {
    EXPECT_EQ(TakeReward(Stack<MedicineData>(kCarryLimit + 2)), Intake::Stored);
    EXPECT_EQ(game.bagItemCountDict[60000], kCarryLimit + 2);

    const auto limited = std::make_shared<MedicineData>();
    limited->buffInfo.emplace().NumLimitType = TalentType::TT_HEAL_MUSHROOM;
    // The 12 units held have no buff themselves but count by ID, so this one is over the limit.
    // Going to the storage still reports Stored.
    EXPECT_EQ(TakeReward(limited), Intake::Stored);
    EXPECT_EQ(inventory.Bag().GetTotalNum(60000), kCarryLimit + 2);
    EXPECT_EQ(inventory.Storage().GetTotalNum(60000), 1);
}

TEST_F(RewardsTest, CountsCellsAndFindsWhereTheyAreMissing) {
    // The largest int is 21691754 full stacks of 99 and one unit more. Adding 98 before dividing
    // would overflow.
    const struct {
        int id, num, cells;
    } cases[] = {{1, 500, 1},     {50001, 3, 3},  {60001, 99, 1},
                 {60001, 100, 2}, {60001, -1, 0}, {60001, INT_MAX, 21691755}};
    for (const auto& c : cases) EXPECT_EQ(CellsNeeded(c.id, c.num), c.cells) << c.id << " x " << c.num;

    inventory.PutBagItemsIntoBag(HatData(), 20);
    inventory.PutBagItemsIntoStorage(HatData(), 21);
    // Bag and storage have 4 and 3 empty cells, and the asked number must fit into each of them.
    // If both are too small, the bag is named.
    EXPECT_EQ(FindMissingRoom(3), MissingRoom::None);
    EXPECT_EQ(FindMissingRoom(4), MissingRoom::Storage);
    EXPECT_EQ(FindMissingRoom(5), MissingRoom::Bag);
}

TEST_F(RewardsTest, FindsRoomForAnItemExactlyIfNoneOfItWouldBeLost) {
    const auto syrup = std::make_shared<MedicineData>();
    syrup->buffInfo.emplace().NumLimitType = TalentType::TT_HEAL_MUSHROOM;
    // Two units are given each time. With 8 held they fit on the stack even in a full bag; with 9
    // held one goes over the limit of 10 and needs the storage, however empty the bag is.
    const struct {
        int held, emptyInBag, emptyInStorage;
        MissingRoom missing;
    } cases[] = {{0, 1, 0, MissingRoom::None},
                 {0, 0, 1, MissingRoom::None},
                 {0, 0, 0, MissingRoom::Bag},
                 {kCarryLimit - 2, 0, 0, MissingRoom::None},
                 {kCarryLimit - 1, 0, 1, MissingRoom::None},
                 {kCarryLimit - 1, 9, 0, MissingRoom::Storage},
                 {kCarryLimit, 9, 0, MissingRoom::Storage}};
    for (const auto& c : cases) {
        SCOPED_TRACE(Format("{0} held, {1} and {2} empty", c.held, c.emptyInBag, c.emptyInStorage));
        game.BagItems[0].emplace();
        game.StorageItems = {};
        inventory.PutBagItemsIntoBag(*syrup, c.held);
        // The hats come after the syrup, because the cell it takes must already be missing from
        // EmptyCells.
        inventory.PutBagItemsIntoBag(HatData(), inventory.Bag().EmptyCells() - c.emptyInBag);
        inventory.PutBagItemsIntoStorage(HatData(), inventory.Storage().EmptyCells() - c.emptyInStorage);
        EXPECT_EQ(FindMissingRoom(*syrup, 2), c.missing);
        inventory.PutRewardBagItemsIntoBagWithCheck(syrup, 2);
        const int kept = inventory.Bag().GetTotalNum(syrup->ID) + inventory.Storage().GetTotalNum(syrup->ID) - c.held;
        // The forecast has to say None exactly when both units were kept.
        EXPECT_EQ(kept == 2, c.missing == MissingRoom::None);
    }
}

} // namespace
} // namespace game
