#pragma once

#include "game/compiler/TextTable.h"
#include "game/designdata/SheetColumns.h"

#include <map>

// A sheet on its way from the text table to the table file: every row has a text for every column of
// the row type, in its order, with percentages worked out and what may be left out filled in.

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
    /// None when the sheet has no such row.
    const Row* Find(std::string_view key) const;
    /// Where a cell stands in the text table. The column can be a part of one: "Usage.Name".
    std::string Place(const Row& row, std::string_view column) const;
};

using SourceSheets = std::map<std::string_view, SourceSheet>;

} // namespace game
