/*
 * Looks up prices, words them for display, and reads or changes the balances in the saved game.
 * Reading and paying pick the currency's field through one helper, so they agree on where it is
 * kept. Paying first runs the same check that callers can use alone, then writes the balances and
 * raises an event.
 */
#include "game/items/Prices.h"

#include "engine/base/Text.h"
#include "game/designdata/Localization.h"
#include "game/designdata/rows/StoreRows.h"
#include "game/records/GameNews.h"
#include "game/records/GameProgressData.h"
#include "game/records/Utils.h"

#include <algorithm>

namespace game {
inline namespace Utils {

// Returns a reference into the saved game, so that a caller can write through it. A currency that
// isn't listed falls back to the coins.
static int& Balance(GameProgressData& savedGame, CurrencyType currency) {
    switch (currency) {
    case CurrencyType::CT_DIAMOND:
        return savedGame.DiamondNum;
    case CurrencyType::CT_HATERCOIN:
        return savedGame.HaterCoinNum;
    default:
        return savedGame.CoinNum;
    }
}

std::optional<Price> GetOtherCost(std::string_view key) {
    const InAppPurchase_OtherCost* row = InAppPurchase_OtherCost::GetData(key);
    if (!row) return std::nullopt;
    return Price{row->CostDiamond == 1 ? CurrencyType::CT_DIAMOND : CurrencyType::CT_COIN, row->Price};
}

std::string GenCostTypeString(CurrencyType currency) {
    switch (currency) {
    case CurrencyType::CT_DIAMOND:
        return Localization::TEXT_DIAMOND();
    case CurrencyType::CT_COIN:
        return Localization::TEXT_COIN();
    case CurrencyType::CT_HATERCOIN:
        return Localization::TEXT_HATERCOIN();
    }
    return "";
}

std::string GenCostAndCostTypeString(Price price) {
    return ToText(price.amount) + GenCostTypeString(price.currency);
}

int GetBalance(CurrencyType currency) {
    GameProgressData* savedGame = GameProgressData::Instance();
    return savedGame ? Balance(*savedGame, currency) : 0;
}

bool IsEnough(Price price, PayFrom from) {
    GameProgressData* savedGame = GameProgressData::Instance();
    if (!savedGame) return false;
    // The sum of purse and storage may exceed an int, so it is formed in a wider type.
    long long balance = Balance(*savedGame, price.currency);
    if (price.currency == CurrencyType::CT_COIN && from == PayFrom::PurseAndStorage)
        balance += savedGame->StorageItems.coin_num;
    return balance >= price.amount;
}

bool DecreaseCost(Price price, PayFrom from) {
    // This also rules out a missing saved game, which the next line relies on.
    if (!IsEnough(price, from)) return false;
    GameProgressData& savedGame = *GameProgressData::Instance();
    int& balance = Balance(savedGame, price.currency);
    // The purse pays first and the storage the rest: a price of 100 with 30 in the purse takes 70
    // from the storage. For other currencies, or the purse alone, the check above leaves no rest.
    const int fromPurse = std::min(price.amount, balance);
    balance -= fromPurse;
    savedGame.StorageItems.coin_num -= price.amount - fromPurse;
    // Raised after both balances are written, so listeners read the new ones.
    News().BalanceChanged.Raise();
    return true;
}

void SetStartingBalances(GameProgressData& savedGame) {
    const auto amountOf = [](const char* currency) {
        const auto* row = InAppPurchase_InitialDiamondAndNum::GetData(currency);
        return row ? row->Num : 0;
    };
    savedGame.CoinNum = amountOf("COIN");
    savedGame.DiamondNum = amountOf("DIAMOND");
}

// Needs a loaded saved game. Taking 25 from a balance of 10 leaves 0.
void AddBalance(CurrencyType currency, int delta) {
    int& balance = Balance(*GameProgressData::Instance(), currency);
    balance = std::max(0, AddSaturated(balance, delta));
    News().BalanceChanged.Raise();
}

} // namespace Utils
} // namespace game
