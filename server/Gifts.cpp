/*
 * Answers requests about daily gifts, offers, system mail and the store's catalogue. The wheel,
 * the gifts of the week and the catalogue are the same for everyone, while sign-ins and gamble
 * offers live in the sender's account. Handlers change that account in place and then hand it to
 * the store to keep. The week or day is brought up to date before anything is read from it or
 * added to it.
 */
#include "server/Gifts.h"

#include "engine/base/Clock.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/designdata/rows/StoreRows.h"
#include "game/net/StoreMessages.h"
#include "game/records/Utils.h"

#include <algorithm>
#include <cmath>
#include <random>

namespace server {
namespace {

// The daily sign-in. A week starts with the player's first sign-in and has one gift for each of its seven days.

using namespace GlobalEnums;

constexpr int kWeekID = 1;

std::vector<std::vector<DailyBonusSettingItem>> GiftsOfTheWeek() {
    constexpr int coins = 0, diamonds = 1, haterCoins = 2;
    return {
        {{coins, 200}},
        {{Medicine_MiddleBloodBottle_ID, 2}},
        {{coins, 400}, {haterCoins, 2}},
        {{Card_ReturnCard_ID, 1}},
        {{diamonds, 10}},
        {{Material_StrengthenMaterial_ID, 3}},
        {{coins, 1000}, {diamonds, 20}, {Medicine_BigBloodBottle_ID, 2}},
    };
}

// Takes the seconds since local midnight from the current time, 3723 of them at 01:02:03. A week
// that starts here changes its day at midnight and not at the hour of the first sign-in.
int StartOfToday() {
    const DateTime now = Clock::LocalTime();
    return Now() - (now.hour * 60 + now.minute) * 60 - now.second;
}

/// Returns today's number in the running week, from 1. It is less if the week began while the clock was ahead.
int DayOfWeek(const Account& account) {
    // Rounding down matters before the start: half a day early gives -0.5, then -1, then day 0.
    // Plain truncation would call that day 1.
    return int(std::floor(double(Now() - account.BonusStart) / kDay)) + 1;
}

void BeginWeekIfOver(Account& account) {
    const int today = DayOfWeek(account);
    // A week without a sign-in starts again each time, so the first signed day is day 1. On day 8
    // the week is over, and the same day becomes day 1 of the next. The last check ends a week
    // whose last signed day is too far ahead of today, as after the clock was set back.
    if (!account.SignedDays.empty() && today <= 7 && !IsDaysAhead(account.SignedDays.back(), today)) return;
    account.BonusStart = StartOfToday();
    account.SignedDays.clear();
}

// Reports the week after renewing it, without keeping the account: the next request comes to a
// renewal again by the same rule. A last day of 0 means that nothing is signed yet.
GetDailyBonusRecordResMessage SignedDaysOf(Account& account) {
    BeginWeekIfOver(account);
    GetDailyBonusRecordResMessage record;
    record.SettingID = kWeekID;
    record.UserID = account.UserID;
    record.LastDayIdx = account.SignedDays.empty() ? 0 : account.SignedDays.back();
    record.StartDate = account.BonusStart;
    record.Record = account.SignedDays;
    return record;
}

MessageWithType SignToday(Store& store, int settingID, Account& account) {
    // This must come first, or a player who returns after a week would sign a day beyond the
    // seventh.
    BeginWeekIfOver(account);
    const int today = DayOfWeek(account);
    // The days are in rising order, so the last one is enough to look at. A last day later than
    // today counts as signed too, which keeps that order when the clock has gone back a little.
    // Missed days stay out: signing on days 1 and 3 gives {1, 3}.
    const bool isSigned = !account.SignedDays.empty() && account.SignedDays.back() >= today;
    if (settingID != kWeekID || isSigned) return Result(ERR_DB_ERROR, "This day can't be signed");
    account.SignedDays.push_back(today);
    store.Keep(account);
    return Result(ERR_OK);
}

// The gamble store offers a few pieces of equipment a day, and allows some free refreshes.

constexpr int kFreeLooks = 5;
/// In coins. Well below the cheapest offer.
constexpr int kRefreshPrice = 20;

/// One price tier of the gamble store. Better equipment costs a rarer currency.
struct PriceTier {
    int count, lowestQuality, highestQuality;
    CurrencyType currency;
    int pricePerQuality;
};
// The price is the last number times the quality: quality 2 costs 120 coins, quality 4 costs 4
// hater coins and quality 5 costs 150 diamonds.
constexpr PriceTier kShelves[] = {
    {5, 1, 2, CurrencyType::CT_COIN, 60},
    {4, 3, 4, CurrencyType::CT_HATERCOIN, 1},
    {1, 5, 5, CurrencyType::CT_DIAMOND, 30},
};

/// Account, day and the offers so far decide the draw, so that a tour meets the same offers in every run.
std::vector<GambleItemRespData> DrawOffers(const Account& account) {
    std::vector<int> seeds{account.UserID, account.Gamble.Day};
    // The current offers are part of the seed, or a refresh on the same day would draw the same
    // ones again.
    for (const GambleItemRespData& offer : account.Gamble.Items) seeds.push_back(offer.ID);
    std::seed_seq seed(seeds.begin(), seeds.end());
    std::mt19937 random(seed);

    std::vector<GambleItemRespData> offers;
    for (const PriceTier& shelf : kShelves) {
        std::vector<GambleItemRespData> fitting;
        Equipment_Equipment::Foreach([&](int id, const Equipment_Equipment& row) {
            if (row.Quality >= shelf.lowestQuality && row.Quality <= shelf.highestQuality)
                fitting.push_back({id, int(shelf.currency), shelf.pricePerQuality * row.Quality});
        });
        // Takes no row twice. If fewer rows fit than the shelf has places, all of them are
        // offered.
        std::ranges::sample(fitting, std::back_inserter(offers), shelf.count, random);
    }
    return offers;
}

GetGambleDataResMessage OffersFor(Store& store, bool wantsOthers, Account& account) {
    GambleOffers& offers = account.Gamble;
    const int today = DayNumber(Clock::LocalTime());
    const bool isNewDay = IsNewDay(offers.Day, today);
    if (isNewDay) {
        offers.Day = today;
        offers.LeftTimes = kFreeLooks;
    }
    // A new day has filled the count by now, so a refresh as the day's first request leaves 4 of
    // 5. The count stops at 0.
    if (wantsOthers) offers.LeftTimes = std::max(offers.LeftTimes - 1, 0);
    if (isNewDay || wantsOthers || offers.Items.empty()) {
        // The draw reads the account through the same data that is changed here. It needs the new
        // day already set and the old offers still in place, which the assignment replaces only
        // after the draw. If none of the three conditions holds, nothing has changed and nothing
        // needs keeping.
        offers.Items = DrawOffers(account);
        store.Keep(account);
    }
    GetGambleDataResMessage reply;
    reply.TotalTimes = kFreeLooks;
    reply.LeftTimes = offers.LeftTimes;
    reply.RefreshPrice = kRefreshPrice;
    reply.CrrncyType = int(CurrencyType::CT_COIN);
    reply.Items = offers.Items;
    return reply;
}

/// Awards of the lucky wheel: item, chance in percent, count.
constexpr const char* kWheel = "[60002:25:3],[65002:15:1],[60001:20:2],[67000:10:2],"
                               "[68000:12:1],[61000:8:1],[67002:6:1],[60000:4:2]";

// The test store sells what the game's own stores do.

constexpr int kCatalogueVersion = 2;

// Entries travel as JSON texts, so packs of different types fit into the same kind of list. The
// entry is taken by value, since its type and name are filled in here.
template <class Entry> void AddEntry(TabInfo& tab, Entry entry, const char* type, std::string name) {
    entry.Type = type;
    entry.Name = std::move(name);
    tab.Info.push_back(ToJson(entry));
}

GetStoreDataResMessage Catalogue() {
    GetStoreDataResMessage reply;
    reply.Tabs = {{"Diamond", "钻石"}, {"Coin", "金币"}};
    TabInfo diamonds{"Diamond", {}}, coins{"Coin", {}};
    InAppPurchase_Diamond::Foreach([&](int, const InAppPurchase_Diamond& row) {
        DiamondStoreData pack;
        pack.ID = row.ProductID;
        // The float divisor keeps the fraction: 650 becomes 6.5.
        pack.Price = row.RMBPrice / 100.0f;
        pack.PriceString = row.PriceText;
        pack.Num = row.DiamondNum;
        AddEntry(diamonds, pack, "Diamond", Format("{0} 钻石", pack.Num));
    });
    InAppPurchase_Coin::Foreach([&](int, const InAppPurchase_Coin& row) {
        CoinStoreData pack;
        pack.Price = row.Price;
        pack.Num = row.CoinNum;
        AddEntry(coins, pack, "Coin", Format("{0} 金币", pack.Num));
    });
    reply.TabsInfo = {diamonds, coins};
    return reply;
}

} // namespace

// The handlers hold the store by reference, so it must outlive the requests object. Public
// handlers get no account and can only give answers that are the same for everyone.
void AddGiftHandlers(Requests& requests, Store& store) {
    requests.OnPublic<GetDailyBonusSettingsReqMessage>([](const auto&) {
        GetDailyBonusSettingsResMessage reply;
        reply.SettingID = kWeekID;
        reply.Bonus = GiftsOfTheWeek();
        return reply;
    });
    requests.On<GetDailyBonusRecordReqMessage>([](const auto&, Account& sender) { return SignedDaysOf(sender); });
    requests.On<SetDailyBonusRecordReqMessage>(
        [&](const auto& request, Account& sender) { return SignToday(store, request.SettingID, sender); });

    requests.OnPublic<GetLuckyWheelDataReqMessage>([](const auto&) {
        GetLuckyWheelDataResMessage reply;
        reply.LuckyWheeldata = kWheel;
        return reply;
    });
    requests.On<GetGambleDataReqMessage>(
        [&](const auto& request, Account& sender) { return OffersFor(store, request.IsRefresh, sender); });

    requests.On<GetSystemMessagesReqMessage>([](const auto&, Account& sender) {
        GetSystemMessagesResMessage reply;
        reply.List = sender.OpenNotices(NotificationType::NT_SYSREWARD);
        return reply;
    });
    requests.On<SetSystemMessageSentStatusReqMessage>([&](const auto& request, Account& sender) {
        // A notice that can't be closed is refused before anything is kept, so a repeated request
        // doesn't count as a second success.
        if (!sender.CloseNotice(request.MessageID)) return Result(ERR_DB_ERROR, "This gift was taken before");
        store.Keep(sender);
        return Result(ERR_OK);
    });

    requests.OnPublic<GetStoreVersionReqMessage>([](const auto&) {
        GetStoreVersionResMessage reply;
        reply.Version = kCatalogueVersion;
        return reply;
    });
    requests.OnPublic<GetStoreDataReqMessage>([](const auto&) { return Catalogue(); });
}

} // namespace server
