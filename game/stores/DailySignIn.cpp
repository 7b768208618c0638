/*
 * Fetches the sign-in settings and record, works out which day is open, and turns an accepted sign
 * into rewards. SignToday checks the room, sends the claim, and compares the record with the state
 * from before to find the days to grant. CurrencyOf separates balances from bag items, both in the
 * room check and in the granting.
 */
#include "game/stores/DailySignIn.h"

#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/items/Prices.h"
#include "game/items/Rewards.h"
#include "game/net/ServerReply.h"
#include "game/net/StoreMessages.h"
#include "game/records/Utils.h"

#include <algorithm>

namespace game {
namespace {

constexpr int kSecondsPerDay = 86400;
constexpr int kDaysPerPeriod = 7;

template <class Request> Request RequestFor(int settingID) {
    Request request;
    request.UserID = GameProgressData::Instance()->UserID;
    request.SettingID = settingID;
    return request;
}

bool CheckRoom(const DailyBonus& rewards) {
    // Currencies go to a balance, so a day that holds nothing else passes even with a full bag.
    if (std::ranges::all_of(rewards, [](const auto& reward) { return CurrencyOf(reward).has_value(); })) return true;
    long long cells = 0;
    for (const DailyBonusSettingItem& reward : rewards) cells += CellsNeeded(reward.ID, reward.Num);
    return HasRoom(FindMissingRoom(cells), "足够");
}

void Grant(const DailyBonusSettingItem& reward) {
    if (reward.Num <= 0) return;
    if (const auto currency = CurrencyOf(reward)) return AddBalance(*currency, reward.Num);
    Inventory().PutRewardBagItemsIntoBagWithCheck(GenerateBagItemDataWithID(reward.ID), reward.Num);
}

} // namespace

// The ID is the index into the table: 1 gives diamonds, while 3 is past the end and so means an
// item.
std::optional<CurrencyType> CurrencyOf(const DailyBonusSettingItem& reward) {
    constexpr CurrencyType kByID[] = {CurrencyType::CT_COIN, CurrencyType::CT_DIAMOND, CurrencyType::CT_HATERCOIN};
    if (reward.ID < 0 || reward.ID >= int(std::size(kByID))) return std::nullopt;
    return kByID[reward.ID];
}

SignInState ReadSignInRecord(const GetDailyBonusRecordResMessage& record, std::int64_t now) {
    SignInState state;
    for (const int number : record.Record)
        if (number >= 1 && number <= kDaysPerPeriod) state.signedDays.push_back(number - 1);

    const std::int64_t elapsed = now - record.StartDate;
    // Whole days since StartDate. After 200000 seconds this is 2: with a LastDayIdx of 2, day 2 is
    // open, since 3 > 2. With a LastDayIdx of 3 nothing opens until 259200 seconds have passed.
    const std::int64_t day = elapsed / kSecondsPerDay;
    // Tested before the dates, so a record without any sign opens the first day however long ago
    // the period began.
    if (record.LastDayIdx == 0)
        state.openDay = 0;
    else if (day >= kDaysPerPeriod)
        state.isOver = true;
    else if (elapsed >= 0 && day + 1 > record.LastDayIdx)
        state.openDay = int(day);
    return state;
}

std::optional<SignInSettings> RequestSignInSettings() {
    const auto reply = AskServer<GetDailyBonusSettingsResMessage>(GetDailyBonusSettingsReqMessage());
    if (!reply) {
        reply.LogFailure();
        return std::nullopt;
    }
    // A null list is read as an empty one.
    if (reply->Bonus.empty() || std::ranges::any_of(reply->Bonus, &DailyBonus::empty)) return std::nullopt;
    return SignInSettings{reply->SettingID, reply->Bonus};
}

std::optional<SignInState> RequestSignInState(int settingID) {
    const auto reply = AskServer<GetDailyBonusRecordResMessage>(RequestFor<GetDailyBonusRecordReqMessage>(settingID));
    if (!reply) {
        reply.LogFailure();
        return std::nullopt;
    }
    // The two fields contradict each other here. If the empty list were accepted, SignToday could
    // later take days signed long ago for new ones and grant them again.
    const bool lacksList = reply->LastDayIdx != 0 && reply->Record.empty();
    if (lacksList) return std::nullopt;
    return ReadSignInRecord(*reply, GetTimestamp());
}

// before.openDay must hold a value, and the settings must cover that day.
std::vector<int> SignToday(const SignInSettings& settings, const SignInState& before, OneTimeClaim& claim) {
    if (!CheckRoom(settings.Bonus.at(*before.openDay))) return {};
    std::vector<int> gained;
    const auto isNew = [&](int day) {
        return day < int(settings.Bonus.size()) && std::ranges::count(before.signedDays, day) == 0;
    };
    // If days 0 and 1 were signed before and the record now has 0, 1 and 3, gained becomes just 3,
    // whichever day was open.
    const auto hasGained = [&] {
        if (const auto after = RequestSignInState(settings.SettingID))
            std::ranges::copy_if(after->signedDays, std::back_inserter(gained), isNew);
        return !gained.empty();
    };
    if (!claim.Send(RequestFor<SetDailyBonusRecordReqMessage>(settings.SettingID), hasGained)) return {};
    // Send may already have filled gained through hasGained, and asking again would append the
    // same days twice. If the record can't be read or shows nothing new, the accepted sign counts
    // for the open day.
    if (gained.empty() && !hasGained()) gained = {*before.openDay};
    for (const int day : gained) std::ranges::for_each(settings.Bonus.at(day), Grant);
    return gained;
}

} // namespace game
