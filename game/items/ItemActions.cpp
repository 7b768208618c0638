/*
 * Moves equipment between the bag and the worn slots, and spends medicine and food for their
 * effect. Wearing and taking off are the same exchange of a slot with a bag cell, which is empty
 * when something is taken off. Using an item first takes one unit from the bag and applies the
 * effect only if that worked. Apart from the query WornItem, the operations rely on a saved game
 * being loaded.
 */
#include "game/items/ItemActions.h"

#include "game/designdata/rows/ItemRows.h"
#include "game/items/Inventory.h"
#include "game/items/RoleStats.h"
#include "game/items/Talents.h"
#include "game/records/GameNews.h"

#include <algorithm>

namespace game {
namespace {

GameProgressData& SavedGame() {
    return *GameProgressData::Instance();
}

template <class Piece> void SwapWithSlot(std::shared_ptr<Piece>& slot, ItemPointer& cell) {
    // The cast is done before the slot is overwritten, and the old piece then lands in the cell.
    // The cell must be empty or hold a Piece: anything else casts to null and would be dropped by
    // the assignment.
    cell = std::exchange(slot, std::dynamic_pointer_cast<Piece>(cell));
}

/// Swaps a cell's content with the slot for a kind. Returns false if the kind has no slot.
bool SwapWithSlot(EnumType kind, ItemPointer& cell) {
    // Both callers have already found a cell in the current bag, so the pointer is not null here.
    BagData& bag = *SavedGame().CurrentBag();
    switch (kind) {
    case EnumType::Weapon:
        SwapWithSlot(bag.weapon, cell);
        break;
    case EnumType::Hat:
        SwapWithSlot(bag.hat, cell);
        break;
    case EnumType::Ring:
        SwapWithSlot(bag.ring, cell);
        break;
    case EnumType::Necklace:
        SwapWithSlot(bag.necklace, cell);
        break;
    case EnumType::Clothes:
        SwapWithSlot(bag.clothes, cell);
        break;
    case EnumType::HandGuard:
        SwapWithSlot(bag.handGuard, cell);
        break;
    case EnumType::LegGuard:
        SwapWithSlot(bag.legGuard, cell);
        break;
    case EnumType::Shoes:
        SwapWithSlot(bag.shoes, cell);
        break;
    default:
        return false;
    }
    // A kind without a slot has returned above, so listeners hear only of real exchanges.
    News().EquipmentChanged.Raise(SavedGame().CurrentRoleIdx);
    return true;
}

float EffectOf(const BagItemData& item) {
    const Medicine_Medicine* row = Medicine_Medicine::GetData(item.ID);
    // An item without a row has no effect, but a unit of it is still spent.
    return row ? row->Effect : 0;
}

} // namespace

std::shared_ptr<EquipmentData> WornItem(EnumType kind) {
    GameProgressData* savedGame = GameProgressData::Instance();
    const BagData* bag = savedGame ? savedGame->CurrentBag() : nullptr;
    if (!bag) return nullptr;
    for (const auto& worn : WornBy(*bag))
        if (worn && worn->enumType == kind) return worn;
    return nullptr;
}

bool IsWorn(const BagItemData& item) {
    // Addresses are compared, so a second piece with the same ID in the bag does not count as
    // worn.
    return WornItem(item.enumType).get() == &item;
}

bool SwapEquipmentGrid(const ItemPointer& item) {
    const ItemPlace bag = Inventory().Bag();
    const auto cell = bag.Find(*item);
    return cell && SwapWithSlot(item->enumType, bag.At(*cell));
}

bool CanTakeOff(EnumType kind) {
    return kind != EnumType::Weapon && kind != EnumType::Clothes && kind != EnumType::LegGuard;
}

bool TakeOff(const ItemPointer& item) {
    if (!IsWorn(*item) || !CanTakeOff(item->enumType)) return false;
    const ItemPlace bag = Inventory().Bag();
    const auto cell = bag.FindFirstEmptyGrid();
    // The exchange moves the cell's null into the slot. With a full bag it is not reached, and the
    // piece stays on.
    return cell && SwapWithSlot(item->enumType, bag.At(*cell));
}

bool UpdateNumAndCheckZero(const ItemPointer& item) {
    Inventory inventory;
    if (!inventory.Bag().Find(*item)) return false;
    // Counting comes first, because TakeFromStack may reset the cell, and `item` may be a
    // reference to that very pointer.
    inventory.CountForBar(*item, -1);
    inventory.Bag().TakeFromStack(*item, 1);
    return true;
}

bool UseMedicine(const ItemPointer& item, PlayerInfo& player) {
    // The effect is read before the last unit can take the item away with it.
    const float effect = EffectOf(*item);
    if (!UpdateNumAndCheckZero(item)) return false;
    SetHP(player, effect + float(player.curHP), float(player.deltaHP));
    return true;
}

bool EatFood(const ItemPointer& item) {
    const auto effect = static_cast<long long>(EffectOf(*item));
    if (!UpdateNumAndCheckZero(item)) return false;
    int& hunger = SavedGame().CurrentRole()->hunger;
    // The sum is formed in 64 bits, so a large effect cannot overflow before it is capped. With a
    // maximum of 100, hunger 90 and effect 25 give 100. Fractions of the effect were cut off
    // above, so 12.7 counts as 12.
    hunger = int(std::min<long long>(hunger + effect, TalentDataManager::Instance().GetValue(TalentType::TT_HUNGRY)));
    return true;
}

} // namespace game
