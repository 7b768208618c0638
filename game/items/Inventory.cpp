/*
 * Changes what the player carries and keeps the quick-use bar's counts in step with the bag. The
 * work on cells is left to ItemPlace views, made afresh for each call; this code adds the carry
 * limit, the tips and the rules of death. Gains go through PutWithinCarryLimit, which tries the
 * bag first and then the storage. The bar follows the current role's bag alone, so changes to the
 * storage, the story bag or another role's bag do not touch it.
 */
#include "game/items/Inventory.h"

#include "engine/base/Text.h"
#include "game/designdata/Localization.h"
#include "game/items/ItemFactory.h"
#include "game/items/Talents.h"
#include "game/records/GameNews.h"

#include <algorithm>

namespace game {
namespace {

bool IsMedicineOrMushroom(const BagItemData& item) {
    return item.enumType == EnumType::Medicine || item.enumType == EnumType::Mushroom;
}

bool IsKey(const BagItemData& item, GlobalEnums::StoryPropType key) {
    return StackKind(item) == StackKind(EnumType::StoryProp, int(key));
}

} // namespace

// Without a current bag the view has no pages: searches find nothing, totals are 0 and Put places
// 0, so callers need no check of their own.
ItemPlace Inventory::Bag() const {
    BagData* bag = savedGame_.CurrentBag();
    return ItemPlace(bag ? std::span(bag->tabs) : std::span<BagTabData>());
}

// The carry limit

std::optional<int> Inventory::HasLimit(const BagItemData& item) const {
    const BuffInfo* buff = FindBuff(item);
    if (!buff) return std::nullopt;
    const int limit = TalentDataManager::Instance().GetValue(savedGame_.CurrentRoleIdx, buff->NumLimitType);
    // A negative talent value means that there is no limit, while 0 is a real limit that forbids
    // carrying the item.
    return limit < 0 ? std::nullopt : std::optional(limit);
}

std::optional<int> Inventory::CarryRoom(const BagItemData& item) const {
    const std::optional<int> limit = HasLimit(item);
    // The bag can already hold more than the limit, since PutBagItemsIntoBag and
    // PutIntoEmptyBagCell do not check it. With a limit of 5 and 7 in the bag the room is
    // therefore 0, not -2. Units in the storage do not count.
    return limit ? std::optional(std::max(0, *limit - Bag().GetTotalNum(item.ID))) : std::nullopt;
}

bool Inventory::ExceedsCarryLimit(const BagItemData& item, int num) const {
    const std::optional<int> room = CarryRoom(item);
    return room && num > *room;
}

void Inventory::PutWithinCarryLimit(const BagItemData& item, int num) {
    // Without a limit, value_or(num) lets everything through. Example: 10 units with carry room
    // for 4 and enough cells put 4 into the bag and offer 6 to the storage; if that takes 5, 1 is
    // lost. Units that the bag has no cell for go to the storage in the same way.
    const int allowed = std::min(num, CarryRoom(item).value_or(num));
    const int inBag = PutBagItemsIntoBag(item, allowed);
    const int inStorage = PutBagItemsIntoStorage(item, num - inBag);
    const int lost = num - inBag - inStorage;
    // Only one tip is raised, and a loss takes precedence over the news that something went into
    // the storage.
    if (lost > 0)
        News().Tip.Raise(Format(Localization::TEXT_STORAGENOTENOUGH(), lost));
    else if (inStorage > 0)
        News().Tip.Raise(Localization::TEXT_ITEMNUMLIMITREACHED());
}

void Inventory::PutRewardBagItemsIntoBagWithCheck(const ItemPointer& item, int num) {
    if (!item) return;
    // The flag is set on the caller's own object, before copies of it are placed.
    if (auto* equipment = dynamic_cast<EquipmentData*>(item.get())) equipment->Purified = true;
    PutWithinCarryLimit(*item, num);
}

// Placing and removing

int Inventory::PutBagItemsIntoBag(const BagItemData& item, int num) {
    const int placed = Bag().Put(item, num);
    // The bar gets the number that found room, which can be less than `num`.
    CountForBar(item, placed);
    return placed;
}

// The cell shares the object with the caller, so a later Find with it succeeds. The whole count
// goes into one cell, and the carry limit is not applied.
bool Inventory::PutIntoEmptyBagCell(const ItemPointer& item) {
    const auto cell = Bag().FindFirstEmptyGrid();
    if (!cell) return false;
    Bag().At(*cell) = item;
    CountForBar(*item, item->num);
    return true;
}

int Inventory::DecreaseItemsByID(int itemID, int num) {
    const int removed = Bag().Remove(itemID, num);
    // Only the ID is known here, so the bar is told for every kind of item, without the filter in
    // CountForBar.
    savedGame_.UpdatePropBarDataForMedicineAndMushroom(itemID, -removed);
    return removed;
}

void Inventory::ClearBagCell(GridIndex grid) {
    // Moving the pointer out empties the cell, yet keeps the item alive long enough to read its
    // kind and count.
    ItemPointer item = std::move(Bag().At(grid));
    if (item) CountForBar(*item, -item->num);
}

// The pointers must not be null. Each object is looked up again by identity, so an equal item in
// another cell stays.
void Inventory::DeleteItems(std::span<const ItemPointer> items) {
    for (const ItemPointer& item : items)
        if (const auto cell = Bag().Find(*item)) ClearBagCell(*cell);
}

void Inventory::DeleteItemsInStorage(std::span<const ItemPointer> items) {
    // Taking the stack's own full count empties its cell.
    for (const ItemPointer& item : items) Storage().TakeFromStack(*item, item->num);
}

void Inventory::CountForBar(const BagItemData& item, int delta) const {
    if (IsMedicineOrMushroom(item)) savedGame_.UpdatePropBarDataForMedicineAndMushroom(item.ID, delta);
}

// Keys

bool Inventory::HasKey(GlobalEnums::StoryPropType key) const {
    bool found = false;
    StoryBag().ForEachItem([&](const BagItemData& item) { found |= IsKey(item, key); });
    return found;
}

void Inventory::DeleteAllKeys(GlobalEnums::StoryPropType key) {
    StoryBag().RemoveIf([&](const BagItemData& item) { return IsKey(item, key); });
}

void Inventory::DeleteAllKeys() {
    DeleteAllKeys(GlobalEnums::StoryPropType::ElevatorKeyStoryProp);
    DeleteAllKeys(GlobalEnums::StoryPropType::BoxKeyStoryProp);
}

// Losses on death

bool Inventory::IsKept(const BagItemData& item) {
    // For equipment only the flag decides; for everything else only the kind does.
    const auto* equipment = dynamic_cast<const EquipmentData*>(&item);
    return equipment ? equipment->Purified : item.enumType == EnumType::Material;
}

/// Creates a purified piece of equipment, puts it into the slot and updates the role's look.
template <class Piece>
static void Wear(int itemID, std::shared_ptr<Piece>& slot, AvatarGender wearer, AvatarAttachmentAttribute& look) {
    // The ID must name an item of type Piece, because the cast gives null for another type and the
    // next line uses the result.
    slot = std::dynamic_pointer_cast<Piece>(GenerateBagItemDataWithID(itemID, wearer));
    slot->Purified = true;
    look.Path = slot->AvatarPath;
}

void Inventory::DeleteUnpurifiedItems(int roleIdx) {
    // The placeholder is resolved first, because the index is compared with the current role's and
    // sent with the news below.
    if (roleIdx == kCurrentRole) roleIdx = savedGame_.CurrentRoleIdx;
    RoleData* role = savedGame_.FindRole(roleIdx);
    BagData* bag = savedGame_.FindBag(roleIdx);
    if (!role || !bag) return;

    const auto drop = [](auto& slot) {
        if (slot && !slot->Purified) slot.reset();
    };
    const auto replace = [&](auto& slot, AvatarAttachmentAttribute& look) {
        // A default-constructed piece of the slot's type supplies the ID of the plain replacement.
        // A slot that was already empty stays empty. Since the replacement is purified, a second
        // call leaves it in place.
        if (slot && !slot->Purified) Wear(std::decay_t<decltype(*slot)>().ID, slot, role->gender, look);
    };
    drop(bag->hat);
    drop(bag->necklace);
    drop(bag->ring);
    drop(bag->handGuard);
    drop(bag->shoes);
    replace(bag->legGuard, role->avatarData.Trousers);
    replace(bag->weapon, role->avatarData.Weapon);
    replace(bag->clothes, role->avatarData.Clothes);
    News().EquipmentChanged.Raise(roleIdx);

    const bool isCurrent = roleIdx == savedGame_.CurrentRoleIdx;
    // RemoveIf asks once for each filled cell, just before emptying it, so each lost stack is
    // taken off the bar exactly once.
    ItemPlace(bag->tabs).RemoveIf([&](const BagItemData& item) {
        if (IsKept(item)) return false;
        if (isCurrent) CountForBar(item, -item.num);
        return true;
    });
}

// Worn pieces come first, then the bag in cell order. The pointers are shared with the slots and
// cells, not copied. Nothing is removed, and the plain replacements that DeleteUnpurifiedItems
// would create are not included.
std::vector<ItemPointer> Inventory::CheckCanCarryItem() const {
    std::vector<ItemPointer> kept;
    const auto keep = [&](const ItemPointer& item) {
        if (item && IsKept(*item)) kept.push_back(item);
    };
    if (const BagData* bag = savedGame_.CurrentBag())
        for (const auto& worn : WornBy(*bag)) keep(worn);
    Bag().ForEachCell(keep);
    return kept;
}

void Inventory::AddNewbieSuit() {
    RoleData* role = savedGame_.CurrentRole();
    BagData* bag = savedGame_.CurrentBag();
    if (!role || !bag) return;
    const auto fill = [&](int itemID, auto& slot, AvatarAttachmentAttribute& look) {
        // A worn piece stays even if it is unpurified; only a null slot is filled.
        if (!slot) Wear(itemID, slot, role->gender, look);
    };
    fill(EnumID::Clothes_PetitBerry_ID, bag->clothes, role->avatarData.Clothes);
    fill(EnumID::LegGuard_Pants_ID, bag->legGuard, role->avatarData.Trousers);
    fill(EnumID::Weapon_TeachingBrassknuckles_ID, bag->weapon, role->avatarData.Weapon);
}

void Inventory::PackUpBag() {
    StoryBag().Tidy();
    Bag().Tidy();
}

} // namespace game
