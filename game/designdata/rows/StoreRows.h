#pragma once

#include "game/designdata/SheetRow.h"

// Prices, packs and the stock of stores.

namespace game {

/// What a merchant on this floor may offer: "item:chance:price|...", the price with C for coins, D for diamonds or H
/// for grudge coins appended.
struct InAppPurchase_Store : SheetRow<InAppPurchase_Store> {
    int ID = 0;
    std::string Medicines, Equipments, OtherItems;
    FIELDS(InAppPurchase_Store, ID, Medicines, Equipments, OtherItems)
};

/// What the gamble store may offer on this floor, in the same form.
struct InAppPurchase_Gamble : SheetRow<InAppPurchase_Gamble> {
    int ID = 0;
    std::string Equipments;
    FIELDS(InAppPurchase_Gamble, ID, Equipments)
};

/// Row 1: the lucky wheel.
struct LuckyWheel_LuckyWheel : SheetRow<LuckyWheel_LuckyWheel> {
    int ID = 0;
    std::string ItemRate;
    /// Coins for one spin.
    int CostMoney = 0;
    std::uint8_t MoneyCanPlayCount = 0;
    FIELDS(LuckyWheel_LuckyWheel, ID, ItemRate, CostMoney, MoneyCanPlayCount)
};

/// A pack of diamonds, bought for money.
struct InAppPurchase_Diamond : SheetRow<InAppPurchase_Diamond> {
    int ID = 0;
    std::string ProductID, IconPath;
    /// A text key.
    std::string NameTerm;
    std::string PriceText;
    int DiamondNum = 0;
    /// The price in hundredths of a yuan.
    int RMBPrice = 0;
    FIELDS(InAppPurchase_Diamond, ID, ProductID, IconPath, NameTerm, PriceText, DiamondNum, RMBPrice)
};

/// A pack of coins, bought for diamonds.
struct InAppPurchase_Coin : SheetRow<InAppPurchase_Coin> {
    int ID = 0;
    /// A text key.
    std::string NameTerm;
    int Price = 0, CoinNum = 0;
    std::string IconPath;
    FIELDS(InAppPurchase_Coin, ID, NameTerm, Price, CoinNum, IconPath)
};

struct InAppPurchase_Products : SheetRow<InAppPurchase_Products> {
    int ID = 0;
    std::string Name, Desc;
    int CostDiamond = 0, Price = 0;
    std::string IconPath;
    FIELDS(InAppPurchase_Products, ID, Name, Desc, CostDiamond, Price, IconPath)
};

/// "REWARD": diamonds for watching an advert.
struct InAppPurchase_AdReward : SheetRow<InAppPurchase_AdReward, std::string_view> {
    std::string ID, Desc;
    int Num = 0;
    FIELDS(InAppPurchase_AdReward, ID, Desc, Num)
};

/// The starting balances of a new account, keyed "COIN" and "DIAMOND".
struct InAppPurchase_InitialDiamondAndNum : SheetRow<InAppPurchase_InitialDiamondAndNum, std::string_view> {
    std::string ID, Desc;
    int Num = 0;
    FIELDS(InAppPurchase_InitialDiamondAndNum, ID, Desc, Num)
};

/// The prices of single actions, such as reviving.
struct InAppPurchase_OtherCost : SheetRow<InAppPurchase_OtherCost, std::string_view> {
    std::string ID, Desc;
    /// 1 if the price is in diamonds; otherwise it is in coins.
    int CostDiamond = 0;
    int Price = 0;
    FIELDS(InAppPurchase_OtherCost, ID, Desc, CostDiamond, Price)
};

/// The price of unlocking a page. The key is the tab for the bag, and the tab plus 1 for the storage.
struct PageCost {
    int ID = 0;
    /// 1 if the price is in diamonds; otherwise it is in coins.
    int CostDiamond = 0;
    int Price = 0;
    FIELDS(PageCost, ID, CostDiamond, Price)
};

struct InAppPurchase_BagTabCost : SheetRow<InAppPurchase_BagTabCost>, PageCost {
    FIELDS_AFTER(PageCost, InAppPurchase_BagTabCost)
};
struct InAppPurchase_StorageTabCost : SheetRow<InAppPurchase_StorageTabCost>, PageCost {
    FIELDS_AFTER(PageCost, InAppPurchase_StorageTabCost)
};

} // namespace game
