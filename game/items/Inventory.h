#pragma once

#include "game/items/ItemPlace.h"
#include "game/records/GameProgressData.h"

// The player's items: the current role's bag, the story bag and the storage that all roles share. All code looks for
// room, counts, adds and removes items through this class. It works on the saved game and has no state of its own.

namespace game {

class Inventory {
public:
    explicit Inventory(GameProgressData& savedGame = *GameProgressData::Instance()) : savedGame_(savedGame) {}

    ItemPlace Bag() const;
    ItemPlace StoryBag() const { return ItemPlace(savedGame_.StoryBagItems); }
    ItemPlace Storage() const { return ItemPlace(savedGame_.StorageItems.tabs); }

    /// Returns the carry limit of a medicine or mushroom, or nothing for other items and those without a buff.
    std::optional<int> HasLimit(const BagItemData& item) const;
    /// Returns how many more of the item the carry limit allows, whether or not the bag has room.
    std::optional<int> CarryRoom(const BagItemData& item) const;

    // Placing. These place copies, and return how many units found room.

    int PutBagItemsIntoBag(const BagItemData& item, int num);
    int PutBagItemsIntoStorage(const BagItemData& item, int num) { return Storage().Put(item, num); }

    /// Puts the object itself into the first empty cell of the bag. Returns false if there is none.
    bool PutIntoEmptyBagCell(const ItemPointer& item);

    /// Gives the player items: into the bag up to the carry limit, then into the storage. A tip tells what went there,
    /// or how many units found no room at all.
    void PutWithinCarryLimit(const BagItemData& item, int num);
    /// Whether so many more of the item would be over its carry limit.
    bool ExceedsCarryLimit(const BagItemData& item, int num) const;
    /// The same for a reward, whose equipment arrives purified.
    void PutRewardBagItemsIntoBagWithCheck(const ItemPointer& item, int num);

    // Removing. These return how many units were removed.

    int DecreaseItemsByID(int itemID, int num);
    int DecreaseStorageItemsByID(int itemID, int num) { return Storage().Remove(itemID, num); }
    void ClearBagCell(GridIndex grid);
    /// Removes exactly these objects. Those that are no longer in the place are skipped.
    void DeleteItems(std::span<const ItemPointer> items);
    void DeleteItemsInStorage(std::span<const ItemPointer> items);
    /// Removes one unit of a medicine or mushroom that was used.
    void UpdateBagDataForMedicineAndMushroom(int itemID) { DecreaseItemsByID(itemID, 1); }

    // Door keys are in the story bag. So is the watch, which these leave alone.

    bool HasKey(GlobalEnums::StoryPropType key) const;
    void DeleteAllKeys(GlobalEnums::StoryPropType key);
    void DeleteAllKeys();

    // Death, and the return to the hall, cost everything but purified equipment and materials.

    static bool IsKept(const BagItemData& item);
    static constexpr int kCurrentRole = -1;
    /// A lost weapon, leg guard or piece of clothing is replaced by a plain one.
    void DeleteUnpurifiedItems(int roleIdx = kCurrentRole);
    /// Returns the items that the current role would keep.
    std::vector<ItemPointer> CheckCanCarryItem() const;

    /// Gives the current role purified starter clothes, leg guard and weapon in those of the slots that are empty.
    void AddNewbieSuit();

    // Tidying packs each place separately.

    void PackUpBag();
    void PackUpStorage() { Storage().Tidy(); }

    /// Updates the quick-use bar's counts. Code that changes the cells of `Bag()` directly has to call it.
    void CountForBar(const BagItemData& item, int delta) const;

private:
    GameProgressData& savedGame_;
};

} // namespace game
