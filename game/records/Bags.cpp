/*
 * Reads saved item pages from JSON and monster drops from table text. Grid reading goes from rows
 * to cells, and each cell's kind decides which item object is made before its fields are read into
 * it. An oversized list ends the read with an exception, while an unknown item or a bad drop costs
 * only that one entry.
 */
#include "game/records/Bags.h"

#include "engine/base/Log.h"

using namespace game;

// Throws before anything is stored, because the caller uses the result as the bound for indexing
// fixed-size arrays.
static int CheckedSize(const Json& list, int most) {
    const std::size_t size = JsonListSize(list);
    if (size > std::size_t(most)) throw JsonError(Format("expected at most {0} values, found {1}", most, size));
    return int(size);
}

static ItemPointer ReadCell(const Json& cell, int row, int col) {
    if (IsNull(cell)) return nullptr;
    const EnumType kind = ItemKindIn(cell);
    ItemPointer item = NewItem(kind);
    if (item)
        ValueOps<BagItemData>::Read(*item, cell);
    else
        Log::Warning("[{0}, {1}] Unknown type:{2}", row, col, EnumName(kind));
    return item;
}

// Null cells clear their place. Rows or cells beyond the end of a shorter list keep what the grid
// held before.
void engine::ValueOps<ItemGrid>::Read(ItemGrid& grid, const Json& from) {
    const int rows = CheckedSize(from, BagTabData::BAG_TAB_ROW_NUM);
    for (int row = 0; row < rows; ++row) {
        const Json& cells = JsonElement(from, row);
        const int cols = CheckedSize(cells, BagTabData::BAG_TAB_COL_NUM);
        for (int col = 0; col < cols; ++col) grid[row][col] = ReadCell(JsonElement(cells, col), row, col);
    }
}

namespace game {

// Monster drops, as written in the design tables

std::optional<DropItemInfo> DropItemInfo::ToDropItemInfo(std::string_view text) {
    // This and the two shape checks below fail silently; only text of the right shape with an
    // unreadable number is logged.
    if (text.find("None") != text.npos) return std::nullopt;
    const auto parts = Split(text, ':');
    if (parts.size() != 2) return std::nullopt;
    const auto numbers = Split(parts[1], ',');
    if (numbers.size() != 3) return std::nullopt;

    const auto itemID = ParseNumber<int>(parts[0]);
    const auto chance = ParseNumber<float>(numbers[0]);
    const auto lowest = ParseNumber<int>(numbers[1]);
    const auto highest = ParseNumber<int>(numbers[2]);
    if (!itemID || !chance || !lowest || !highest) {
        Log::Error("A drop must read ID:chance,lowest,highest, not {0}", text);
        return std::nullopt;
    }
    // The text gives the low number first, the record the high one: "60001:0.5,1,3" becomes ID
    // 60001, P 0.5, HighNum 3, LowNum 1.
    return DropItemInfo{*itemID, *chance, *highest, *lowest};
}

std::vector<DropItemInfo> DropItemInfo::ToDropItemInfos(std::string_view text) {
    std::vector<DropItemInfo> drops;
    for (const std::string& part : Split(text, '|'))
        if (const auto drop = ToDropItemInfo(part)) drops.push_back(*drop);
    return drops;
}

} // namespace game
