/*
 * Rebuilds two sets of known items from what the current role wears, the bag, the story bag and
 * the storage, and then answers whether a given item is missing from them.
 */
#include "game/items/SeenItems.h"

#include "game/items/Inventory.h"

namespace game {

void SeenItems::MarkAllSeen() {
    // Clearing comes before the early return, so without a save or a current bag both sets end up
    // empty and IsNew() reports every non-null item as new.
    stackIDs_.clear();
    singles_.clear();
    GameProgressData* savedGame = GameProgressData::Instance();
    const BagData* bag = savedGame ? savedGame->CurrentBag() : nullptr;
    if (!bag) return;
    for (const auto& worn : WornBy(*bag)) MarkSeen(worn);
    const Inventory inventory(*savedGame);
    for (const ItemPlace& place : {inventory.Bag(), inventory.StoryBag(), inventory.Storage()})
        place.ForEachCell([this](const ItemPointer& item) { MarkSeen(item); });
}

void SeenItems::MarkSeen(const ItemPointer& item) {
    if (!item) return;
    if (item->stackable)
        stackIDs_.insert(item->ID);
    else
        singles_.insert(item);
}

bool SeenItems::IsNew(const ItemPointer& item) const {
    return item && !(item->stackable ? stackIDs_.contains(item->ID) : singles_.contains(item));
}

} // namespace game
