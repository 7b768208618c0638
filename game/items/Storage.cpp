/*
 * Moves items and coins between the current role's side and the storage, and sells pages for
 * either, by working directly on the saved game. The helpers at the top turn a direction or a
 * place into references to the saved fields, so a write through them changes the save at once.
 * Each move first lowers the requested count to what can really go, and each purchase pays before
 * it adds.
 */
#include "game/items/Storage.h"

#include "game/designdata/rows/StoreRows.h"
#include "game/items/Inventory.h"
#include "game/records/GameNews.h"

#include <algorithm>
#include <limits>

namespace game {
namespace {

// Needs a save to exist, and so does every function here that goes through it.
GameProgressData& SavedGame() {
    return *GameProgressData::Instance();
}

struct CoinMove {
    int& from;
    int& to;
};

CoinMove CoinsOf(MoveDirection direction) {
    int& purse = SavedGame().CoinNum;
    int& deposit = SavedGame().StorageItems.coin_num;
    return direction == MoveDirection::MD_LEFT ? CoinMove{purse, deposit} : CoinMove{deposit, purse};
}

std::vector<BagTabData>& PagesOf(BagType place) {
    return place == BagType::BT_BAG ? SavedGame().CurrentBag()->tabs : SavedGame().StorageItems.tabs;
}

} // namespace

// Items

int MovableCount(const BagItemData& item, MoveDirection direction) {
    // Storing has no carry limit. Toward the bag, a stack of 30 with carry room for 12 gives 12,
    // and an item without a limit gives its whole stack.
    if (direction == MoveDirection::MD_LEFT) return item.num;
    return std::min(item.num, Inventory().CarryRoom(item).value_or(item.num));
}

MoveResult MoveItem(const ItemPointer& item, int count, MoveDirection direction) {
    Inventory inventory;
    const bool toBag = direction == MoveDirection::MD_RIGHT;
    ItemPlace source = toBag ? inventory.Storage() : inventory.Bag();
    ItemPlace target = toBag ? inventory.Bag() : inventory.Storage();
    const auto cell = source.Find(*item);
    count = std::min(count, MovableCount(*item, direction));
    if (!cell || count < 1) return MoveResult::NothingToMove;

    // A stack may move only in part, so a clone carries the moved units while the original object
    // stays behind with the rest.
    const ItemPointer moved = item->stackable ? item->Clone() : item;
    if (item->stackable) moved->num = count;
    // The target is filled before the source is touched, so NoRoom leaves the source as it was.
    if (!target.PutIntoOneCell(moved)) return MoveResult::NoRoom;
    inventory.CountForBar(*moved, toBag ? count : -count);
    source.TakeFromStack(*item, moved->num);
    return MoveResult::Moved;
}

// Coins

int MovableCoins(MoveDirection direction) {
    const auto [from, to] = CoinsOf(direction);
    // Keeps the receiving side from overflowing: if it is 10 below the largest int, only 10 coins
    // can move, however many there are. A negative balance counts as 0, or the subtraction itself
    // would overflow.
    const int room = std::numeric_limits<int>::max() - std::max(0, to);
    return std::clamp(from, 0, room);
}

void MoveCoins(int count, MoveDirection direction) {
    count = std::clamp(count, 0, MovableCoins(direction));
    // The names are bound to references inside CoinMove, so the two writes below reach the saved
    // balances.
    const auto [from, to] = CoinsOf(direction);
    from -= count;
    to += count;
    News().BalanceChanged.Raise();
}

// Pages

int PageCount(BagType place) {
    return int(PagesOf(place).size());
}

std::optional<Price> NextPagePrice(BagType place) {
    // Rows are keyed by the number of the page to be bought: with 3 pages owned, row 4 is read.
    const int page = PageCount(place) + 1;
    const PageCost* row = InAppPurchase_StorageTabCost::GetData(page);
    if (place == BagType::BT_BAG) row = InAppPurchase_BagTabCost::GetData(page);
    if (!row) return std::nullopt;
    return Price{row->CostDiamond == 1 ? CurrencyType::CT_DIAMOND : CurrencyType::CT_COIN, row->Price};
}

bool BuyNextPage(BagType place) {
    const std::optional<Price> price = NextPagePrice(place);
    const PayFrom from = place == BagType::BT_BAG ? PayFrom::Purse : PayFrom::PurseAndStorage;
    if (!price || !DecreaseCost(*price, from)) return false;
    PagesOf(place).emplace_back();
    return true;
}

} // namespace game
