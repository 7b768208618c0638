/*
 * Turns the store sheets into offers and carries out purchases. Both managers parse the cells of
 * their sheet once, on creation, and keep a candidate list per floor. Each GenerateData call then
 * rolls that floor's list afresh, so two calls for one floor can differ, while the lists stay
 * unchanged. A buyer first cuts the wanted number with BuyableCount, then passes it to Buy, which
 * tests only the money and relies on the caller for the room.
 */
#include "game/stores/StoreOffers.h"

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/designdata/rows/StoreRows.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/net/StatAndAnalysisMgr.h"

#include <algorithm>

namespace game {
namespace {

// Any letter other than D and H means coins, so an unknown letter doesn't make the entry
// unreadable.
CurrencyType CurrencyOfLetter(char letter) {
    if (letter == 'D') return CurrencyType::CT_DIAMOND;
    return letter == 'H' ? CurrencyType::CT_HATERCOIN : CurrencyType::CT_COIN;
}

// The last character of the third part is the currency letter, the rest of it the price:
// "60001:0.25:30D" gives ID 60001, probability 0.25 and 30 diamonds.
std::optional<StoreItemInfo> ParseEntry(std::string_view entry) {
    const std::vector<std::string> parts = Split(entry, ':');
    // An empty third part has to be refused here, since the price below is cut at size() - 1 and
    // the letter is read with back().
    if (parts.size() != 3 || parts[2].empty()) return std::nullopt;
    const auto id = ParseNumber<int>(parts[0]);
    const auto probability = ParseNumber<float>(parts[1]);
    const auto price = ParseNumber<int>(parts[2].substr(0, parts[2].size() - 1));
    if (!id || !probability || !price || *price < 0) return std::nullopt;
    return StoreItemInfo{*id, *probability, CurrencyOfLetter(parts[2].back()), *price};
}

/// A candidate that `exists` rejects uses no random draw.
Offers Roll(const std::vector<StoreItemInfo>& candidates, bool (*exists)(int)) {
    Offers offers;
    // Candidates are drawn independently and their probabilities needn't add up to 1. The result
    // keeps the table's order and can hold none of them or all.
    for (const StoreItemInfo& candidate : candidates)
        if (exists(candidate.ID) && Random::Float() <= candidate.P)
            offers.push_back({GenerateBagItemDataWithID(candidate.ID), candidate.Currency, candidate.Price});
    return offers;
}

} // namespace

std::vector<StoreItemInfo> ParseStoreCell(std::string_view cell) {
    std::vector<StoreItemInfo> candidates;
    for (const std::string& entry : Split(cell, '|'))
        if (const auto candidate = ParseEntry(entry)) candidates.push_back(*candidate);
    return candidates;
}

bool PurifyIfEquipment(const ItemPointer& item) {
    auto* equipment = dynamic_cast<EquipmentData*>(item.get());
    if (equipment) equipment->Purified = true;
    return equipment != nullptr;
}

// The merchant

const Offers& MedicineAndEquipmentStoreItemData::Of(MedicineAndEquipmentStoreCategory category) const {
    // A value that is neither medicine nor equipment falls through to Other.
    if (category == MedicineAndEquipmentStoreCategory::SC_MEDICINE) return Medicine;
    return category == MedicineAndEquipmentStoreCategory::SC_EQUIPMENT ? Equipment : Other;
}

MedicineAndEquipmentStoreDataManager& MedicineAndEquipmentStoreDataManager::Instance() {
    static MedicineAndEquipmentStoreDataManager instance;
    return instance;
}

void MedicineAndEquipmentStoreDataManager::LoadData() {
    InAppPurchase_Store::Foreach([this](int floor, const InAppPurchase_Store& row) {
        info[floor] = {ParseStoreCell(row.Medicines), ParseStoreCell(row.Equipments), ParseStoreCell(row.OtherItems)};
    });
}

MedicineAndEquipmentStoreItemData MedicineAndEquipmentStoreDataManager::GenerateData(int level) const {
    const auto found = info.find(level);
    // A floor without a row returns before the first roll, so it uses no random draw either.
    if (found == info.end()) return {};
    MedicineAndEquipmentStoreItemData offers;
    offers.Medicine = Roll(found->second.Medicine, Medicine_Medicine::Exists);
    offers.Equipment = Roll(found->second.Equipment, Equipment_Equipment::Exists);
    // No table is asked here, so an ID that names no item can become an offer with null Data, for
    // which BuyableCount returns 0.
    offers.Other = Roll(found->second.Other, [](int) { return true; });
    // The offer is const, but the item behind its pointer isn't, so this changes the rolled items
    // in place.
    for (const StoreItemData& offer : offers.Equipment) PurifyIfEquipment(offer.Data);
    return offers;
}

// The local roll of the game machine

GambleDataManager& GambleDataManager::Instance() {
    static GambleDataManager instance;
    return instance;
}

void GambleDataManager::LoadData() {
    InAppPurchase_Gamble::Foreach(
        [this](int floor, const InAppPurchase_Gamble& row) { info[floor] = ParseStoreCell(row.Equipments); });
}

Offers GambleDataManager::GenerateData(int level) const {
    const auto found = info.find(level);
    return found == info.end() ? Offers() : Roll(found->second, Equipment_Equipment::Exists);
}

// Buying

int BuyableCount(const StoreItemData& offer, int wanted, CarryRule rule) {
    if (!offer.Data) return 0;
    const BagItemData& item = *offer.Data;
    const Inventory inventory;
    int most = inventory.Bag().LeftSizeForBagItem(StackKind(item), item.stackable);
    if (const auto limit = inventory.HasLimit(item)) {
        const bool isDoubled = rule == CarryRule::DoubledUnlessCoins && offer.Currency != CurrencyType::CT_COIN;
        // The limit covers what the bag already holds. With a limit of 5 and 3 in the bag, 2 more
        // can be bought, or 10 - 3 = 7 if the limit is doubled.
        most = std::min(most, *limit * (isDoubled ? 2 : 1) - inventory.Bag().GetTotalNum(item.ID));
    }
    // The difference above is negative when the bag holds more than the limit, so the result is
    // raised to 0.
    return std::max(0, std::min(wanted, most));
}

bool CanAfford(const StoreItemData& offer, int num) {
    return TotalPrice(offer, num) <= GetBalance(offer.Currency);
}

bool Buy(const StoreItemData& offer, int num) {
    // This test uses the 64-bit total, so a count whose total exceeds the balance is refused
    // before the int product below is formed.
    if (!CanAfford(offer, num)) return false;
    DecreaseCost({offer.Currency, offer.Price * num});
    Inventory().PutBagItemsIntoBag(*offer.Data, num);
    return true;
}

bool BuyCoinPack(int key) {
    const InAppPurchase_Coin* pack = InAppPurchase_Coin::GetData(key);
    // DecreaseCost takes the diamonds as part of the condition. It has to stay behind the null
    // test and ahead of AddBalance, so that coins are credited only after the payment succeeded.
    if (!pack || !DecreaseCost({CurrencyType::CT_DIAMOND, pack->Price})) return false;
    AddBalance(CurrencyType::CT_COIN, pack->CoinNum);
    StatAndAnalysisMgr::StoreItemClicked(Format("{0}Coin:{1}Diamond", pack->CoinNum, pack->Price),
                                         StatAndAnalysisMgr::StoreType::Soft);
    return true;
}

} // namespace game
