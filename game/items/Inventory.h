#pragma once

#include "game/items/ItemPlace.h"
#include "game/records/GameProgressData.h"

// The player's items: the current role's bag, the story bag and the storage that all roles share. All of
// the game looks for room, counts, adds and removes items through it. It keeps nothing of its own.

namespace game {

class Inventory {
public:
    explicit Inventory(GameProgressData& savedGame = *GameProgressData::Instance()) : savedGame_(savedGame) {}

    ItemPlace Bag() const;
    ItemPlace StoryBag() const { return ItemPlace(savedGame_.StoryBagItems); }
    ItemPlace Storage() const { return ItemPlace(savedGame_.StorageItems.tabs); }

    /// Returns the carry limit of a medicine or mushroom, or nothing for other items and those without a buff.
    std::optional<int> HasLimit(const BagItemData& item) const;
    /// How many more of the item the role may carry; room is another matter.
    std::optional<int> CarryRoom(const BagItemData& item) const;

    // Placing. Only copies are placed. Each tells how many units found room.

    int PutBagItemsIntoBag(const BagItemData& item, int num);
    int PutBagItemsIntoStorage(const BagItemData& item, int num) { return Storage().Put(item, num); }

    /// Puts the object itself into the first empty cell of the bag. Returns false if there is none.
    bool PutIntoEmptyBagCell(const ItemPointer& item);

    /// The rule for everything that a player is given: the bag up to the carry limit, then the storage. The
    /// player is told when the limit was reached, and how many units found no room at all.
    void PutWithinCarryLimit(const BagItemData& item, int num);
    /// Whether so many more of the item would be over its carry limit.
    bool ExceedsCarryLimit(const BagItemData& item, int num) const;
    /// A reward: equipment arrives purified.
    void PutRewardBagItemsIntoBagWithCheck(const ItemPointer& item, int num);

    // Removing. Each tells how many units there were to remove.

    int DecreaseItemsByID(int itemID, int num);
    int DecreaseStorageItemsByID(int itemID, int num) { return Storage().Remove(itemID, num); }
    void ClearBagCell(GridIndex grid);
    /// Throws these very objects away. Those that are no longer in the place are skipped.
    void DeleteItems(std::span<const ItemPointer> items);
    void DeleteItemsInStorage(std::span<const ItemPointer> items);
    /// One medicine or mushroom was used.
    void UpdateBagDataForMedicineAndMushroom(int itemID) { DecreaseItemsByID(itemID, 1); }

    // Keys lie in the story bag and open doors. The watch lies there, too, and stays.

    bool HasKey(GlobalEnums::StoryPropType key) const;
    void DeleteAllKeys(GlobalEnums::StoryPropType key);
    void DeleteAllKeys();

    // Death, and the return to the hall, cost everything but purified equipment and materials.

    static constexpr int kCurrentRole = -1;
    /// A lost weapon, leg guard or piece of clothing is replaced by a plain one.
    void DeleteUnpurifiedItems(int roleIdx = kCurrentRole);
    /// What the current role would keep.
    std::vector<ItemPointer> CheckCanCarryItem() const;

    /// Dresses the current role where it lacks clothes, leg guard or weapon, in what it never loses.
    void AddNewbieSuit();

    // Tidying packs each place for itself.

    void PackUpBag();
    void PackUpStorage() { Storage().Tidy(); }

    /// Keeps the quick-use bar in step. Code that changes the cells of `Bag()` itself has to call it.
    void CountForBar(const BagItemData& item, int delta) const;

private:
    GameProgressData& savedGame_;
};

} // namespace game
