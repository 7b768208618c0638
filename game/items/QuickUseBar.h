#pragma once

#include "game/records/Bags.h"
#include "game/records/GameProgressData.h"

// Which medicines and mushrooms lie on the four slots of the battle's quick-use bar. A slot names a kind of item; the
// units stay in the bag. Like Inventory, this class works on the saved game and keeps nothing of its own.
//
// The items that it returns are display copies whose `num` counts all units in the bag.

namespace game {

class QuickUseBar {
public:
    explicit QuickUseBar(GameProgressData& savedGame = *GameProgressData::Instance());

    /// Null for an empty slot, and for an entry that is no medicine or mushroom in the bag.
    ItemPointer ItemAt(int slot) const;
    /// Returns the kinds in the bag that are not on the bar, medicines before mushrooms.
    std::vector<ItemPointer> OtherItems() const;

    /// Empties the slots whose medicine or mushroom has left the bag.
    void ForgetMissingItems();
    /// Puts the kinds in the bag that are not on the bar on its free slots, as far as there are any.
    void FillFreeSlots();
    /// Replaces what the slot held.
    void Put(int slot, const BagItemData& item);
    void TakeOff(int slot);
    void Swap(int slot, int other);

    /// Takes one unit of a used item out of the bag. A mushroom counts towards its achievement.
    void Spend(const BagItemData& item);

private:
    ItemPointer DisplayCopy(int itemID) const;

    GameProgressData& savedGame_;
};

} // namespace game
