#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

// A table as people write it, in a spreadsheet or an editor: cells separated by tabs, a header line
// with the names of the columns, then one line a row.
//
// A cell that starts with a double quote ends with the next single one; inside, "" is a quote. That is
// how spreadsheets save cells that hold quotes.

namespace game {

struct TextTable {
    struct Line {
        int number = 0;
        std::vector<std::string> cells;
    };

    std::string file;
    std::vector<std::string> header;
    std::vector<Line> lines;

    /// Returns -1 if there is no such column.
    int ColumnAt(std::string_view name) const;
    /// Returns an empty text if the line ends before the column, or there is no such column.
    std::string_view Cell(const Line& line, int column) const;

    /// Returns the start of an error message: "tables/Monster_Monster.tsv:12, column H (Exp): "
    std::string Place(const Line& line, int column) const;
};

/// Throws std::runtime_error when the file can't be read.
TextTable ReadTextTable(const std::filesystem::path& file);
TextTable ParseTextTable(std::string file, std::string_view text);

} // namespace game
