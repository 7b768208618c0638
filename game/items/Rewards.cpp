/*
 * Stores a reward, or works out beforehand whether there is room for it. TakeReward acts at once
 * and reports where it failed, while the other functions only count cells and units, and HasRoom
 * turns their answer into a tip. Both ways respect the carry limit, beyond which units belong in
 * the storage.
 */
#include "game/items/Rewards.h"

#include "engine/base/Text.h"
#include "game/items/Inventory.h"
#include "game/records/GameNews.h"

#include <algorithm>

namespace game {

Intake TakeReward(const ItemPointer& item) {
    Inventory inventory;
    if (inventory.ExceedsCarryLimit(*item, item->num)) {
        inventory.PutWithinCarryLimit(*item, item->num);
        return Intake::Stored;
    }
    if (item->enumType == EnumType::StoryProp)
        return inventory.StoryBag().PutIntoOneCell(item) ? Intake::Stored : Intake::StoryBagFull;
    if (!inventory.Bag().PutIntoOneCell(item)) return Intake::BagFull;
    // Counted only once the bag has really taken the item.
    inventory.CountForBar(*item, item->num);
    return Intake::Stored;
}

int CellsNeeded(int itemID, int num) {
    const auto kind = GetEnumTypeByID(itemID);
    const ItemPointer item = kind ? NewItem(kind->category) : nullptr;
    if (!item) return 1;
    // Without this, the division below would round 0 units up to one cell.
    if (num < 1) return 0;
    // Rounds up: if a cell held 10 units, 10 would need one cell and 11 two. Items that don't
    // stack need a cell each.
    return item->stackable ? (num - 1) / ItemPlace::kStackLimit + 1 : num;
}

MissingRoom FindMissingRoom(long long cells) {
    const Inventory inventory;
    if (inventory.Bag().EmptyCells() < cells) return MissingRoom::Bag;
    if (inventory.Storage().EmptyCells() < cells) return MissingRoom::Storage;
    return MissingRoom::None;
}

MissingRoom FindMissingRoom(const BagItemData& item, int num) {
    const Inventory inventory;
    // An item without a carry limit may go to the bag entirely.
    const int forBag = std::min(num, inventory.CarryRoom(item).value_or(num));
    const int inBag = std::min(forBag, inventory.Bag().LeftSizeForBagItem(StackKind(item), item.stackable));
    const int inStorage = inventory.Storage().LeftSizeForBagItem(StackKind(item), item.stackable);
    if (inBag + inStorage >= num) return MissingRoom::None;
    // Take 10 units with carry room for 6. If the bag fits 4 and the storage 5, the bag is short;
    // if the bag fits all 6 and the storage 3, the storage is.
    return inBag < forBag ? MissingRoom::Bag : MissingRoom::Storage;
}

bool HasRoom(MissingRoom missing, std::string_view cells) {
    if (missing == MissingRoom::Bag) News().Tip.Raise(Format("背包空间不足，请至少留出{0}空位", cells));
    if (missing == MissingRoom::Storage) News().Tip.Raise(Format("存储箱空间不足，请至少留出{0}空位", cells));
    return missing == MissingRoom::None;
}

} // namespace game
