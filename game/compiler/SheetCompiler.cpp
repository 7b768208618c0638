/*
 * Turns a text table into a sheet with a text for each column of the row type. CompileSheet checks
 * the header, then makes one or more rows from each line and fills their cells from left to right:
 * written text first, and a default where that is empty. Errors are collected while the work goes
 * on, so a sheet with problems is still returned. The lookups of SourceSheet, which the other
 * checks use, are defined at the end.
 */
#include "game/compiler/SheetCompiler.h"

#include "engine/base/Text.h"
#include "game/compiler/EmptyCells.h"
#include "game/compiler/JsonCells.h"
#include "game/compiler/Percentages.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <set>

// A cell is copied as it is, with three exceptions: percentages are converted to numbers (Percentages.h), the short
// forms of JSON are expanded (JsonCells.h), and empty cells and missing columns get their defaults (EmptyCells.h).

namespace game {
namespace {

class SheetCompiler {
public:
    SheetCompiler(SourceSheet& sheet, const Growth& growth, engine::Problems& problems)
        : sheet_(sheet), growth_(growth), problems_(problems) {}

    void Compile() {
        CheckHeader();
        for (const TextTable::Line& line : sheet_.table.lines) {
            // The line is compiled all the same, without the surplus cells.
            if (line.cells.size() > sheet_.table.header.size())
                problems_.Add(sheet_.table.Place(line, -1) + "it has more cells than the header has columns");
            for (const std::string& key : KeysOf(line)) AddRow(line, key);
        }
    }

private:
    void CheckHeader() {
        for (const std::string& name : sheet_.table.header)
            if (!name.starts_with('#') && sheet_.ColumnAt(name.substr(0, name.find('.'))) < 0)
                problems_.Add(Format("{0}:1: the sheet has no column \"{1}\"", sheet_.table.file, name));
        for (const Column& column : sheet_.columns)
            if (!HasColumn(column.name) && !DefaultText(sheet_, column, 0, {}))
                problems_.Add(Format("{0}:1: the column \"{1}\" is missing", sheet_.table.file, column.name));
    }

    bool HasColumn(std::string_view column) const {
        return std::ranges::any_of(sheet_.table.header, [column](const std::string& name) {
            // The dot has to follow at once, so "SkillID" doesn't count as a member of "Skill".
            return name == column || (name.starts_with(column) && name[column.size()] == '.');
        });
    }

    /// Returns the keys of the rows that a line stands for. An ID such as 1..31 gives one row for each number.
    std::vector<std::string> KeysOf(const TextTable::Line& line) const {
        const std::string_view id = sheet_.table.Cell(line, sheet_.table.ColumnAt("ID"));
        const std::size_t dots = id.find("..");
        if (dots == std::string_view::npos) return {std::string(id)};
        const auto first = ParseNumber<int>(id.substr(0, dots));
        const auto last = ParseNumber<int>(id.substr(dots + 2));
        // If either end is no number, the text is taken as one key, dots included.
        if (!first || !last) return {std::string(id)};
        std::vector<std::string> keys;
        for (int key = *first; key <= *last; ++key) keys.push_back(std::to_string(key));
        return keys;
    }

    void AddRow(const TextTable::Line& line, const std::string& key) {
        // The row is added in spite of the problem, and Find will return the earlier one.
        if (!keys_.insert(key).second)
            problems_.Add(sheet_.table.Place(line, 0) + Format("the ID {0} stands twice", key));
        // A key that is a word, such as COIN, counts as ID 0 for defaults and levels.
        const int id = ParseNumber<int>(key).value_or(0);
        std::vector<std::string> cells{key};
        // Column 0 is the key, which can't be copied from the line, because there it may be a
        // range.
        for (std::size_t i = 1; i < sheet_.columns.size(); ++i) {
            const Column& column = sheet_.columns[i];
            std::string cell = Written(column.name, line, id);
            // `cells` holds the columns filled so far, so a default can depend only on columns
            // further left.
            if (cell.empty()) cell = DefaultText(sheet_, column, id, cells).value_or("");
            cells.push_back(std::move(cell));
        }
        sheet_.rows.push_back({std::move(cells), &line});
    }

    /// Returns a cell with its percentages or JSON expanded, but without defaults.
    std::string Written(std::string_view column, const TextTable::Line& line, int id) {
        if (HoldsJson(sheet_.name, column)) return WrittenJson(std::string(column), line);
        const std::string cell(sheet_.table.Cell(line, sheet_.table.ColumnAt(column)));
        return WithoutPercentages(cell, sheet_.name, column, growth_, LevelOf(line, id));
    }

    engine::Json ReadJson(std::string_view member, const TextTable::Line& line, int column) {
        engine::Json json;
        try {
            // If this throws, json stays null. For a column written whole, the cell then ends up
            // empty and gets its default, but the problem is on record.
            json = CellToJson(member, std::string(sheet_.table.Cell(line, column)));
        } catch (const std::exception& error) {
            problems_.Add(sheet_.table.Place(line, column) + error.what());
        }
        return json;
    }

    /// Returns the JSON of a column that is written whole, or as one column for each member. Empty if all its cells
    /// are.
    std::string WrittenJson(const std::string& column, const TextTable::Line& line) {
        engine::Json json;
        for (std::size_t i = 0; i < sheet_.table.header.size(); ++i) {
            const std::vector<std::string> path = Split(sheet_.table.header[i], '.');
            const int at = static_cast<int>(i);
            // Empty cells create no member. If all are empty, json stays null and the result is an
            // empty text, for which AddRow puts in the default.
            if (path.front() != column || sheet_.table.Cell(line, at).empty()) continue;
            engine::Json* member = &json;
            // [] creates the objects on the way: "BattleBehaviour.Prop.List" is stored as List
            // inside Prop. For a column written whole the loop doesn't run, and the value becomes
            // the entire JSON.
            for (std::size_t depth = 1; depth < path.size(); ++depth) member = &(*member)[path[depth]];
            *member = ReadJson(path.back(), line, at);
        }
        return json.is_null() ? "" : engine::JsonText(json);
    }

    int LevelOf(const TextTable::Line& line, int id) const {
        // A sheet can give its level in "#Level" if the row type has no such column. A cell that
        // is no number means level 1.
        for (const std::string_view column : {"Level", "#Level"})
            if (const int at = sheet_.table.ColumnAt(column); at >= 0)
                return ParseNumber<int>(sheet_.table.Cell(line, at)).value_or(1);
        // Without a level column the ID is the level, so the row 12 of Player_Player20001 is for
        // level 12. In the shop's sheets the ID is taken as a floor.
        return sheet_.name.starts_with("InAppPurchase") ? growth_.LevelOfFloor(id) : id;
    }

    SourceSheet& sheet_;
    const Growth& growth_;
    engine::Problems& problems_;
    std::set<std::string> keys_;
};

} // namespace

SourceSheet CompileSheet(std::string_view name, const RowType& type, TextTable table, const Growth& growth,
                         engine::Problems& problems) {
    // The rows will point to lines of this table, so the lines must stay in place afterwards. The
    // rows of a copied sheet would still point into the original.
    SourceSheet sheet{name, ColumnsOf(type), std::move(table), {}};
    SheetCompiler(sheet, growth, problems).Compile();
    return sheet;
}

int SourceSheet::ColumnAt(std::string_view column) const {
    const auto found = std::ranges::find(columns, column, &Column::name);
    return found == columns.end() ? -1 : static_cast<int>(found - columns.begin());
}

const SourceSheet::Row* SourceSheet::Find(std::string_view key) const {
    // Searches from the start and compares text. The pointer is valid only until `rows` changes.
    const auto found = std::ranges::find_if(rows, [key](const Row& row) { return row.cells[0] == key; });
    return found == rows.end() ? nullptr : &*found;
}

std::string SourceSheet::Place(const Row& row, std::string_view column) const {
    const auto& header = table.header;
    const auto found = std::ranges::find_if(header, [column](const std::string& name) {
        // For a column that is spread over members, "Usage" finds the first of them.
        return name == column || (name.starts_with(column) && name[column.size()] == '.');
    });
    return table.Place(*row.line, found == header.end() ? -1 : static_cast<int>(found - header.begin()));
}

} // namespace game
