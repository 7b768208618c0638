#pragma once

#include "game/records/Stores.h"

#include <optional>
#include <string>
#include <string_view>

// Prices: what fixed deeds cost, what the player can pay, and paying.

namespace game {
struct GameProgressData;
}

namespace game::inline Utils {

struct Price {
    CurrencyType currency = CurrencyType::CT_COIN;
    int amount = 0;
};

/// "COST_REVIVE", "COST_REDEEM", "COST_RESET_TALENT"; none where the table has no such price.
std::optional<Price> GetOtherCost(std::string_view key);

/// The word for the currency, alone and right behind the amount.
std::string GenCostTypeString(CurrencyType currency);
std::string GenCostAndCostTypeString(Price price);

/// Coins may be taken from the storage as well; diamonds and hater coins never lie there.
enum class PayFrom { Purse, PurseAndStorage };

/// Returns what the purse holds, and 0 before login.
int GetBalance(CurrencyType currency);
/// False before login.
bool IsEnough(Price price, PayFrom from = PayFrom::Purse);
/// Pays, or changes nothing and gives false.
bool DecreaseCost(Price price, PayFrom from = PayFrom::Purse);

/// Adds to the purse, or takes from it. The balance stays between 0 and the largest int.
void AddBalance(CurrencyType currency, int delta);
/// Sets the coins and diamonds that a new account begins with.
void SetStartingBalances(GameProgressData& savedGame);

} // namespace game::inline Utils
