/*
 * Checks the rules of the stores without their windows: the text cells with offers and wheel
 * awards, the draws for a merchant's stock, and the day that can be signed. The parsers get good
 * and bad entries side by side, because a bad one must be dropped without harming its neighbours.
 * The draws are scripted, so their number counts as much as their values.
 */
#include "engine/base/Random.h"
#include "game/designdata/rows/StoreRows.h"
#include "game/net/StoreMessages.h"
#include "game/stores/DailySignIn.h"
#include "game/stores/StoreOffers.h"
#include "game/stores/WheelAwards.h"
#include "tests/items/SavedGame.h"

namespace game {
namespace {

using enum CurrencyType;

TEST(StoreCell, KeepsTheEntriesThatCanBeRead) {
    // An entry is ID, chance and price with a currency letter: D for diamonds, H for hatercoins,
    // and coins for no letter or another one, such as the small d. Entries with too many or too
    // few parts, without a number or with a negative price are dropped.
    const std::pair<const char*, std::vector<StoreItemInfo>> cases[] = {
        {"60001:0.25:30D|50010:1:9H|", {{60001, 0.25f, CT_DIAMOND, 30}, {50010, 1, CT_HATERCOIN, 9}}},
        {"60001:1:50|60001:1:5d", {{60001, 1, CT_COIN, 5}, {60001, 1, CT_COIN, 5}}},
        {"60001:0.5:30D:1|60001:0.5|x:1:3C|1:x:3C|1:1:|1:1:C|1:1:-5C", {}},
    };
    for (const auto& [cell, expected] : cases) EXPECT_EQ(ParseStoreCell(cell), expected) << cell;
}

using StoreRollTest = SavedGameTest;

TEST_F(StoreRollTest, DrawsOnceForEachCandidateThatHasARow) {
    GiveRows<Medicine_Medicine>({{.ID = 60001}});
    GiveRows<InAppPurchase_Store>(
        {{.ID = 2, .Medicines = "60000:1:1C|60001:0.5:2C|60001:0.5:3C", .OtherItems = "7:1:4C"}});
    const MedicineAndEquipmentStoreDataManager manager;
    // 60000 has no row and takes no draw. 0.51 misses the chance of 0.5, while 0.5 itself still
    // hits, so the offer for 3 remains. The last draw belongs to item 7, which hits at chance 1
    // even with a draw of 1.
    Random::Script({0.51, 0.5, 1});
    const auto offers = manager.GenerateData(2);
    EXPECT_EQ(Random::Scripted(), 0u);
    ASSERT_EQ(offers.Medicine.size(), 1u);
    EXPECT_EQ(offers.Medicine[0].Price, 3);
    ASSERT_EQ(offers.Other.size(), 1u);
    EXPECT_EQ(BuyableCount(offers.Other[0], 1, CarryRule::Plain), 0);
    EXPECT_TRUE(manager.GenerateData(3).Medicine.empty());
}

TEST(WheelAwardString, ValidItemsKeepTheirCells) {
    // The first number of a result is the entry's place in the text, so the bad second entry
    // leaves cell 1 empty and the third keeps cell 2. Chances are percentages. In the second text
    // the last entry is sound, but as the fourth it lies beyond the three cells.
    const std::pair<const char*, std::vector<WheelAward>> cases[] = {
        {"[60001:25:3],bad,[70001:50:2]", {{0, 60001, 0.25f, 3}, {2, 70001, 0.5f, 2}}},
        {"[60001:25],60001:25:3,[1:x:1],[60001:25:3]", {}},
        {"[60001:25:0],[60001:1e99:1]", {}},
        {"", {}},
    };
    for (const auto& [data, expected] : cases) EXPECT_EQ(ParseWheelAwards(data, 3), expected) << data;
}

TEST(SignInRecord, OpensAtMostOneDay) {
    constexpr int day = 86400;
    // The last signed day counts from 1 and the open day from 0. With 2 signed and four days gone,
    // day 4 is open and the missed ones are skipped. With 3 signed and two days gone, today is
    // done. If nothing was signed, day 0 is open however late it is. After seven full days it is
    // over.
    const struct {
        int lastSigned, elapsed;
        std::optional<int> openDay;
        bool isOver;
    } cases[] = {
        {0, 3 * day, 0, false}, {2, 4 * day + 1, 4, false}, {3, 2 * day + 5, {}, false}, {1, 7 * day - 1, 6, false},
        {1, 7 * day, {}, true}, {1, -1, {}, false},         {-9, -3 * day, {}, false},
    };
    GetDailyBonusRecordResMessage record;
    record.StartDate = 1'000'000;
    // Signed days count from 1 as well: 3 becomes day 2, while 0 and 9 lie outside the week and
    // are dropped.
    record.Record = {0, 3, 9};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.elapsed);
        record.LastDayIdx = c.lastSigned;
        const SignInState state = ReadSignInRecord(record, record.StartDate + c.elapsed);
        EXPECT_EQ(state.openDay, c.openDay);
        EXPECT_EQ(state.isOver, c.isOver);
        EXPECT_EQ(state.signedDays, std::vector{2});
    }
}

} // namespace
} // namespace game
