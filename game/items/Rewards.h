#pragma once

#include "game/records/Bags.h"

#include <string_view>

// Where an item goes that the player finds or wins, and how many free cells rewards need.
//
//     if (TakeReward(item) == Intake::BagFull) AskToMakeRoom(item);
//
// Callers that cannot ask the player (mail, sign-in, the wheel, achievements) check the room before they commit:
//
//     if (HasRoom(FindMissingRoom(CellsNeeded(id, num))))
//         Inventory().PutRewardBagItemsIntoBagWithCheck(GenerateBagItemDataWithID(id), num);

namespace game {

enum class Intake { Stored, BagFull, StoryBagFull };

/// Stores all `num` units of the item in one cell of the bag, or of the story bag for a story prop. If no cell
/// takes them, nothing changes. Units over the carry limit go to the storage with a tip, which counts as stored.
Intake TakeReward(const ItemPointer& item);

/// Returns how many empty cells `num` units of a reward fill. An ID that is no item (a currency) counts as one.
int CellsNeeded(int itemID, int num);

enum class MissingRoom { None, Bag, Storage };

/// Returns the first of bag and storage that has fewer empty cells than this. Both need them, because units over
/// the carry limit go on to the storage.
MissingRoom FindMissingRoom(long long cells);
/// Returns None exactly if `PutRewardBagItemsIntoBagWithCheck` finds room for all `num` units of the item, and
/// otherwise where a free cell is missing.
MissingRoom FindMissingRoom(const BagItemData& item, int num);
/// Returns whether no room is missing. Otherwise a tip says where it is, and how many free cells are needed. `cells` is
/// that number as the tip words it, such as "3个".
bool HasRoom(MissingRoom missing, std::string_view cells = "一个");

} // namespace game
