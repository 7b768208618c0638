/*
 * Rolls the contents of a box on the first call of Open and keeps them in itemList_. GenerateItems
 * finds the loot table by the kind of box and the current role's floor, turns its rates into
 * chances, lets the two Tune functions adjust them and draws one entry. A missing table or row
 * leaves the box empty.
 */
#include "game/exploration/scene/objects/TreasureBox.h"

#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Object.h"
#include "game/designdata/rows/FloorRows.h"
#include "game/items/ItemFactory.h"
#include "game/items/Loot.h"
#include "game/items/WeightedDraw.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(TreasureBox)

namespace {

/// Returns null for a kind of box without a loot table, and for a floor without a row in it.
const BoxLoot* LootOf(int box, int floor) {
    switch (box) {
    case EnumID::Box_TreasureBox_ID:
        return Item_Box42000::GetData(floor);
    case EnumID::Box_Chipbox_ID:
        return Item_Box42001::GetData(floor);
    case EnumID::Box_Chipbox1_ID:
        return Item_Box42002::GetData(floor);
    case EnumID::Box_GoldenBox_ID:
        return Item_Box42003::GetData(floor);
    case EnumID::Box_Guidebox_ID:
        return Item_Box42005::GetData(floor);
    default:
        return nullptr;
    }
}

} // namespace

GlobalEnums::BoxType TreasureBox::BoxType() const {
    // The enum counts from the first kind's design ID, which gives 0, so its order must match that
    // of the IDs.
    return GlobalEnums::BoxType(BoxEnum - EnumID::Box_TreasureBox_ID);
}

void TreasureBox::Open() {
    if (!closed_) return;
    closed_ = false;
    if (ClipPlayer* lid = Owner()->GetBelow<ClipPlayer>()) lid->Play("OpenTreasureBox");
    itemList_ = GenerateItems();
}

std::vector<ItemPointer> TreasureBox::GenerateItems() const {
    const BoxLoot* loot = LootOf(BoxEnum, GameProgressData::Instance()->CurrentRole()->curFloor);
    if (!loot || !loot->ItemRate) return {};

    const std::vector<int>& rates = *loot->ItemRate;
    std::vector<IDProbabilityPair> chances;
    // ItemRate alternates an item ID and its rate in percent, so a rate of 25 becomes 0.25. A last
    // ID without a rate is skipped.
    for (std::size_t i = 0; i + 1 < rates.size(); i += 2) chances.push_back({rates[i], float(rates[i + 1]) / 100});
    TuneEquipProbability(chances);
    TuneReturnCardProbability(chances);

    const int drawn = RandomAmongList(chances, true);
    const ItemPointer item = drawn < 0 ? nullptr : GenerateBagItemDataWithID(chances[drawn].ID);
    return item ? std::vector{item} : std::vector<ItemPointer>{};
}

} // namespace game
