/*
 * Settles made-up random events and checks both sides of the trade. Each case refills the bag,
 * loads an event that costs one milk and pays one result, and passes the player to DisposeResult.
 * The settlement, items, coins and health then show what was taken and paid. Inventory and saved
 * game outlast a case, so each loop first resets the state that its checks read.
 */
#include "game/exploration/RandomEvent.h"
#include "game/designdata/Localization.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/items/RoleStats.h"
#include "game/records/GameNews.h"
#include "tests/core/StartedGame.h"
#include "tests/items/Tables.h"

#include <gmock/gmock.h>

namespace game {
namespace {

constexpr int kSyrup = 60002, kMilk = 68028, kSoup = 68035, kReturnCard = 61000, kStone = 67000;

/// The game's own items and talents, with events that each test makes up.
class RandomEvents : public StartedGame {
protected:
    RandomEvents() { Play("save hall"); }

    /// Loads an event that asks for milk and pays that reward.
    void LoadTrade(ResultType type, int amount, int count = 1) {
        // The rows are chained by ID: event 1 names condition 1, which asks for milk and names
        // result 1.
        GiveRows<RadomEvent_RadomEventData>({{.ID = 1, .EnumEventType = 1, .ConditionID = {{1}}}});
        GiveRows<Condition_Condition>({{.ID = 1, .ResultID = 1, .IsNeedItem = 1, .MedicineID = kMilk}});
        GiveRows<Result_ResultData>(
            {{.ID = 1, .ResultEnumType = std::uint8_t(type), .RAndP = amount, .RAndPCount = std::uint8_t(count)}});
        ASSERT_TRUE(event.LoadData(1));
    }

    using Items = std::vector<std::pair<int, int>>;

    /// Leaves only these items in the place, and stones in all other cells if it is to be full.
    static void Pack(ItemPlace place, const Items& items, bool isFull) {
        place.RemoveIf([](const BagItemData&) { return true; });
        for (const auto& [ID, num] : items) place.Put(*GenerateBagItemDataWithID(ID), num);
        // The stones go in last, because their number comes from the cells that the items left
        // empty.
        if (isFull) place.Put(*GenerateBagItemDataWithID(kStone), place.EmptyCells() * ItemPlace::kStackLimit);
    }

    // LoadData must make a settled event payable again, since one event serves all cases of a
    // test.
    RandomEvent event;
    PlayerInfo player;
};

// 98 soups take 1 more up to the stack of 99, which leaves 2 over. A single milk must be taken
// before the soup is placed, or its cell would not be free yet. Syrup has a carry limit of 5: with
// 4 held, 1 goes into the bag and 2 into the storage.
TEST_F(RandomEvents, GiveItemsAsFarAsTheBagAllows) {
    enum Full { Neither, Bag, Both };
    // A new role carries 5 syrups. Every case pays 3 units.
    const struct {
        const char* what;
        int prize, held, milk;
        Full full;
        int inBag, inStorage, leftOver;
        const char* tip = "";
    } cases[] = {
        {"room for all", kSoup, 0, 2, Neither, 3, 0, 0},
        {"onto a stack in a full bag", kSoup, 10, 2, Bag, 13, 0, 0},
        {"a full bag", kSoup, 0, 2, Bag, 0, 0, 3},
        {"a stack that fills up", kSoup, 98, 2, Bag, 99, 0, 2},
        {"the cell that the last milk frees", kSoup, 0, 1, Bag, 3, 0, 0},
        {"up to the carry limit", kSyrup, 2, 2, Neither, 5, 0, 0},
        {"across the carry limit", kSyrup, 4, 2, Neither, 5, 2, 0, "TEXT_ITEMNUMLIMITREACHED"},
        {"over the carry limit already", kSyrup, 7, 2, Bag, 7, 3, 0, "TEXT_ITEMNUMLIMITREACHED"},
        {"no room in the storage either", kSyrup, 4, 2, Both, 5, 0, 0, "TEXT_STORAGENOTENOUGH"},
    };
    std::string tip;
    const ListenerId tips = News().Tip.Add([&](const std::string& text) { tip = text; });
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        tip.clear();
        const Inventory items;
        Pack(items.Bag(), {{kMilk, c.milk}, {c.prize, c.held}}, c.full != Neither);
        Pack(items.Storage(), {}, c.full == Both);
        LoadTrade(ResultType::Item, c.prize, 3);
        const auto settlement = event.DisposeResult(player);
        EXPECT_EQ(items.Bag().GetTotalNum(kMilk), c.milk - 1);
        EXPECT_EQ(items.Bag().GetTotalNum(c.prize), c.inBag);
        EXPECT_EQ(items.Storage().GetTotalNum(c.prize), c.inStorage);
        EXPECT_EQ(settlement.value().leftOver ? settlement->leftOver->num : 0, c.leftOver);
        EXPECT_EQ(tip, Format(LocalizationMgr::Get(c.tip), 2));
    }
    // The listener refers to the local tip, so it has to go before the test returns.
    News().Tip.Remove(tips);
}

// Results are clamped: 40 coins minus 50 leave 0, and 20 health plus 500 stop at 100. Minus 20
// health reaches 0 and is deadly. Without milk, or with type 3, nothing settles or changes, while
// the return card settles but leaves the milk.
TEST_F(RandomEvents, TakeTheNeededItemOnlyForAResultThatIsPaid) {
    const struct {
        ResultType type;
        int amount, milk;
        bool closes;
        int milkLeft, hp, coins;
        bool isDeadly = false;
    } cases[] = {
        {ResultType::Coin, 30, 1, true, 0, 20, 70},     {ResultType::Coin, -50, 1, true, 0, 20, 0},
        {ResultType::Hp, 500, 1, true, 0, 100, 40},     {ResultType::Hp, -19, 1, true, 0, 1, 40},
        {ResultType::Hp, -20, 1, true, 0, 0, 40, true}, {ResultType::Coin, 30, 0, false, 0, 20, 40},
        {ResultType(3), 30, 1, false, 1, 20, 40},       {ResultType::Item, kReturnCard, 1, true, 1, 20, 40},
    };
    GameProgressData& savedGame = *GameProgressData::Instance();
    for (const auto& c : cases) {
        SCOPED_TRACE(Format("kind {0}, amount {1}", int(c.type), c.amount));
        // GetDeltaHP is subtracted so that the role's maximum comes to 100.
        player.HP = 100 - int(GetDeltaHP(savedGame.CurrentRoleIdx));
        player.curHP = 20;
        savedGame.CoinNum = 40;
        Pack(Inventory().Bag(), {{kMilk, c.milk}}, false);
        LoadTrade(c.type, c.amount);
        const auto settlement = event.DisposeResult(player);
        EXPECT_EQ(settlement.has_value(), c.closes);
        EXPECT_EQ(settlement && settlement->isDeadly, c.isDeadly);
        // The checks below follow this second call, so they also prove that it changed nothing.
        EXPECT_FALSE(event.DisposeResult(player)) << "a second tap pays again";
        EXPECT_EQ(Inventory().Bag().GetTotalNum(kMilk), c.milkLeft);
        EXPECT_EQ(player.curHP, c.hp);
        EXPECT_EQ(savedGame.CoinNum, c.coins);
    }
}

} // namespace
} // namespace game
