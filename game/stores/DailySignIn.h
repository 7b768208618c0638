#pragma once

#include "game/net/OneTimeClaim.h"
#include "game/records/Stores.h"

#include <cstdint>

// The daily sign-in: a period of seven days with a set of rewards for each. The server holds the rewards and the
// record of signed days, and has to accept a sign before anything is granted.
//
// Days count from 0 here and from 1 in the server's messages.

namespace game {

struct GetDailyBonusRecordResMessage;

using DailyBonus = std::vector<DailyBonusSettingItem>;

/// Returns the currency that the reward's ID stands for, or nothing for an item. System mail numbers them differently.
std::optional<CurrencyType> CurrencyOf(const DailyBonusSettingItem& reward);

struct SignInSettings {
    int SettingID = 0;
    std::vector<DailyBonus> Bonus;
};

struct SignInState {
    /// The day that can be signed now.
    std::optional<int> openDay;
    std::vector<int> signedDays;
    bool isOver = false;
};

SignInState ReadSignInRecord(const GetDailyBonusRecordResMessage& record, std::int64_t now);

// Both return nothing if the request fails or the reply is incomplete.

std::optional<SignInSettings> RequestSignInSettings();
std::optional<SignInState> RequestSignInState(int settingID);

/// Checks the room for the open day's rewards, signs at the server, and grants the rewards of the days that the record
/// gains. It can gain another day than the open one, since the server's date decides. Returns these days, or none, with
/// a tip, if nothing was granted.
std::vector<int> SignToday(const SignInSettings& settings, const SignInState& before, OneTimeClaim& claim);

} // namespace game
