/*
 * Keeps the quick-use bar in the saved game, where a slot is either empty or names an item by kind
 * and ID. Whatever is shown is built afresh from the bag's counts, so a slot can outlast its item
 * and then yields null until ForgetMissingItems empties it. FillFreeSlots draws on the items that
 * OtherItems finds off the bar.
 */
#include "game/items/QuickUseBar.h"

#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"

#include <algorithm>

namespace game {

static bool IsUsedInBattle(EnumType kind) {
    return kind == EnumType::Medicine || kind == EnumType::Mushroom;
}

QuickUseBar::QuickUseBar(GameProgressData& savedGame) : savedGame_(savedGame) {
    // A save from elsewhere may have too few slots.
    if (savedGame_.PropBarDatas.size() < PROP_BAR_NUM) savedGame_.PropBarDatas.resize(PROP_BAR_NUM);
}

// Returns null unless the item is a medicine or mushroom that the bag counts. The copy is newly
// generated, so changing its number leaves the bag as it is.
ItemPointer QuickUseBar::DisplayCopy(int itemID) const {
    const auto kind = GetEnumTypeByID(itemID);
    const auto counted = savedGame_.bagItemCountDict.find(itemID);
    if (!kind || !IsUsedInBattle(kind->category) || counted == savedGame_.bagItemCountDict.end()) return nullptr;
    ItemPointer item = GenerateBagItemDataWithID(itemID, AvatarGender::MALE);
    item->num = counted->second;
    return item;
}

ItemPointer QuickUseBar::ItemAt(int slot) const {
    const std::optional<PropBarData>& entry = savedGame_.PropBarDatas[slot];
    return entry && IsUsedInBattle(EnumType(entry->enumType)) ? DisplayCopy(entry->ID) : nullptr;
}

std::vector<ItemPointer> QuickUseBar::OtherItems() const {
    // Only the bar's own slots count, even if the save has more. The constructor made sure that
    // there are at least so many.
    const auto slots = std::span(savedGame_.PropBarDatas).first(PROP_BAR_NUM);
    std::vector<ItemPointer> items;
    // The map is ordered by ID, and the IDs of medicines are below those of mushrooms.
    for (const auto& [itemID, count] : savedGame_.bagItemCountDict) {
        if (std::ranges::any_of(slots, [&](const auto& entry) { return entry && entry->ID == itemID; })) continue;
        if (ItemPointer item = DisplayCopy(itemID)) items.push_back(std::move(item));
    }
    return items;
}

void QuickUseBar::ForgetMissingItems() {
    // Entries of other kinds stay, although ItemAt shows them as empty.
    for (std::optional<PropBarData>& entry : savedGame_.PropBarDatas)
        if (entry && IsUsedInBattle(EnumType(entry->enumType)) && !savedGame_.bagItemCountDict.contains(entry->ID))
            entry.reset();
}

void QuickUseBar::FillFreeSlots() {
    // Listed once before any slot changes. Each item is then used at most once: with slots 1 and 3
    // free and three items left over, the first two are placed and the third stays off the bar.
    const std::vector<ItemPointer> others = OtherItems();
    auto next = others.begin();
    for (int slot = 0; slot < PROP_BAR_NUM && next != others.end(); ++slot)
        if (!savedGame_.PropBarDatas[slot]) Put(slot, **next++);
}

void QuickUseBar::Put(int slot, const BagItemData& item) {
    savedGame_.PropBarDatas[slot] = PropBarData{int(item.enumType), item.enumSubType, item.ID};
}

void QuickUseBar::TakeOff(int slot) {
    savedGame_.PropBarDatas[slot].reset();
}

// Either slot may be empty; the item then simply moves.
void QuickUseBar::Swap(int slot, int other) {
    std::swap(savedGame_.PropBarDatas[slot], savedGame_.PropBarDatas[other]);
}

void QuickUseBar::Spend(const BagItemData& item) {
    if (item.enumType == EnumType::Mushroom) savedGame_.AddAchievemntCount(AchievementFlag::AF_MUSHROOM_USE_TIME);
    Inventory(savedGame_).UpdateBagDataForMedicineAndMushroom(item.ID);
}

} // namespace game
