#pragma once

#include "game/compiler/TextTable.h"
#include "game/designdata/SheetColumns.h"

#include <map>

// A compiled sheet before it is written to the table file. Every row has a text for each column of the row type, in
// that order, with percentages converted and defaults filled in.

namespace game {

struct SourceSheet {
    struct Row {
        std::vector<std::string> cells;
        const TextTable::Line* line;
    };

    std::string_view name;
    Columns columns;
    TextTable table;
    std::vector<Row> rows;

    int ColumnAt(std::string_view column) const;
    const std::string& Cell(const Row& row, std::string_view column) const { return row.cells[ColumnAt(column)]; }
    /// Returns null if the sheet has no such row.
    const Row* Find(std::string_view key) const;
    /// Returns a cell's location in the text table, for error messages. The column may be a member, like "Usage.Name".
    std::string Place(const Row& row, std::string_view column) const;
};

using SourceSheets = std::map<std::string_view, SourceSheet>;

} // namespace game
