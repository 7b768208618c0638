#pragma once

#include "game/records/Stores.h"

#include <optional>
#include <string>
#include <string_view>

// The prices of fixed actions, the player's balances, and paying.

namespace game {
struct GameProgressData;
}

namespace game {
inline namespace Utils {

struct Price {
    CurrencyType currency = CurrencyType::CT_COIN;
    int amount = 0;
};

/// Returns the price of "COST_REVIVE", "COST_REDEEM" or "COST_RESET_TALENT", or nothing if the table has no such row.
std::optional<Price> GetOtherCost(std::string_view key);

/// These return the currency's name, alone and appended to the amount.
std::string GenCostTypeString(CurrencyType currency);
std::string GenCostAndCostTypeString(Price price);

/// Coins may be taken from the storage as well, which holds no diamonds or hater coins.
enum class PayFrom { Purse, PurseAndStorage };

/// Returns what the purse holds, and 0 before login.
int GetBalance(CurrencyType currency);
/// Returns false before login.
bool IsEnough(Price price, PayFrom from = PayFrom::Purse);
/// Pays the price. Returns false, and changes nothing, if the player can't afford it.
bool DecreaseCost(Price price, PayFrom from = PayFrom::Purse);

/// Adds to the purse, or takes from it. The balance stays between 0 and the largest int.
void AddBalance(CurrencyType currency, int delta);
/// Sets the coins and diamonds that a new account begins with.
void SetStartingBalances(GameProgressData& savedGame);

} // namespace Utils
} // namespace game
