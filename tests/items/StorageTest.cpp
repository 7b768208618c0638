/*
 * Checks moving items and coins between the bag and the storage, and buying further pages for
 * both. The fixture keeps one Inventory over the saved game, while the tests write starting
 * amounts into that game, call the moving functions and compare what each side then holds.
 * MD_RIGHT leads from the storage to the bag and MD_LEFT back.
 */
#include "game/items/Storage.h"

#include "game/designdata/rows/StoreRows.h"
#include "game/items/Inventory.h"
#include "tests/items/SavedGame.h"

#include <climits>

namespace game {
namespace {

using enum MoveDirection;

class StorageTest : public SavedGameTest {
protected:
    // Looks the cell up anew at each call, so it gives what lies there after a move.
    ItemPointer FirstStored() { return inventory.Storage().At({0, 0, 0}); }

    // Built on the base fixture's game, which exists before this member does. Tests can therefore
    // replace the game's bag and storage data and keep using the same Inventory.
    Inventory inventory{game};
};

TEST_F(StorageTest, AMovedPartGoesIntoOneCell) {
    // Each case starts with 90 in the bag and 50 stored. Moving 9 tops the first stack up to 99,
    // but 30 stays together in a second cell and leaves the first at 90. Asking for 70 moves the
    // 50 there are, giving 140. With 23 hats beside the stack no cell is left for the 30, and
    // nothing moves.
    const struct {
        int count, otherItems;
        MoveResult result;
        int firstStack, inBag;
    } cases[] = {
        {9, 0, MoveResult::Moved, 99, 99},         {30, 0, MoveResult::Moved, 90, 120},
        {70, 0, MoveResult::Moved, 90, 140},       {30, 23, MoveResult::NoRoom, 90, 90},
        {0, 0, MoveResult::NothingToMove, 90, 90},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.count);
        *game.CurrentBag() = BagData();
        game.StorageItems = StorageData();
        // The material goes in before the hats so that it takes the first cell, which is read
        // below.
        inventory.PutBagItemsIntoBag(MaterialData(), 90);
        inventory.PutBagItemsIntoBag(HatData(), c.otherItems);
        inventory.PutBagItemsIntoStorage(MaterialData(), 50);

        EXPECT_EQ(MoveItem(FirstStored(), c.count, MD_RIGHT), c.result);
        EXPECT_EQ(inventory.Bag().At({0, 0, 0})->num, c.firstStack);
        EXPECT_EQ(inventory.Bag().GetTotalNum(67000), c.inBag);
        // Both sides together must still hold 140, so no move may lose or double an item.
        EXPECT_EQ(inventory.Storage().GetTotalNum(67000), 140 - c.inBag);
    }
}

TEST_F(StorageTest, TheCarryLimitHoldsOnlyTowardTheBag) {
    MedicineData medicine;
    medicine.buffInfo.emplace().NumLimitType = TalentType::TT_HEAL_MUSHROOM;
    inventory.PutBagItemsIntoBag(medicine, kCarryLimit - 2);
    inventory.PutBagItemsIntoStorage(medicine, 5);
    // Only 2 of the 5 fit under the limit, which leaves 3 in the storage.
    MoveItem(FirstStored(), 5, MD_RIGHT);
    EXPECT_EQ(game.bagItemCountDict[60000], kCarryLimit);

    const ItemPointer carried = inventory.Bag().At({0, 0, 0});
    // The whole carried amount joins those 3 in a single stack, past the limit. The pointer was
    // taken before this move, so the last check uses it when nothing is left to move.
    MoveItem(carried, kCarryLimit, MD_LEFT);
    EXPECT_EQ(FirstStored()->num, kCarryLimit + 3);
    EXPECT_EQ(MoveItem(carried, 1, MD_LEFT), MoveResult::NothingToMove);
}

TEST_F(StorageTest, CoinsStayInRangeOnBothSides) {
    game.CoinNum = 50;
    game.StorageItems.coin_num = INT_MAX - 20;
    // Of the 80 asked for, 50 are carried and only 20 fit below INT_MAX, so 20 move and 30 stay.
    MoveCoins(80, MD_LEFT);
    EXPECT_EQ(game.CoinNum, 30);
    EXPECT_EQ(game.StorageItems.coin_num, INT_MAX);
}

TEST_F(StorageTest, TheDepositPaysForStoragePagesOnly) {
    // The first row keeps its default values; only the second page has a price.
    GiveRows<InAppPurchase_BagTabCost>({{{}, {.ID = 2, .Price = 60}}});
    GiveRows<InAppPurchase_StorageTabCost>({{{}, {.ID = 2, .Price = 60}}});
    game.CoinNum = 30;
    game.StorageItems.coin_num = 50;
    // The page costs 60 and 30 coins are carried. The 50 in the deposit do not count for the bag.
    // For the storage they do: the carried 30 go first and the deposit adds 30, leaving 20.
    EXPECT_FALSE(BuyNextPage(BagType::BT_BAG));
    EXPECT_TRUE(BuyNextPage(BagType::BT_STORAGE));
    EXPECT_EQ(game.StorageItems.coin_num, 20);

    game.CoinNum = 1000;
    EXPECT_FALSE(BuyNextPage(BagType::BT_STORAGE)) << "the table has no third page";
    EXPECT_EQ(PageCount(BagType::BT_STORAGE), 2);
}

} // namespace
} // namespace game
