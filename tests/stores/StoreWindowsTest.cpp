/*
 * Plays through the store windows, the gamble store, the lucky wheel, the daily signing, ads and
 * purchases, and checks that money and goods change together, once, and reach the disk. Answers
 * and faults are set on the test server, taps go through Play, and OnDisk reads the save file
 * back, so memory and file can be compared. Time, ads and purchases come from services that are
 * replaced for the whole process; the fixture puts them back at the end. Where a case depends on
 * room, money or turns, these are set right before the tap.
 */
#include "engine/base/Clock.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "game/core/save/PlayerSet.h"
#include "game/core/save/SaveFile.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/designdata/rows/StoreRows.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/net/StoreMessages.h"
#include "game/stores/GambleStore.h"
#include "game/stores/scene/AdsManager.h"
#include "game/stores/scene/IAPManager.h"
#include "game/stores/screens/ActivityUI.h"
#include "game/stores/screens/LuckyWheel.h"
#include "game/stores/screens/StoreTweakNumPanel.h"
#include "tests/core/StartedGame.h"

namespace game {
namespace {

using enum MsgType;
using enum CurrencyType;

constexpr int kSword = 50001, kSyrup = 60002, kWhetstone = 67000;

class StoreWindowsTest : public StartedGame {
protected:
    ~StoreWindowsTest() override {
        // The manager, both services and the clock outlive the test. Without this the next one
        // would start with a purchase service already begun, or with time standing still.
        IAPManager::Instance() = IAPManager();
        PurchaseService::Use(nullptr);
        AdService::Use(nullptr);
        Clock::Release();
    }

    static UIManager& UI() { return UIManager::Inst(); }
    static GameProgressData& SavedGame() { return *GameProgressData::Instance(); }
    static std::unique_ptr<GameProgressData> OnDisk() {
        // Reads the file anew at each call, so it shows what was really saved and not what is in
        // memory. The result is dereferenced at once, so a save has to exist.
        return ReadSavedGame(*LoadRegisterOrLoginResMessageFromUserSaveFile(SavedGame().UserID));
    }

    static void LeaveFreeCells(ItemPlace place, int free) {
        // The first cells are emptied and the rest filled, whatever they held before. With free =
        // 2, two cells become null and from the third on each gets an item.
        place.ForEachCell([&](ItemPointer& cell) { cell = free-- > 0 ? nullptr : GenerateBagItemDataWithID(50000); });
    }

    /// Offers one sword for 70 coins, and a re-roll for 100.
    static GetGambleDataResMessage SwordOffer() {
        GetGambleDataResMessage reply;
        // Without free turns a re-roll has to be paid for.
        reply.LeftTimes = 0;
        reply.CrrncyType = int(CT_COIN);
        reply.Items = {{kSword, int(CT_COIN), 70}};
        return reply;
    }

    void LoadWheel(std::string awards) {
        // Sets the answer and lets the wheel fetch it right away, so a test can change the awards
        // while the game runs.
        GetLuckyWheelDataResMessage reply;
        reply.LuckyWheeldata = std::move(awards);
        server.Answer(MT_GET_LUCKYWHEEL_DATA_REQ, reply);
        UI().LuckyWheelPanel->luckyWheelControl->GetLuckyWheelData();
    }

    /// Runs the check once for each way in which a request can fail. `MissingMembers` is left out for the generic
    /// reply, which is a success without its members.
    void ForEachFailure(MsgType request, const MessageWithType& goodReply, const std::function<void()>& check) {
        // The good reply is set first because the faults spoil that one on its way. After the four
        // faults comes a refusal with an error code, which arrives intact, and at the end the
        // server answers well again, so a test can go on with a success.
        server.Answer(request, goodReply);
        for (const Fault fault : {Fault::LateReply, Fault::ErrorStatus, Fault::UnknownType, Fault::MissingMembers}) {
            if (fault == Fault::MissingMembers && goodReply.As<BaseResMessage>()) continue;
            SCOPED_TRACE(int(fault));
            server.Suffer(fault);
            check();
        }
        server.Suffer(Fault::None);
        BaseResMessage refusal;
        refusal.ErrorCode = 1;
        server.Answer(request, refusal);
        check();
        server.Answer(request, goodReply);
    }

    /// Moves the device and the server to noon of that day.
    static void StartDay(int number) { Clock::Hold(1699531200 + number * 86400); }

    /// Presses the object with two fingers, then releases both.
    void PressTwice(const std::string& path) {
        // The second finger goes down while the first still holds the button, so two releases
        // follow each other. Whatever the button does must happen once all the same.
        Play("press 1 " + path + "\npress 2 " + path + "\nrelease 1\nrelease 2");
    }
};

TEST_F(StoreWindowsTest, ExactMoneyBuysAndIsSavedAndOneLessChangesNothing) {
    Play("save hall; floor 1\nnomonsters");
    server.Answer(MT_GET_GAMBLE_DATA_REQ, SwordOffer());
    // One award with a chance of 100 percent makes the outcome of the spin certain.
    LoadWheel("[67002:100:1]");
    // The quantity starts at 0, so one press on plus buys one piece.
    const std::string buy = "tap Offers/Offer:1\ntap Counter/ButtonPlus\ntap Counter/ButtonBuy";
    const struct {
        std::function<void(bool)> show;
        std::string purse;
        int price;
        std::string steps, goods;
    } cases[] = {
        {[](bool on) { UI().ShowMedicineAndEquipmentStorePanel(on); }, "coins", 8, buy, "item 60002"},
        {[](bool on) { UI().ShowGamblePanel(on); }, "coins", 70, buy, "item 50001"},
        {[](bool on) { on ? UI().LuckyWheelPanel->Show() : UI().LuckyWheelPanel->Hide(); }, "coins", 25,
         "tap LuckyBtn\npass 7", "item 67002"},
        {[](bool on) { UI().ShowDiamondAndCoinStorePanel(on); }, "diamonds", 10,
         "tap CoinTog\ntap CoinPacks/Pack_1\npass 0.3\ntap Panel_DialogYesNo/ButtonYes", "coins"},
    };
    for (const auto& c : cases)
        for (const bool isShort : {true, false}) {
            SCOPED_TRACE(c.goods + (isShort ? ", short" : ", exact"));
            // isShort counts as 1, so the first round has one coin or diamond too few and the
            // second the exact price: 7 and then 8. The short round has to come first, since it
            // expects none of the goods. The last case sells coins and relies on the wheel before
            // it having taken the last one.
            Play(Format("{0} {1}", c.purse, c.price - isShort));
            c.show(true);
            Play("pass 0.5\n" + c.steps);
            Play(Format("expect {0} = {1}\nexpect {2} {3} 0", c.purse, isShort ? c.price - 1 : 0, c.goods,
                        isShort ? "=" : ">"));
            // The whole bag is compared with the file, so goods that were saved without the
            // payment, or the payment without the goods, would show.
            if (!isShort) {
                EXPECT_EQ(ToJson(OnDisk()->BagItems), ToJson(SavedGame().BagItems));
                EXPECT_EQ(OnDisk()->CoinNum, SavedGame().CoinNum);
            }
            // The short round may leave a dialog open that would cover the next window.
            UI().ShowDialogOKPanel(false);
            c.show(false);
        }
}

TEST_F(StoreWindowsTest, EveryStoreAndCurrencyAsksWhatMerchantsTakeInCoins) {
    Play("save hall");
    // By item, and for equipment by quality.
    std::map<int, int> lowestPrices;
    const auto keyOf = [](int itemID) {
        // Pieces of equipment of one quality share a price, whatever their ID; other items are
        // looked up by their own ID.
        const Equipment_Equipment* equipment = Equipment_Equipment::GetData(itemID);
        return equipment ? equipment->Quality : itemID;
    };
    std::vector<StoreItemInfo> offers;
    InAppPurchase_Store::Foreach([&](int, const InAppPurchase_Store& row) {
        for (const std::string& cell : {row.Medicines, row.Equipments, row.OtherItems})
            for (const StoreItemInfo& info : ParseStoreCell(cell)) {
                // Offers for coins set the measure. Those in other currencies are kept until the
                // lowest prices of all floors are known.
                if (info.Currency != CT_COIN) {
                    offers.push_back(info);
                    continue;
                }
                // try_emplace inserts the price if the key is new and otherwise returns the known
                // one, which the next line lowers if this offer is cheaper.
                int& price = lowestPrices.try_emplace(keyOf(info.ID), info.Price).first->second;
                price = std::min(price, info.Price);
            }
    });
    // Leaves room for design: something worth 100 coins may cost between 70 and 140, both
    // excluded.
    const auto expectFair = [](double price, double worth) {
        EXPECT_GT(price, worth * 0.7);
        EXPECT_LT(price, worth * 1.4);
    };

    double prizes = 0;
    // The average value of a spin is chance times count times coin price, summed over the awards.
    // An award that no merchant sells for coins makes at() throw, so the wheel can't offer one
    // unnoticed.
    for (const WheelAward& award : ParseWheelAwards(RequestWheelAwards().value(), 8))
        prizes += award.P * award.count * lowestPrices.at(keyOf(award.ID));
    expectFair(WheelSpinPrice().amount, prizes);

    const GambleStock stock = RequestGambleData(false).value();
    EXPECT_LT(stock.refreshPrice.amount, lowestPrices.at(1)) << "looking costs more than a white piece";
    // The offers of the gamble store join the list and are measured in the same way; the chance of
    // 1 plays no part.
    for (const StoreItemData& offer : stock.offers) offers.push_back({offer.Data->ID, 1, offer.Currency, offer.Price});

    const InAppPurchase_Coin& pack = *InAppPurchase_Coin::GetData(1);
    for (const StoreItemInfo& offer : offers) {
        SCOPED_TRACE(offer.ID);
        const auto worth = lowestPrices.find(keyOf(offer.ID));
        if (worth == lowestPrices.end()) continue; // Nobody sells catalysts for coins.
        double coins = 1;
        // A diamond is worth what the first coin pack gives for it: the pack's coins divided by
        // its price.
        if (offer.Currency == CT_DIAMOND) coins = double(pack.CoinNum) / pack.Price;
        if (offer.Currency == CT_HATERCOIN) coins = 100; // Victories over haters pay that many for each.
        expectFair(offer.Price * coins, worth->second);
    }
}

TEST_F(StoreWindowsTest, AMerchantAsksForFoodWhatItGives) {
    Play("save hall");
    InAppPurchase_Store::Foreach([](int floor, const InAppPurchase_Store& row) {
        SCOPED_TRACE(floor);
        std::vector<std::pair<float, int>> foods;
        for (const StoreItemInfo& info : ParseStoreCell(row.OtherItems))
            if (GenerateBagItemDataWithID(info.ID)->enumType == EnumType::Food)
                foods.emplace_back(Medicine_Medicine::GetData(info.ID)->Effect, info.Price);
        // Pairs compare by effect first, so this is the strongest food, and the dearer one among
        // equals. It needs at least one food in the row.
        const auto [most, price] = std::ranges::max(foods);
        // Prices have to grow with the effect: if the strongest gives 100 for 40 coins, one that
        // gives 50 should cost 20, give or take 1 for rounding.
        for (const auto& [effect, itsPrice] : foods) EXPECT_NEAR(itsPrice, price * effect / most, 1);
    });
}

TEST_F(StoreWindowsTest, TheQuantityStopsAtTheRoomAndAtTheCarryLimit) {
    Play("save hall; item 60002 3");
    const ItemPointer syrup = GenerateBagItemDataWithID(kSyrup);
    const int limit = Inventory().HasLimit(*syrup).value();
    // Three syrups are carried already, which leaves limit - 3. Under the doubling rule a purchase
    // with another currency than coins may go up to twice the limit, and the three still count.
    EXPECT_EQ(BuyableCount({syrup, CT_COIN, 1}, 99, CarryRule::DoubledUnlessCoins), limit - 3);
    EXPECT_EQ(BuyableCount({syrup, CT_HATERCOIN, 1}, 99, CarryRule::DoubledUnlessCoins), 2 * limit - 3);
    EXPECT_EQ(BuyableCount({syrup, CT_DIAMOND, 1}, 99, CarryRule::Plain), limit - 3);
    // 4 times 2^30 is 2^32, which wraps to 0 in 32 bits and would make the purchase free.
    EXPECT_FALSE(Buy({syrup, CT_COIN, 1 << 30}, 4)) << "the total overflows an int";

    Play("coins 1000");
    // The sword takes one of the two cells, and item 50000 takes the other after a quantity was
    // already chosen. The room therefore has to be checked again when buying, not just when
    // choosing.
    LeaveFreeCells(Inventory().Bag(), 2);
    server.Answer(MT_GET_GAMBLE_DATA_REQ, SwordOffer());
    UI().ShowGamblePanel(true);
    Play("pass 0.3\ntap Offers/Offer:1\ntap Counter/ButtonPlus");
    // 1000 - 70 = 930: two fingers on the button pay for one sword.
    PressTwice("Counter/ButtonBuy");
    Play(R"(expect coins = 930
            pass 0.3
            tap Panel_DialogOK/ButtonOK
            tap Counter/ButtonPlus
            expect text Panel_DialogOK has 带不动
            pass 0.3
            tap Panel_DialogOK/ButtonOK
            item 50000 1
            tap Counter/ButtonBuy
            expect text Panel_Tip has 放不下
            expect coins = 930
            expect item 50001 = 1)");
}

TEST_F(StoreWindowsTest, TheQuantityDialogCutsWhatIsTyped) {
    Play("save hall; diamonds 6");
    // Three free cells and six diamonds at a price of 2 both allow three swords, so a typed 100
    // has to be cut to 3.
    LeaveFreeCells(Inventory().Bag(), 3);
    Object& dialog =
        world->Instance(Resources::Load<Template>("Blueprints/UI/Panel_StoreTweakNum")->Root(), UI().UIRoot);
    // Opens with a quantity of 1, which leaves 6 - 2 = 4 diamonds on the bill.
    dialog.Get<StoreTweakNumPanel>()->Init({GenerateBagItemDataWithID(kSword), CT_DIAMOND, 2}, nullptr, 1);
    Play(R"(pass 0.3
            expect text Bill/Left = 4
            tap Panel_StoreTweakNum/Number)");
    Type("2");
    Play(R"(expect text Panel_StoreTweakNum/Number = 2
            type 100
            tap Panel_StoreTweakNum/ButtonOK
            expect item 50001 = 3
            expect diamonds = 0
            expect gone Panel_StoreTweakNum)");
}

TEST_F(StoreWindowsTest, AFailedRerollCostsNothingAndKeepsTheOffers) {
    Play("save hall; coins 100");
    GetGambleDataResMessage nonsense = SwordOffer();
    // Each entry has to be refused for itself: a syrup, the unknown item 7, a currency 3 and a
    // negative price. As none is left, the store shows a tip and offers no re-roll either.
    nonsense.Items = {{kSyrup, 1, 5}, {7, 1, 5}, {kSword, 3, 5}, {kSword, 1, -5}};
    server.Answer(MT_GET_GAMBLE_DATA_REQ, nonsense);
    UI().ShowGamblePanel(true);
    Play("pass 0.3\nexpect shown Panel_Tip\nexpect gone ButtonRefresh\nexpect gone Offers/Offer\ntap ButtonCloseStore");

    GetGambleDataResMessage offer = SwordOffer();
    // A reply of the right type with its offers counts as a success in spite of this code: the
    // re-roll after the failures is paid for with the same reply.
    offer.ErrorCode = 5;
    server.Answer(MT_GET_GAMBLE_DATA_REQ, offer);
    UI().ShowGamblePanel(true);
    const std::string reroll = "pass 3.1\ntap ButtonRefresh\npass 0.3\ntap Panel_DialogYesNo/ButtonYes\n";
    // After each failure the 100 coins and the old sword for 70 have to be there still, so payment
    // and new offers must wait for a readable reply.
    ForEachFailure(MT_GET_GAMBLE_DATA_REQ, offer, [&] {
        Play(reroll + "expect coins = 100\nexpect text Panel_Tip has 没反应\nexpect text Offers/Offer:1/Price = 70");
    });
    // The server answers well again, and this re-roll takes the 100 coins, also on the disk. The
    // next one finds the purse empty.
    Play(reroll);
    EXPECT_EQ(OnDisk()->CoinNum, 0);
    Play(reroll + "expect text Panel_DialogOK has 钱不够");
}

TEST_F(StoreWindowsTest, TheWheelDoesNotSpinWithoutAwardsOrRoom) {
    server.Answer(MT_GET_LUCKYWHEEL_DATA_REQ, GetLuckyWheelDataResMessage());
    Play("save hall; coins 200");
    const auto expectRefusal = [&](const std::string& tip) {
        // Hides the tip of the previous round, which would otherwise satisfy the check at the end.
        UI().ShowTipPanel(false);
        UI().LuckyWheelPanel->Show();
        // The coins must be untouched and the button usable again, so a refusal neither charges
        // nor blocks the wheel.
        Play("pass 0.3\ntap LuckyBtn\nexpect coins = 200\nexpect usable LuckyBtn\nexpect text Panel_Tip has " + tip);
        Play("tap ButtonCloseWheel\nexpect gone WheelWindow");
    };
    ForEachFailure(MT_GET_LUCKYWHEEL_DATA_REQ, GetLuckyWheelDataResMessage(), [&] { expectRefusal("奖品"); });
    // Two swords need two cells, so a single free cell in the storage is enough for a refusal.
    // Once the bag is short as well, the tip names the bag.
    LoadWheel("[50001:100:2]");
    LeaveFreeCells(Inventory().Storage(), 1);
    expectRefusal("存储箱");
    LeaveFreeCells(Inventory().Bag(), 1);
    expectRefusal("背包");
    // None of the refusals may have used up a turn of the day.
    EXPECT_EQ(PlayerSet::GetLuckyWheelCoinNum(), 5);
}

TEST_F(StoreWindowsTest, TheWheelRestsOnWhatItPays) {
    Play("save hall; coins 200");
    std::string awards;
    // Eight different swords at 12.5 percent each, so the item that arrives tells which cell has
    // won.
    for (int cell = 0; cell < 8; ++cell) awards += Format("[{0}:12.5:1],", kSword + cell);
    LoadWheel(awards);
    UI().LuckyWheelPanel->Show();
    const Object& window = *UI().LuckyWheelPanel->Owner();
    for (int cell = 0; cell < 8; ++cell) {
        SCOPED_TRACE(cell);
        // Gives back the turns before each spin, since there are eight spins and only five turns a
        // day.
        PlayerSet::SetLuckyWheelCoinNum(5);
        // Draws the middle of the cell's share, away from its borders: 0.0625 for cell 0 and
        // 0.4375 for cell 3.
        Play(Format("pass 0.3\ndraws {0}", (cell + 0.5) / 8));
        PressTwice("LuckyBtn");
        // One spin costs 25, so 175 coins are left after the first and 0 after the eighth. A
        // second spin from the double press would show here.
        Play(Format("wait item {0} = 1\nexpect coins = {1}", kSword + cell, 175 - 25 * cell));
        const auto centerOf = [](const Object* object) { return RectTransform::Of(object)->ToScreen({0, 0}); };
        // The objects are numbered from 1 and the cells from 0. The wheel has to stop with the
        // paid award straight above the hub: the same x within a pixel, and a greater y.
        const glm::vec2 won = centerOf(window.FindDeep(Format("Award_{0}", cell + 1))->Find("Cell"));
        EXPECT_NEAR(won.x, centerOf(window.FindDeep("Hub")).x, 1);
        EXPECT_GT(won.y, centerOf(window.FindDeep("Hub")).y);
        UI().ShowItemInfoPanel(false);
    }
}

TEST_F(StoreWindowsTest, ASpinThatIsInterruptedIsPaidAndSavedOnce) {
    Play("save hall; coins 200");
    LoadWheel("[67000:100:2]");
    UI().LuckyWheelPanel->Show();
    // The second finger is on the close button before the spin starts and lets go during it. The
    // window must ignore that release and stay open.
    Play("pass 0.3\npress 2 ButtonCloseWheel\ntap LuckyBtn\nrelease 2\npass 1\nexpect shown WheelWindow");
    // Losing the focus in the middle of the spin may be the last the game gets to do, so the award
    // has to be on the disk by then.
    world->LoseFocus();
    Play("pass 0.1");
    EXPECT_EQ(Inventory(*OnDisk()).Bag().GetTotalNum(kWhetstone), 2);
    // When the spin would have ended by itself, the award must not be paid again: still 2, not 4.
    Play("pass 5\nexpect item 67000 = 2\ntap ButtonCloseWheel");
}

TEST_F(StoreWindowsTest, ASignIsGrantedOnlyOnceTheServerHasAcceptedIt) {
    GetDailyBonusSettingsResMessage settings;
    settings.SettingID = 1;
    // The first number is 0 for coins and 1 for diamonds, and otherwise an item ID: 500 coins, 10
    // diamonds and two swords.
    settings.Bonus = {{{0, 500}, {1, 10}, {kSword, 2}}};
    server.Answer(MT_GET_DAILY_BONUS_SETTINGS_REQ, GetDailyBonusSettingsResMessage());
    Play("save hall; coins 0; diamonds 0\ntap ButtonActivity\npass 0.3");
    // Loads the data again after each failure. Without both settings and record there is nothing
    // to sign, so the button is gone and a hint explains it.
    const auto expectNoButton = [&] {
        UI().activityUIPanel->LoadSignData();
        Play("expect gone SignInWindow/ButtonSign\nexpect text SignInWindow/Hint has 还没送到");
    };
    ForEachFailure(MT_GET_DAILY_BONUS_SETTINGS_REQ, settings, expectNoButton);
    // Now the settings arrive, but the record comes as a generic reply without its members, which
    // must not pass for an empty record.
    server.Answer(MT_GET_DAILY_BONUS_RECORD_REQ, BaseResMessage());
    expectNoButton();
    server.Answer(MT_GET_DAILY_BONUS_RECORD_REQ, GetDailyBonusRecordResMessage());
    UI().activityUIPanel->LoadSignData();

    const auto expectRefusal = [&] {
        UI().ShowTipPanel(false);
        Play("tap Day_1/ButtonSign\nexpect shown Panel_Tip\nexpect coins = 0\nexpect gone Day_1/Stamp");
    };
    // With three free cells the bonus is refused, with four it goes ahead. The same check then
    // covers the failures of the request itself: no coins and no stamp before the server has
    // agreed.
    LeaveFreeCells(Inventory().Bag(), 3);
    expectRefusal();
    LeaveFreeCells(Inventory().Bag(), 4);
    ForEachFailure(MT_SET_DAILY_BONUS_RECORD_REQ, BaseResMessage(), expectRefusal);
    PressTwice("Day_1/ButtonSign");
    Play("expect item 50001 = 2\nexpect diamonds = 10\nexpect shown Day_1/Stamp");
    EXPECT_EQ(OnDisk()->CoinNum, 500);
}

TEST_F(StoreWindowsTest, AClockThatIsSetBackOpensNoDay) {
    Play("save hall; coins 0\ntap ButtonActivity\npass 0.3\ntap Day_1/ButtonSign");
    // Goes back one day after the first was signed. A negative or repeated day must open nothing.
    Clock::Hold(Clock::UnixTime() - 86400);
    UI().activityUIPanel->LoadSignData();
    Play("expect gone SignInWindow/ButtonSign");
    SignInState state = RequestSignInState(1).value();
    // Opens day 0 by hand, past what the window allows, to show that a day already signed isn't
    // paid again: the result is empty and the 200 coins stay.
    state.openDay = 0;
    OneTimeClaim claim;
    EXPECT_TRUE(SignToday({1, {{{0, 200}}}}, state, claim).empty());
    EXPECT_EQ(SavedGame().CoinNum, 200);
}

TEST_F(StoreWindowsTest, ADayThatBeginsWhileTheGameIsOpenIsShownAndPaid) {
    // Holds the time at noon UTC, so nothing reaches midnight by itself and each StartDay moves on
    // by whole days. It comes before Play, so the first signing already falls on day 0.
    StartDay(0);
    Play("save hall; coins 0; hatercoins 0\ntap ButtonActivity\npass 0.3\ntap Day_1/ButtonSign\ntap ButtonCloseSignIn");
    StartDay(1);
    Play("tap ButtonActivity\npass 0.3\nexpect shown Day_2/ButtonSign\ntap ButtonCloseSignIn");
    server.Suffer(Fault::ErrorStatus);
    Play("tap ButtonActivity\npass 0.3\nexpect text SignInWindow/Hint has 还没送到");
    server.Suffer(Fault::None);
    // The button of day 2 is still on the screen when day 3 begins. Tapping it must pay nothing,
    // so item 60001 stays at 0, and the window turns to day 3.
    StartDay(2);
    Play(R"(tap Day_2/ButtonSign
            expect text SignInWindow/Hint has 每天来一趟
            expect item 60001 = 0
            expect gone Day_2/ButtonSign
            tap Day_3/ButtonSign
            expect hatercoins = 2
            expect gone SignInWindow/ButtonSign)");

    // The server's record decides which days are paid, also when a reply got lost.
    StartDay(3);
    const SignInSettings settings = RequestSignInSettings().value();
    const SignInState state = RequestSignInState(settings.SettingID).value();
    OneTimeClaim claim;
    // The server takes note of the day, but its reply is lost on the way, so the game can't know
    // and pays nothing for now.
    server.Suffer(Fault::GoneInMidReply);
    EXPECT_TRUE(SignToday(settings, state, claim).empty());
    server.Suffer(Fault::None);
    StartDay(4);
    // The next request brings the record up to date, and the claim is paid for both days: the one
    // whose reply was lost and today. The same claim and state have to be passed on for that.
    EXPECT_EQ(SignToday(settings, state, claim), (std::vector{3, 4}));
}

TEST_F(StoreWindowsTest, MidnightRenewsTheTurnsOfADayWhileTheGameIsOpen) {
    StartDay(0);
    Play("save hall; coins 100");
    UI().ShowGamblePanel(true);
    const std::string reroll = "pass 0.3\ntap ButtonRefresh\n";
    // Five free turns a day, and the fifth leaves 0.
    Play(reroll + reroll + reroll + reroll + reroll + "expect text RefreshTip has 剩0次");
    StartDay(1);
    const std::string confirm = "pass 0.3\ntap Panel_DialogYesNo/ButtonYes\n";
    // The window still believes that no turn is left and asks for money. Midnight has passed, so
    // the confirmed re-roll is the first of five free ones and the coins stay at 100. Four more
    // use up the day.
    Play(reroll + confirm + "expect coins = 100\n" + reroll + reroll + reroll + reroll + "coins 0");
    StartDay(2);
    // With no coins the same path must work as well, and one of five turns is used: 4 are left.
    Play(reroll + confirm + "expect text RefreshTip has 剩4次\ntap ButtonCloseStore");
    StartDay(3);
    UI().ShowGamblePanel(true);
    Play("expect text RefreshTip has 剩5次\ntap ButtonCloseStore");

    // With neither turns nor videos left, the wheel shows that the day's limit is reached, until
    // the next day gives back 5 turns and 15 videos while the window is open.
    PlayerSet::SetLuckyWheelCoinNum(0);
    PlayerSet::SetLuckyWheelAdsNum(0);
    PlayerSet::SetWatchAdsCount(0);
    UI().LuckyWheelPanel->Show();
    Play("coins 100\nexpect text AdsBtn = 今日已达上限");
    StartDay(4);
    Play("pass 0.3\nexpect usable LuckyBtn\nexpect text Turns has 5");
    EXPECT_EQ(PlayerSet::GetWatchAdsCount(), 15);
}

/// An ad service that calls back synchronously.
struct InstantAds : AdService {
    // Switched off by a test to let the service have no video at hand.
    bool ready = true;

    std::string Network() const override { return "instant"; }
    bool IsSupported() const override { return true; }
    void Initialize(const std::string&, bool) override {}
    bool IsInitialized() const override { return true; }
    bool IsReady(const std::string&) const override { return ready; }
    void Show(const std::string&, ShowOptions options) override {
        // The tag that goes to the ad service must not contain the device's ID.
        EXPECT_EQ(options.playerTag.find(Device::Info().id), std::string::npos);
        // Calls back before Show returns, so whoever asks has to note what the video pays for
        // before calling Show.
        options.resultCallback(ShowResult::Finished);
    }
};

TEST_F(StoreWindowsTest, AVideoPaysWhatItWasAskedForWithinTheAllowance) {
    const auto ads = std::make_shared<InstantAds>();
    AdService::Use(ads);
    Play("save hall; diamonds 0");
    // One video for the allowance shared by the day and one for the wheel; they are counted apart.
    // The wheel has no turns, so a spin is possible through its video only.
    PlayerSet::SetWatchAdsCount(1);
    PlayerSet::SetLuckyWheelCoinNum(0);
    PlayerSet::SetLuckyWheelAdsNum(1);
    // The first video pays 5 diamonds and uses up the allowance, the second meets the limit and
    // pays nothing.
    for (int videos = 0; videos < 2; ++videos) AdsManager::Find().ShowRewardedVideo(AdsAwardType::diamond);
    Play("expect text Panel_Tip has 已达上限");
    EXPECT_EQ(OnDisk()->DiamondNum, 5);

    LoadWheel("[67000:100:2]");
    // A video that isn't ready must not cost the wheel's only one: the same button works further
    // down once it is. The diamonds staying at 5 shows that the video pays what it was asked for.
    ads->ready = false;
    UI().LuckyWheelPanel->Show();
    Play("pass 0.3\ntap AdsBtn\nexpect text Panel_Tip has 广告还没来\ntap ButtonCloseWheel");
    ads->ready = true;
    UI().LuckyWheelPanel->Show();
    Play("pass 0.3\ntap AdsBtn\nwait item 67000 = 2\nexpect diamonds = 5\nexpect text AdsBtn = 今日已达上限");
}

struct SilentPurchases : PurchaseService {
    // Counts the starts. Initialize never reports back, neither success nor failure, so the store
    // keeps waiting.
    int starts = 0;

    std::vector<ProductDefinition> DefaultCatalogue() const override { return {}; }
    void Initialize(PurchaseListener&, const std::vector<ProductDefinition>&) override { ++starts; }
};

TEST_F(StoreWindowsTest, ThePurchaseServiceIsStartedAgainOnlyAfterAFailure) {
    const auto service = std::make_shared<SilentPurchases>();
    PurchaseService::Use(service);
    const std::string visit = "tap ButtonStore\npass 0.3\nexpect shown BusyArea\ntap ButtonCloseStore\n";
    // The second visit finds a start still under way and must not begin another.
    Play("save hall\n" + visit + visit);
    EXPECT_EQ(service->starts, 1);
    // Reports the failure that the silent service doesn't, which allows the next visit to start it
    // again.
    IAPManager::Instance().OnInitializeFailed("offline");
    Play(visit);
    EXPECT_EQ(service->starts, 2);
}

TEST_F(StoreWindowsTest, APurchaseIsCompleteOnlyOnceItIsOnTheDisk) {
    Play("save hall; diamonds 0");
    Product pack;
    // The first pack is worth 60 diamonds, so the sums below count the deliveries that were paid:
    // 60, 120, 180.
    pack.definition.id = InAppPurchase_Diamond::GetData(1)->ProductID;
    EXPECT_EQ(IAPManager::Instance().ProcessPurchase(pack), PurchaseProcessingResult::Complete);
    EXPECT_EQ(OnDisk()->DiamondNum, 60);
    // Purchases may arrive on another screen than the hall and have to be paid there too.
    status = GameStatus::GS_CREATENAME;
    EXPECT_EQ(IAPManager::Instance().ProcessPurchase(pack), PurchaseProcessingResult::Complete);
    EXPECT_EQ(OnDisk()->DiamondNum, 120);

    // A folder in the place of the temporary file makes the save fail.
    const auto obstacle = folder.Path() / Format("Save_{0}.new", SavedGame().UserID);
    std::filesystem::create_directory(obstacle);
    EXPECT_EQ(IAPManager::Instance().ProcessPurchase(pack), PurchaseProcessingResult::Pending);
    // Pending means that the pack will be delivered again, so the 60 diamonds must be taken back
    // from memory. If they stayed, the next delivery would lead to 240.
    EXPECT_EQ(SavedGame().DiamondNum, 120);
    std::filesystem::remove(obstacle);
    EXPECT_EQ(IAPManager::Instance().ProcessPurchase(pack), PurchaseProcessingResult::Complete);
    EXPECT_EQ(OnDisk()->DiamondNum, 180) << "the second delivery pays once";

    Restart();
    // After the restart no saved game has been opened, so there is nobody to pay and the purchase
    // has to wait.
    EXPECT_EQ(IAPManager::Instance().ProcessPurchase(pack), PurchaseProcessingResult::Pending);
}

} // namespace
} // namespace game
