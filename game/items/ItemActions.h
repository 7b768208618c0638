#pragma once

#include "game/records/Bags.h"
#include "game/records/Roles.h"

// What the current role does with one of its items outside battle: wear it, take it off, drink it, eat it.
//
// Each operation takes the item object itself and looks up where it lies. If it is no longer there, the operation
// returns false and changes nothing, so a window that shows an old state cannot copy or lose an item.

namespace game {

/// Returns what the current role wears in the slot for a kind of equipment, or null.
std::shared_ptr<EquipmentData> WornItem(EnumType kind);
bool IsWorn(const BagItemData& item);

/// Swaps a piece of equipment in the bag with what is worn in its slot.
bool SwapEquipmentGrid(const ItemPointer& item);

/// The weapon, the clothes and the leg guard can only be swapped, never taken off.
bool CanTakeOff(EnumType kind);
/// Moves a worn item into the first empty cell of the bag. Returns false if there is none.
bool TakeOff(const ItemPointer& item);

/// Removes one unit from this stack of the bag, and empties its cell at 0.
bool UpdateNumAndCheckZero(const ItemPointer& item);
/// Heals up to the maximum HP. The medicine is spent even at full HP.
bool UseMedicine(const ItemPointer& item, PlayerInfo& player);
/// Raises the role's `hunger` value up to its maximum. The food is spent even when the role is full.
bool EatFood(const ItemPointer& item);

} // namespace game
