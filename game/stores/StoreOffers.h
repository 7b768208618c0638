#pragma once

#include "game/items/Prices.h"

#include <map>

// What the merchant and the game machine offer, and how an offer is bought.
//
//     const auto offers = MedicineAndEquipmentStoreDataManager::Instance().GenerateData(floor);
//     const StoreItemData& offer = offers.Medicine.front();
//     if (Buy(offer, BuyableCount(offer, 3, CarryRule::Plain))) ...
//
// An offer is never used up: every purchase puts copies of its item into the bag.

namespace game {

enum class MedicineAndEquipmentStoreCategory : int { SC_MEDICINE, SC_EQUIPMENT, SC_OTHER };

/// A candidate for an offer, as the tables write it.
struct StoreItemInfo {
    int ID = 0;
    /// The probability that a roll offers it.
    float P = 0;
    CurrencyType Currency = CurrencyType::CT_COIN;
    int Price = 0;

    bool operator==(const StoreItemInfo&) const = default;
};

/// Reads a cell such as "60001:0.25:30D|50010:1:900C". Entries that can't be read are skipped.
std::vector<StoreItemInfo> ParseStoreCell(std::string_view cell);

struct StoreItemData {
    /// Null if the ID names no item. Such an offer can't be bought.
    ItemPointer Data;
    CurrencyType Currency = CurrencyType::CT_COIN;
    /// The price of one unit.
    int Price = 0;
};
using Offers = std::vector<StoreItemData>;

struct MedicineAndEquipmentStoreItemInfo {
    std::vector<StoreItemInfo> Medicine, Equipment, Other;
};

struct MedicineAndEquipmentStoreItemData {
    Offers Medicine, Equipment, Other;

    const Offers& Of(MedicineAndEquipmentStoreCategory category) const;
};

/// Rolls the merchant's offers from the sheet `InAppPurchase_Store`, which it reads when it is created.
class MedicineAndEquipmentStoreDataManager {
public:
    MedicineAndEquipmentStoreDataManager() { LoadData(); }
    static MedicineAndEquipmentStoreDataManager& Instance();

    /// Returns a new roll, whose equipment is purified. A floor without a row has no offers.
    MedicineAndEquipmentStoreItemData GenerateData(int level) const;

private:
    void LoadData();

    std::map<int, MedicineAndEquipmentStoreItemInfo> info;
};

/// Rolls equipment from the sheet `InAppPurchase_Gamble`. The game machine asks the server instead (GambleStore.h).
class GambleDataManager {
public:
    GambleDataManager() { LoadData(); }
    static GambleDataManager& Instance();

    Offers GenerateData(int level) const;

private:
    void LoadData();

    std::map<int, std::vector<StoreItemInfo>> info;
};

/// Marks the item as purified if it is equipment, and returns whether it is.
bool PurifyIfEquipment(const ItemPointer& item);

// Buying.

enum class CarryRule {
    Plain,
    /// The merchant sells up to twice the carry limit for diamonds and hater coins.
    DoubledUnlessCoins,
};

/// Returns `wanted`, cut to the room in the bag and to the carry limit.
int BuyableCount(const StoreItemData& offer, int wanted, CarryRule rule);
inline long long TotalPrice(const StoreItemData& offer, int num) {
    return 1LL * offer.Price * num;
}
bool CanAfford(const StoreItemData& offer, int num);
/// Pays and puts `num` copies into the bag, which must have room for them. Returns false if the money is short.
bool Buy(const StoreItemData& offer, int num);

/// Trades diamonds for the coins of a row of `InAppPurchase_Coin`. Returns false if the diamonds are short.
bool BuyCoinPack(int key);

} // namespace game
