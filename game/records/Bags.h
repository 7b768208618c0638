#pragma once

#include "game/records/Items.h"

// Where items are kept, and the small records that promise items to come.

namespace game {

using ItemPointer = std::shared_ptr<BagItemData>;

/// One page of cells. An empty cell holds none.
struct BagTabData {
    static constexpr int BAG_TAB_ROW_NUM = 6;
    static constexpr int BAG_TAB_COL_NUM = 4;
    using Row = std::array<ItemPointer, BAG_TAB_COL_NUM>;

    std::array<Row, BAG_TAB_ROW_NUM> grids;

    FIELDS(BagTabData, grids)
};

/// What one role wears and carries. An empty slot holds none.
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

/// The gear of a dead role. A slot that was empty holds none.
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

    /// From "ID:P,Low,High"; none for "None" and for texts of another shape.
    static std::optional<DropItemInfo> ToDropItemInfo(std::string_view text);
    /// From several such texts joined by "|". Those that give none are left out.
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
