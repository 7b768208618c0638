/*
 * Searches, fills, empties and packs a grid of item cells in place. Searches that stop at the
 * first hit go through FindFirst, while totals and bulk changes walk all cells with ForEachCell.
 * The view owns no cells, so even its const methods can change the container behind it. Nothing
 * here updates the quick-use bar or knows of carry limits; callers see to both.
 */
#include "game/items/ItemPlace.h"

#include "engine/base/Log.h"

#include <algorithm>

namespace game {

// Empty cells are passed to `matches` as null, so each condition has to deal with null itself.
template <class Matches> std::optional<GridIndex> ItemPlace::FindFirst(Matches matches) const {
    for (int tab = 0; tab < int(tabs_.size()); ++tab)
        for (int row = 0; row < BagTabData::BAG_TAB_ROW_NUM; ++row)
            for (int col = 0; col < BagTabData::BAG_TAB_COL_NUM; ++col)
                if (matches(tabs_[tab].grids[row][col].get())) return GridIndex{tab, row, col};
    return std::nullopt;
}

std::optional<GridIndex> ItemPlace::FindFirstEmptyGrid() const {
    return FindFirst([](const BagItemData* item) { return !item; });
}

std::optional<GridIndex> ItemPlace::FindFirstStackableEmptyGrid(StackKind kind, int count) const {
    return FindFirst([&](const BagItemData* item) {
        // Written as a subtraction from the limit: a stack of 95 takes 4 more units but not 5. An
        // empty cell is accepted whatever the count is.
        return !item || (StackKind(*item) == kind && count <= kStackLimit - item->num);
    });
}

std::optional<GridIndex> ItemPlace::FindFirstItemByID(int itemID) const {
    return FindFirst([&](const BagItemData* item) { return item && item->ID == itemID; });
}

std::optional<GridIndex> ItemPlace::Find(const BagItemData& item) const {
    // Addresses are compared, so an equal item or a clone is not found.
    return FindFirst([&](const BagItemData* inCell) { return inCell == &item; });
}

int ItemPlace::EmptyCells() const {
    int empty = 0;
    ForEachCell([&](const ItemPointer& cell) { empty += !cell; });
    return empty;
}

int ItemPlace::GetTotalNum(int itemID) const {
    int total = 0;
    ForEachItem([&](const BagItemData& item) {
        if (item.ID == itemID) total += item.num;
    });
    return total;
}

int ItemPlace::LeftSizeForBagItem(StackKind kind, bool stackable) const {
    if (!stackable) return EmptyCells();
    // Example: two empty cells and one stack of 90 of the kind leave room for 2 * 99 + 9 = 207
    // units.
    int left = EmptyCells() * kStackLimit;
    ForEachItem([&](const BagItemData& item) {
        if (StackKind(item) == kind) left += kStackLimit - item.num;
    });
    return left;
}

// Fills cells in a single pass, so an empty cell that lies before a partly filled stack is used
// first. 120 stackable units in an empty place become stacks of 99 and 21; items that do not stack
// take a cell each. The count of `item` itself plays no part.
int ItemPlace::Put(const BagItemData& item, int num) {
    const int cellLimit = item.stackable ? kStackLimit : 1;
    int placed = 0;
    ForEachCell([&](ItemPointer& cell) {
        // Checked before a clone is made, so no cell is left with 0 units, and a `num` of 0 or
        // less changes nothing.
        if (placed >= num) return;
        if (!cell) {
            cell = item.Clone();
            // The clone brings the source's count along; it starts from 0 so that the code below
            // can treat new and existing stacks alike.
            cell->num = 0;
        } else if (!item.stackable || StackKind(*cell) != StackKind(item)) {
            return;
        }
        // A stack of 95 with 10 units left to place takes 4. The lower bound gives 0 for a cell
        // that is already over the limit, and the upper bound is positive because of the check
        // above.
        const int added = std::clamp(cellLimit - cell->num, 0, num - placed);
        cell->num += added;
        placed += added;
    });
    return placed;
}

// The units are never split between cells. After a merge the passed object is not in the place, so
// Find will not return it; in an empty cell it is stored itself, shared with the caller.
bool ItemPlace::PutIntoOneCell(const ItemPointer& item) const {
    const auto found =
        item->stackable ? FindFirstStackableEmptyGrid(StackKind(*item), item->num) : FindFirstEmptyGrid();
    if (!found) return false;
    ItemPointer& cell = At(*found);
    if (cell)
        cell->num += item->num;
    else
        cell = item;
    return true;
}

void ItemPlace::TakeFromStack(const BagItemData& stack, int num) const {
    const auto found = Find(stack);
    if (!found) return;
    ItemPointer& cell = At(*found);
    // Asking for as many units as there are, or more, empties the cell, so no stack of 0 remains.
    if (cell->num > num)
        cell->num -= num;
    else
        cell.reset();
}

int ItemPlace::Remove(int itemID, int num) {
    int removed = 0;
    ForEachCell([&](ItemPointer& cell) {
        // Removal runs through the stacks in cell order until enough are gone. Taking 40 from
        // stacks of 30 and 50 empties the first and leaves 40 in the second. If there are too few
        // units, all of them go and the result is smaller than `num`.
        if (!cell || cell->ID != itemID || removed >= num) return;
        const int taken = std::min(cell->num, num - removed);
        removed += taken;
        cell->num -= taken;
        if (cell->num == 0) cell.reset();
    });
    return removed;
}

namespace {

/// All units of one kind of stackable item.
struct Pile {
    // Serves as the model that the packed stacks are cloned from.
    ItemPointer first;
    int total;
};

void AddToPiles(std::vector<Pile>& piles, const ItemPointer& item) {
    // Piles keep the order in which their kinds first appear, which becomes their order after
    // tidying.
    const auto known =
        std::ranges::find(piles, StackKind(*item), [](const Pile& pile) { return StackKind(*pile.first); });
    if (known != piles.end())
        known->total += item->num;
    else
        piles.push_back({item, item->num});
}

void AppendAsStacks(std::vector<ItemPointer>& cells, const std::vector<Pile>& piles) {
    for (const Pile& pile : piles)
        for (int left = pile.total; left > 0; left -= ItemPlace::kStackLimit) {
            cells.push_back(pile.first->Clone());
            cells.back()->num = std::min(left, ItemPlace::kStackLimit);
        }
}

} // namespace

// Everything is taken out before anything is written back. If no stack was over the limit, merging
// needs no more cells than before, so all items fit again. Single items keep their objects, but
// stacks are replaced by clones, so pointers to the old stacks are no longer found by Find.
void ItemPlace::Tidy() {
    std::vector<ItemPointer> packed;
    std::vector<Pile> others, mushrooms;
    ForEachCell([&](ItemPointer& cell) {
        if (!cell) return;
        ItemPointer item = std::move(cell);
        if (!item->stackable) return packed.push_back(std::move(item));
        AddToPiles(item->enumType == EnumType::Mushroom ? mushrooms : others, item);
    });
    AppendAsStacks(packed, others);
    AppendAsStacks(packed, mushrooms);

    auto next = packed.begin();
    ForEachCell([&](ItemPointer& cell) {
        // The first pass emptied all cells, so those past the last packed item stay empty.
        if (next != packed.end()) cell = std::move(*next++);
    });
}

void ClampStackCount(BagItemData& item) {
    // The lower bound is 1, so a count of 0 or less becomes a single unit instead of an empty
    // stack.
    const int clamped = std::clamp(item.num, 1, ItemPlace::kStackLimit);
    if (clamped == item.num) return;
    Log::Warning("A stack of item {0} cannot hold {1} units; it now has {2}", item.ID, item.num, clamped);
    item.num = clamped;
}

} // namespace game
