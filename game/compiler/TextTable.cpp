/*
 * Splits tab-separated text into a header and lines of cells. ParseTextTable calls TakeCell for
 * each cell, and both move the same position and line number through the text. Each line keeps the
 * number at which it starts, from which TextTable::Place builds the start of a message.
 */
#include "game/compiler/TextTable.h"

#include "engine/base/Text.h"

#include <algorithm>
#include <fstream>
#include <stdexcept>

namespace game {
namespace {

constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";

/// Reads the cell that starts at `at`, and leaves `at` on the tab or line end after it.
std::string TakeCell(std::string_view text, std::size_t& at, int& lineNumber) {
    std::string cell;
    if (at < text.size() && text[at] == '"') {
        for (++at; at < text.size(); ++at) {
            // A quoted cell can span several lines; counting them here keeps the numbers of later
            // lines right.
            if (text[at] == '\n') ++lineNumber;
            if (text[at] == '"' && text.substr(at + 1, 1) != "\"") {
                ++at;
                break;
            }
            // Skips the first quote of a pair and keeps the second, so "a ""b""" gives a "b".
            if (text[at] == '"') ++at;
            cell += text[at];
        }
    }
    for (; at < text.size() && text[at] != '\t' && text[at] != '\n'; ++at)
        if (text[at] != '\r') cell += text[at];
    return cell;
}

/// Returns a column's name as in a spreadsheet: A, B ... Z, AA, AB ...
std::string ColumnLetters(int column) {
    std::string letters;
    // These digits run from 1 to 26 without a zero, hence the rest - 1. Column 26 starts with 27,
    // which gives A and leaves 1, which gives A again: AA.
    for (int rest = column + 1; rest > 0; rest = (rest - 1) / 26)
        letters.insert(letters.begin(), static_cast<char>('A' + (rest - 1) % 26));
    return letters;
}

} // namespace

int TextTable::ColumnAt(std::string_view name) const {
    const auto found = std::ranges::find(header, name);
    return found == header.end() ? -1 : static_cast<int>(found - header.begin());
}

std::string_view TextTable::Cell(const Line& line, int column) const {
    if (column < 0 || column >= static_cast<int>(line.cells.size())) return {};
    return line.cells[column];
}

std::string TextTable::Place(const Line& line, int column) const {
    if (column < 0) return engine::Format("{0}:{1}: ", file, line.number);
    // The column has to lie within the header, which isn't checked here.
    return engine::Format("{0}:{1}, column {2} ({3}): ", file, line.number, ColumnLetters(column), header[column]);
}

TextTable ParseTextTable(std::string file, std::string_view text) {
    if (text.starts_with(kByteOrderMark)) text.remove_prefix(kByteOrderMark.size());
    TextTable table;
    table.file = std::move(file);
    int lineNumber = 1;
    // TakeCell stops on the line end and this step passes it, so a line break at the end of the
    // text adds no line.
    for (std::size_t at = 0; at < text.size(); ++at) {
        // Braces evaluate from left to right, so the number is stored before a quoted cell can
        // raise it.
        TextTable::Line line{lineNumber, {TakeCell(text, at, lineNumber)}};
        while (at < text.size() && text[at] == '\t') line.cells.push_back(TakeCell(text, ++at, lineNumber));
        ++lineNumber;
        // This has to be known before the cells are moved away. Blank lines are dropped but still
        // counted.
        const bool blank = std::ranges::all_of(line.cells, &std::string::empty);
        if (table.header.empty())
            table.header = std::move(line.cells);
        else if (!blank)
            table.lines.push_back(std::move(line));
    }
    return table;
}

TextTable ReadTextTable(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw std::runtime_error(file.string() + ": this table is missing");
    const std::string text(std::istreambuf_iterator<char>(stream), {});
    return ParseTextTable(file.string(), text);
}

} // namespace game
