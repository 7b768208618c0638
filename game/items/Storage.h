#pragma once

#include "game/items/Prices.h"
#include "game/records/Bags.h"

// Moving items and coins between the current role's bag and the shared storage, and buying pages for either.

namespace game {

enum class BagType : int { BT_BAG, BT_STORAGE };
ENUM_NAMES(BagType, BT_BAG, BT_STORAGE)

/// Named after the window, where the storage is on the left: `MD_LEFT` stores, `MD_RIGHT` takes out.
enum class MoveDirection : int { MD_LEFT, MD_RIGHT };

/// Returns the most units that can move: the whole stack, but toward the bag no more than the carry limit allows.
int MovableCount(const BagItemData& item, MoveDirection direction);

enum class MoveResult { Moved, NothingToMove, NoRoom };

/// Moves up to `count` units of this very stack into one cell of the other side. An item that does not stack keeps
/// its identity.
MoveResult MoveItem(const ItemPointer& item, int count, MoveDirection direction);

int MovableCoins(MoveDirection direction);
/// Moves up to `count` coins between the purse and the storage's deposit.
void MoveCoins(int count, MoveDirection direction);

int PageCount(BagType place);
/// Returns the price of the next page, or nothing if the table sells no further one.
std::optional<Price> NextPagePrice(BagType place);
/// Pays for the next page and adds it. Only a storage page may be paid from the deposit.
bool BuyNextPage(BagType place);

} // namespace game
