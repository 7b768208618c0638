#pragma once

#include "game/records/Bags.h"

#include <span>

// A view of a container of items: a list of pages, each a grid of cells. Cells are always visited page by page and row
// by row, and the first that fits is taken.
//
// Stacking, room and tidying go by the kind of an item; counting, finding and removing go by its ID.

namespace game {

struct GridIndex {
    int tab = -1;
    int row = -1;
    int col = -1;

    bool operator==(const GridIndex&) const = default;
};

/// Items of one kind share a stack.
struct StackKind {
    EnumType type;
    int subType;

    explicit StackKind(const BagItemData& item) : type(item.enumType), subType(item.enumSubType) {}
    StackKind(EnumType type, int subType) : type(type), subType(subType) {}

    bool operator==(const StackKind&) const = default;
};

class ItemPlace {
public:
    static constexpr int kStackLimit = 99;

    explicit ItemPlace(std::span<BagTabData> tabs) : tabs_(tabs) {}
    explicit ItemPlace(BagTabData& tab) : tabs_(&tab, 1) {}

    ItemPointer& At(GridIndex grid) const { return tabs_[grid.tab].grids[grid.row][grid.col]; }

    std::optional<GridIndex> FindFirstEmptyGrid() const;
    /// Returns a cell that takes all the units at once: an empty one, or a stack of the kind with enough room.
    std::optional<GridIndex> FindFirstStackableEmptyGrid(StackKind kind, int count) const;
    std::optional<GridIndex> FindFirstItemByID(int itemID) const;
    /// Returns the cell that holds this very object.
    std::optional<GridIndex> Find(const BagItemData& item) const;

    int GetTotalNum(int itemID) const;
    int EmptyCells() const;
    /// Returns how many more units of the kind fit.
    int LeftSizeForBagItem(StackKind kind, bool stackable) const;

    /// Places copies of the item, and returns how many units found room.
    int Put(const BagItemData& item, int num);
    /// Adds all units to the first stack that takes them, or puts the object itself into an earlier empty cell.
    /// Returns false if there is neither.
    bool PutIntoOneCell(const ItemPointer& item) const;
    /// Takes units from exactly this stack, and empties its cell when none are left.
    void TakeFromStack(const BagItemData& stack, int num) const;
    /// Returns how many units were removed.
    int Remove(int itemID, int num);
    /// Empties the cells whose items match.
    template <class Matches> void RemoveIf(Matches matches) {
        ForEachCell([&](ItemPointer& cell) {
            if (cell && matches(*cell)) cell.reset();
        });
    }

    /// Packs the items to the front and merges the stacks: single items first, mushrooms last.
    void Tidy();

    template <class Action> void ForEachCell(Action action) const {
        for (BagTabData& tab : tabs_)
            for (ItemRow& row : tab.grids)
                for (ItemPointer& cell : row) action(cell);
    }
    template <class Action> void ForEachItem(Action action) const {
        ForEachCell([&](const ItemPointer& cell) {
            if (cell) action(*cell);
        });
    }

private:
    template <class Matches> std::optional<GridIndex> FindFirst(Matches matches) const;

    std::span<BagTabData> tabs_;
};

/// Brings a count that came from a file or from the server into the range of a stack, and logs if it was outside.
void ClampStackCount(BagItemData& item);

} // namespace game
