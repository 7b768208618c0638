#include "game/items/ItemPlace.h"

#include "engine/base/Log.h"

#include <algorithm>

namespace game {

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
        return !item || (StackKind(*item) == kind && count <= kStackLimit - item->num);
    });
}

std::optional<GridIndex> ItemPlace::FindFirstItemByID(int itemID) const {
    return FindFirst([&](const BagItemData* item) { return item && item->ID == itemID; });
}

std::optional<GridIndex> ItemPlace::Find(const BagItemData& item) const {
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
    int left = EmptyCells() * kStackLimit;
    ForEachItem([&](const BagItemData& item) {
        if (StackKind(item) == kind) left += kStackLimit - item.num;
    });
    return left;
}

int ItemPlace::Put(const BagItemData& item, int num) {
    const int cellLimit = item.stackable ? kStackLimit : 1;
    int placed = 0;
    ForEachCell([&](ItemPointer& cell) {
        if (placed >= num) return;
        if (!cell) {
            cell = item.Clone();
            cell->num = 0;
        } else if (!item.stackable || StackKind(*cell) != StackKind(item)) {
            return;
        }
        const int added = std::clamp(cellLimit - cell->num, 0, num - placed);
        cell->num += added;
        placed += added;
    });
    return placed;
}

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
    if (cell->num > num)
        cell->num -= num;
    else
        cell.reset();
}

int ItemPlace::Remove(int itemID, int num) {
    int removed = 0;
    ForEachCell([&](ItemPointer& cell) {
        if (!cell || cell->ID != itemID || removed >= num) return;
        const int taken = std::min(cell->num, num - removed);
        removed += taken;
        cell->num -= taken;
        if (cell->num == 0) cell.reset();
    });
    return removed;
}

void ItemPlace::Tidy() {
    struct Stack {
        ItemPointer first;
        int total;
    };
    std::vector<ItemPointer> singles;
    std::vector<Stack> stacks;
    std::vector<Stack> mushrooms;

    ForEachCell([&](ItemPointer& cell) {
        if (!cell) return;
        ItemPointer item = std::move(cell);
        if (!item->stackable) return singles.push_back(std::move(item));
        std::vector<Stack>& group = item->enumType == EnumType::Mushroom ? mushrooms : stacks;
        const auto known =
            std::ranges::find(group, StackKind(*item), [](const Stack& s) { return StackKind(*s.first); });
        if (known != group.end())
            known->total += item->num;
        else
            group.push_back({item, item->num});
    });

    std::vector<ItemPointer> packed = std::move(singles);
    for (const std::vector<Stack>* group : {&stacks, &mushrooms})
        for (const Stack& stack : *group)
            for (int left = stack.total; left > 0; left -= kStackLimit) {
                packed.push_back(stack.first->Clone());
                packed.back()->num = std::min(left, kStackLimit);
            }

    auto next = packed.begin();
    ForEachCell([&](ItemPointer& cell) {
        if (next != packed.end()) cell = std::move(*next++);
    });
}

void ClampStackCount(BagItemData& item) {
    const int clamped = std::clamp(item.num, 1, ItemPlace::kStackLimit);
    if (clamped == item.num) return;
    Log::Warning("A stack of item {0} cannot hold {1} units; it now has {2}", item.ID, item.num, clamped);
    item.num = clamped;
}

} // namespace game
