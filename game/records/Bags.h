#pragma once

#include "game/records/Items.h"

// The containers of items, and the records of rewards and drops.

namespace game {

using ItemPointer = std::shared_ptr<BagItemData>;
using ItemRow = std::array<ItemPointer, 4>;
using ItemGrid = std::array<ItemRow, 6>;

} // namespace game

/// Reading an item of an unknown kind logs a warning and leaves its cell empty.
template <> struct engine::ValueOps<game::ItemGrid> {
    static void Write(const game::ItemGrid& grid, JsonWriter& to) { WriteList(grid, to); }
    static void Read(game::ItemGrid& grid, const Json& from);
    static bool Equal(const game::ItemGrid& a, const game::ItemGrid& b) { return EqualLists(a, b); }
};

namespace game {

/// One page of cells. An empty cell is null.
struct BagTabData {
    static constexpr int BAG_TAB_ROW_NUM = 6;
    static constexpr int BAG_TAB_COL_NUM = 4;

    ItemGrid grids;

    FIELDS(BagTabData, grids)
};

/// What one role wears and carries. An empty slot is null.
struct BagData {
    static constexpr int MAX_TAB_COUNT = 6;

    std::shared_ptr<HatData> hat;
    std::shared_ptr<NecklaceData> necklace;
    std::shared_ptr<RingData> ring;
    std::shared_ptr<ClothesData> clothes;
    std::shared_ptr<HandGuardData> handGuard;
    std::shared_ptr<LegGuardData> legGuard;
    std::shared_ptr<WeaponData> weapon;
    std::shared_ptr<ShoesData> shoes;
    std::vector<BagTabData> tabs = std::vector<BagTabData>(1);

    FIELDS(BagData, hat, necklace, ring, clothes, handGuard, legGuard, weapon, shoes, tabs)
};

/// The storage that all roles share, with coins of its own.
struct StorageData {
    static constexpr int MAX_TAB_COUNT = 6;

    int coin_num = 0;
    std::vector<BagTabData> tabs = std::vector<BagTabData>(1);

    FIELDS(StorageData, coin_num, tabs)
};

/// The gear of a dead role. An empty slot is null.
struct HaterEquipmentData {
    std::shared_ptr<HatData> hat = std::make_shared<HatData>();
    std::shared_ptr<RingData> ring = std::make_shared<RingData>();
    std::shared_ptr<ShoesData> shoes = std::make_shared<ShoesData>();
    std::shared_ptr<WeaponData> weapon = std::make_shared<WeaponData>();
    std::shared_ptr<ClothesData> clothes = std::make_shared<ClothesData>();
    std::shared_ptr<LegGuardData> legGuard = std::make_shared<LegGuardData>();
    std::shared_ptr<NecklaceData> necklace = std::make_shared<NecklaceData>();
    std::shared_ptr<HandGuardData> handGuard = std::make_shared<HandGuardData>();

    FIELDS(HaterEquipmentData, hat, ring, shoes, weapon, clothes, legGuard, necklace, handGuard)
};

/// The eight worn pieces, with null for an empty slot.
using WornItems = std::array<std::shared_ptr<EquipmentData>, 8>;

/// Returns the worn pieces of anything that has the eight slots: a bag, a dead role's gear, a top player.
template <class Wearer> WornItems WornBy(const Wearer& wearer) {
    return {wearer.hat,      wearer.necklace, wearer.ring,   wearer.handGuard,
            wearer.legGuard, wearer.shoes,    wearer.weapon, wearer.clothes};
}

/// The currencies of page prices. Stores number theirs the other way round, see `CurrencyType`.
enum class CostType : int { CT_COIN, CT_DIAMOND };

/// The price of one more page.
struct UnlockCost {
    CostType costType = CostType::CT_COIN;
    int price = 0;
};

/// One reward of a bulletin.
struct RewardItem {
    bool IsDiamond = true;
    int ID = 0;
    int Num = 1;
    /// The item itself, as JSON, when the reward is a rolled piece of equipment.
    std::string Data;

    FIELDS(RewardItem, IsDiamond, ID, Num, Data)
};

/// One possible drop of a monster.
struct DropItemInfo {
    int ID = 60000;
    float P = 1;
    int HighNum = 1;
    int LowNum = 1;

    /// Parses "ID:P,Low,High". Returns nothing for "None" and for any other format.
    static std::optional<DropItemInfo> ToDropItemInfo(std::string_view text);
    /// Parses several such texts joined by "|", and skips the invalid ones.
    static std::vector<DropItemInfo> ToDropItemInfos(std::string_view text);

    FIELDS(DropItemInfo, ID, P, HighNum, LowNum)
};

/// A medicine in the illustration book.
struct MedicineItemData {
    int ID = 0;
    int MedicineID = 0;
    std::string Name;
    std::string Desc;
    std::string Path;
};

} // namespace game
