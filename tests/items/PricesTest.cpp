/*
 * Checks paying a price from the saved game, reading prices from the table, and shifting the
 * chances of loot. Payment either succeeds as a whole or leaves purse and storage as they were.
 * The loot functions change the list they are given, depending on the talents and the bag of the
 * game in play.
 */
#include "game/items/Prices.h"
#include "game/items/Loot.h"

#include "game/designdata/rows/StoreRows.h"
#include "game/items/Inventory.h"
#include "tests/items/SavedGame.h"

namespace game {
namespace {

using enum CurrencyType;
using PricesTest = SavedGameTest;
using LootTest = SavedGameTest;

TEST_F(PricesTest, TakeFromThePurseFirst) {
    // For a price of 100 with 30 in the purse and 100 stored, the purse is emptied and 70 come
    // from the storage, leaving 30. With 50 stored the sum of 80 is too little and neither
    // changes.
    const struct {
        Price price;
        PayFrom from;
        int coins, stored;
        bool paid;
        int coinsLeft, storedLeft;
    } cases[] = {
        {{CT_COIN, 100}, PayFrom::PurseAndStorage, 30, 100, true, 0, 30},
        {{CT_COIN, 100}, PayFrom::PurseAndStorage, 30, 50, false, 30, 50},
        {{CT_COIN, 100}, PayFrom::PurseAndStorage, 120, 50, true, 20, 50},
        {{CT_COIN, 100}, PayFrom::Purse, 30, 100, false, 30, 100},
        {{CT_COIN, 30}, PayFrom::Purse, 30, 0, true, 0, 0},
        {{CT_DIAMOND, 6}, PayFrom::PurseAndStorage, 99, 99, false, 99, 99},
        {{CT_DIAMOND, 5}, PayFrom::Purse, 0, 0, true, 0, 0},
        {{CT_HATERCOIN, 1}, PayFrom::PurseAndStorage, 99, 99, false, 99, 99},
    };
    for (const auto& c : cases) {
        game.CoinNum = c.coins;
        game.StorageItems.coin_num = c.stored;
        game.DiamondNum = 5;
        EXPECT_EQ(DecreaseCost(c.price, c.from), c.paid) << c.price.amount;
        EXPECT_EQ(game.CoinNum, c.coinsLeft);
        EXPECT_EQ(game.StorageItems.coin_num, c.storedLeft);
    }
    // Without a game even a price of zero cannot be paid. This has to come last, as game must not
    // be used afterwards.
    GameProgressData::Install(nullptr);
    EXPECT_FALSE(IsEnough({CT_COIN, 0}));
}

TEST_F(PricesTest, StandInTheTable) {
    // CostDiamond is no yes or no: 1 means diamonds and 2 means coins. The letters after the
    // amounts are the fixture's texts for the two.
    GiveRows<InAppPurchase_OtherCost>(
        {{.ID = "COST_REVIVE", .CostDiamond = 1, .Price = 20}, {.ID = "COST_REDEEM", .CostDiamond = 2, .Price = 300}});
    EXPECT_EQ(GenCostAndCostTypeString(*GetOtherCost("COST_REVIVE")), "20d");
    EXPECT_EQ(GenCostAndCostTypeString(*GetOtherCost("COST_REDEEM")), "300c");
    EXPECT_FALSE(GetOtherCost("COST_NOTHING"));
}

std::vector<float> Chances(const std::vector<IDProbabilityPair>& loot) {
    std::vector<float> chances;
    for (const IDProbabilityPair& entry : loot) chances.push_back(entry.P);
    return chances;
}

TEST_F(LootTest, LuckMovesChancesToBetterEquipment) {
    GiveRows<Equipment_Equipment>(
        {{.ID = 50001, .Quality = 1}, {.ID = 50002, .Quality = 3}, {.ID = 50003, .Quality = 4}});
    // Level 1 moves 20 percent of the weaker equipment's chance: 0.1 of 0.5. Better pieces share
    // it in proportion to their own chances, so 0.1 and 0.3 gain 0.025 and 0.075. Other items keep
    // theirs, and with no better piece of a chance above zero nothing moves.
    const struct {
        int talentLevel;
        std::vector<IDProbabilityPair> loot;
        std::vector<float> after;
    } cases[] = {
        {1, {{50001, 0.5f}, {50002, 0.25f}}, {0.4f, 0.35f}},
        {1, {{50002, 0.1f}, {60000, 0.2f}, {50001, 0.5f}, {50003, 0.3f}}, {0.125f, 0.2f, 0.4f, 0.375f}},
        {1, {{50001, 0.5f}, {50001, 0.25f}}, {0.5f, 0.25f}},
        {1, {{50001, 0.5f}, {50002, 0}}, {0.5f, 0}},
        {0, {{50001, 0.5f}, {50002, 0.25f}}, {0.5f, 0.25f}},
    };
    // A copy of the case, because tuning writes into its loot.
    for (auto c : cases) {
        game.TalentProgress[0]->Progress[TalentType::TT_LUCKY] = c.talentLevel;
        TuneEquipProbability(c.loot);
        for (std::size_t i = 0; i < c.after.size(); ++i) EXPECT_FLOAT_EQ(c.loot[i].P, c.after[i]) << i;
    }
}

TEST_F(LootTest, HoldsNoSecondReturnCard) {
    std::vector<IDProbabilityPair> loot = {{61000, 0.5f}, {1, 0.25f}, {2, 0.125f}};
    TuneReturnCardProbability(loot);
    EXPECT_EQ(Chances(loot), (std::vector{0.5f, 0.25f, 0.125f}));
    Inventory(game).PutBagItemsIntoBag(CardData(), 1);
    TuneReturnCardProbability(loot);
    // With a card in the bag its entry is removed and its 0.5 is split evenly, 0.25 for each of
    // the two others. These fractions are exact in binary, so plain equality works.
    EXPECT_EQ(Chances(loot), (std::vector{0.5f, 0.375f}));
}

} // namespace
} // namespace game
