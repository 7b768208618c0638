/*
 * Opens boxes and draws their contents. Open asks the concrete box for the loot row of the current
 * role's floor, turns the row into chances, and keeps the result for ItemList. A missing row or a
 * draw without a result leaves the box empty.
 */
#include "game/exploration/scene/objects/Boxes.h"

#include "engine/base/Log.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Object.h"
#include "game/designdata/rows/FloorRows.h"
#include "game/items/ItemFactory.h"
#include "game/items/Loot.h"
#include "game/items/WeightedDraw.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(TreasureBox, ChipBox, ChipBox1, GoldenBox, CoinBag)

void IBox::Do() {
    Log::Info("TreasureBox");
}

// The type is the distance from the common box's ID, so the box IDs must run in the same order as
// the BoxType values.
GlobalEnums::BoxType IBox::BoxType() const {
    return GlobalEnums::BoxType(ID() - EnumID::Box_TreasureBox_ID);
}

void IBox::Open() {
    if (!closed_) return;
    closed_ = false;
    if (ClipPlayer* lid = Owner()->GetBelow<ClipPlayer>()) lid->Play("OpenTreasureBox");
    itemList_ = GenerateItems();
}

std::vector<ItemPointer> IBox::GenerateItems() const {
    const BoxLoot* loot = LootOn(GameProgressData::Instance()->CurrentRole()->curFloor);
    if (!loot || !loot->ItemRate) return {};

    const std::vector<int>& rates = *loot->ItemRate;
    std::vector<IDProbabilityPair> chances;
    // The rates alternate between an ID and a percentage: 7, 50 becomes ID 7 with chance 0.5. A
    // last number without a partner is ignored.
    for (std::size_t i = 0; i + 1 < rates.size(); i += 2) chances.push_back({rates[i], float(rates[i + 1]) / 100});
    TuneEquipProbability(chances);
    TuneReturnCardProbability(chances);

    const int drawn = RandomAmongList(chances, true);
    // A negative index means that nothing was drawn.
    const ItemPointer item = drawn < 0 ? nullptr : GenerateBagItemDataWithID(chances[drawn].ID);
    return item ? std::vector{item} : std::vector<ItemPointer>{};
}

// The loot tables

const BoxLoot* TreasureBox::LootOn(int floor) const {
    if (BoxEnum == EnumID::Box_Guidebox_ID) return Item_Box42005::GetData(floor);
    return BoxEnum == EnumID::Box_TreasureBox_ID ? Item_Box42000::GetData(floor) : nullptr;
}

const BoxLoot* ChipBox::LootOn(int floor) const {
    return Item_Box42001::GetData(floor);
}

const BoxLoot* ChipBox1::LootOn(int floor) const {
    return Item_Box42002::GetData(floor);
}

const BoxLoot* GoldenBox::LootOn(int floor) const {
    return Item_Box42003::GetData(floor);
}

} // namespace game
