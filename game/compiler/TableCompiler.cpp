#include "game/compiler/TableCompiler.h"

#include "engine/base/Text.h"
#include "game/compiler/Growth.h"
#include "game/compiler/TableWriter.h"
#include "game/designdata/Localization.h"
#include "game/designdata/Sheets.h"
#include "game/records/Vocabulary.h"

#include <algorithm>
#include <cmath>
#include <set>

// 1. Read the text table of each sheet and give every row a text for every column.
// 2. Check the rules that the game relies on, over all sheets.
// 3. Write the table file.

namespace game {
namespace {

struct KnownSheet {
    std::string_view name;
    const RowType& type;
};

constexpr KnownSheet kSheets[] = {
#define SHEET(name) {#name, kRowType<name>},
    DESIGN_SHEETS(SHEET)
#undef SHEET
};

// Columns that grow

/// Percentages in this column are of this quantity.
struct Grown {
    std::string_view sheet;
    std::string_view column;
    std::string_view quantity;
};

/// The quantity of a piece "attribute:..." is that of its attribute.
constexpr std::string_view kByAttribute = "attribute";
constexpr std::string_view kAttributes[] = {"",         "Attack",       "Armor",        "HP",
                                            "Critical", "AntiCritical", "CriticalTime", "ArmorPenetration"};

/// The start of a sheet name stands for all sheets that start so.
constexpr Grown kGrown[] = {
    {"Player_Player2", "Exp", "LevelExp"},
    {"Player_Player2", "HP", "HP"},
    {"Player_Player2", "Attack", "Attack"},
    {"Player_Player2", "Armor", "Armor"},
    {"Player_Player2", "Critical", "Critical"},
    {"Player_Player2", "AntiCritical", "AntiCritical"},
    {"Player_Player2", "CriticalTime", "CriticalTime"},
    {"Player_Player2", "ArmorPenetration", "ArmorPenetration"},
    {"Monster_Monster", "HP", "MonsterHP"},
    {"Monster_Monster", "Attack", "MonsterAttack"},
    {"Monster_Monster", "Armor", "Armor"},
    {"Monster_Monster", "Critical", "Critical"},
    {"Monster_Monster", "AntiCritical", "AntiCritical"},
    {"Monster_Monster", "CriticalTime", "CriticalTime"},
    {"Monster_Monster", "ArmorPenetration", "ArmorPenetration"},
    {"Monster_Monster", "Exp", "FightExp"},
    {"Monster_Monster", "Coin", "FightCoins"},
    {"Equipment_Equipment", "BasicAttr", kByAttribute},
    {"Equipment_Equipment", "WashAttr", kByAttribute},
    {"Equipment_Suit", "", kByAttribute},
    {"Equipment_RefineNewAttr", "", kByAttribute},
    {"Equipment_Strengthen", "CoinCost", "FloorCoins"},
    {"InAppPurchase_Store", "", "FloorCoins"},
    {"InAppPurchase_Gamble", "", "FloorCoins"},
};

std::string_view QuantityOf(std::string_view sheet, std::string_view column) {
    const auto found = std::ranges::find_if(kGrown, [&](const Grown& grown) {
        return sheet.starts_with(grown.sheet) && (grown.column.empty() || grown.column == column);
    });
    return found == std::end(kGrown) ? std::string_view() : found->quantity;
}

// Columns that a table may leave out

constexpr std::string_view kUnread[] = {
    "_ChineseSimplified",    "_ChineseTraditional",  "_English",
    "Monster_Monster.Color", "Player_Player.Skills", "Item_Item.BorderLen",
    "Item_Item.Color",       "Item_Item.DropItems",  "Medicine_Medicine.SkillName",
};

/// The text of a column that the table doesn't have; none if it has to have it.
std::optional<std::string> TextOfMissing(std::string_view sheet, const Column& column, int id) {
    if (const auto kind = FindDesignKind(id)) {
        if (column.name == "EnumName") return std::string(kind->categoryName);
        if (column.name == "Type") return ToText(static_cast<int>(kind->category));
        if (column.name == "SubEnumName") return std::string(kind->name);
        if (column.name == "SubType") return ToText(kind->kind);
    }
    const std::string fullName = Format("{0}.{1}", sheet, column.name);
    if (!std::ranges::any_of(kUnread, [&](std::string_view unread) { return fullName.ends_with(unread); })) return {};
    const bool number = column.type != ColumnType::Text && column.type != ColumnType::IntList;
    return number ? "0" : "";
}

class SheetCompiler {
public:
    SheetCompiler(const KnownSheet& known, TextTable table, const Growth& growth, engine::Problems& problems)
        : growth_(growth), problems_(problems) {
        sheet_.name = known.name;
        sheet_.columns = ColumnsOf(known.type);
        sheet_.table = std::move(table);
    }

    SourceSheet Compile() {
        CheckHeader();
        for (const TextTable::Line& line : sheet_.table.lines) {
            if (line.cells.size() > sheet_.table.header.size())
                problems_.Add(sheet_.table.Place(line, -1) + "it has more cells than the header has columns");
            const std::string_view id = sheet_.table.Cell(line, sheet_.table.ColumnAt("ID"));
            const std::size_t dots = id.find("..");
            if (dots == std::string_view::npos) {
                AddRow(line, std::string(id));
                continue;
            }
            const int last = ParseNumber<int>(id.substr(dots + 2)).value_or(-1);
            for (int key = ParseNumber<int>(id.substr(0, dots)).value_or(0); key <= last; ++key)
                AddRow(line, std::to_string(key));
        }
        return std::move(sheet_);
    }

private:
    void CheckHeader() {
        for (const std::string& name : sheet_.table.header)
            if (!name.starts_with('#') &&
                std::ranges::find(sheet_.columns, name, &Column::name) == sheet_.columns.end())
                problems_.Add(Format("{0}:1: the sheet has no column \"{1}\"", sheet_.table.file, name));
        for (const Column& column : sheet_.columns)
            if (sheet_.table.ColumnAt(column.name) < 0 && !MayBeMissing(column))
                problems_.Add(Format("{0}:1: the column \"{1}\" is missing", sheet_.table.file, column.name));
    }

    bool MayBeMissing(const Column& column) const {
        constexpr std::string_view kFromID[] = {"EnumName", "Type", "SubEnumName", "SubType"};
        const bool classifies = sheet_.table.ColumnAt("SubEnumName") < 0 && ColumnIn(sheet_, "SubEnumName") &&
                                std::ranges::find(kFromID, column.name) != std::end(kFromID);
        return classifies || TextOfMissing(sheet_.name, column, 0).has_value();
    }

    static bool ColumnIn(const SourceSheet& sheet, std::string_view name) { return sheet.ColumnAt(name) >= 0; }

    void AddRow(const TextTable::Line& line, std::string key) {
        if (!keys_.insert(key).second)
            problems_.Add(sheet_.table.Place(line, 0) + Format("the ID {0} stands twice", key));

        SourceSheet::Row row{{key}, &line};
        const int id = ParseNumber<int>(key).value_or(0);
        for (std::size_t i = 1; i < sheet_.columns.size(); ++i) {
            const Column& column = sheet_.columns[i];
            const int at = sheet_.table.ColumnAt(column.name);
            if (at < 0) {
                row.cells.push_back(TextOfMissing(sheet_.name, column, id).value_or(""));
                continue;
            }
            const std::string_view cell = sheet_.table.Cell(line, at);
            const std::string_view quantity = QuantityOf(sheet_.name, column.name);
            const bool grows = !quantity.empty() && cell.find('%') != std::string_view::npos;
            row.cells.push_back(grows ? Grow(cell, quantity, LevelOf(line, id)) : std::string(cell));
        }
        sheet_.rows.push_back(std::move(row));
    }

    int LevelOf(const TextTable::Line& line, int id) const {
        for (const std::string_view column : {"Level", "#Level"})
            if (const int at = sheet_.table.ColumnAt(column); at >= 0)
                return ParseNumber<int>(sheet_.table.Cell(line, at)).value_or(1);
        return sheet_.name.starts_with("InAppPurchase") ? growth_.LevelOfFloor(id) : id;
    }

    /// Works out the percentages in a cell: "1:20%,25%" or "60000:1:15%C" or "120%".
    std::string Grow(std::string_view cell, std::string_view quantity, int level) const {
        std::string result;
        for (const std::string& piece : Split(cell, '|')) {
            std::string_view of = quantity;
            if (quantity == kByAttribute) {
                const int attribute = ParseNumber<int>(piece.substr(0, piece.find(':'))).value_or(0);
                if (attribute < 1 || attribute >= static_cast<int>(std::size(kAttributes))) {
                    result += piece + '|';
                    continue;
                }
                of = kAttributes[attribute];
            }
            result += GrowPiece(piece, growth_.At(of, level)) + '|';
        }
        result.pop_back();
        return result;
    }

    static std::string GrowPiece(std::string_view piece, double whole) {
        std::string result;
        while (true) {
            const std::size_t percent = piece.find('%');
            if (percent == std::string_view::npos) return result.append(piece);
            const std::size_t before = piece.find_last_not_of("0123456789.", percent - 1);
            const std::size_t start = before == std::string_view::npos ? 0 : before + 1;
            const double share = ParseNumber<double>(piece.substr(start, percent - start)).value_or(0) / 100;
            result.append(piece.substr(0, start)).append(std::to_string(std::max(1L, std::lround(share * whole))));
            piece.remove_prefix(percent + 1);
        }
    }

    const Growth& growth_;
    engine::Problems& problems_;
    SourceSheet sheet_;
    std::set<std::string> keys_;
};

} // namespace

int SourceSheet::ColumnAt(std::string_view column) const {
    const auto found = std::ranges::find(columns, column, &Column::name);
    return found == columns.end() ? -1 : static_cast<int>(found - columns.begin());
}

const SourceSheet::Row* SourceSheet::Find(std::string_view key) const {
    const auto found = std::ranges::find_if(rows, [key](const Row& row) { return row.cells[0] == key; });
    return found == rows.end() ? nullptr : &*found;
}

std::string SourceSheet::Place(const Row& row, int column) const {
    return table.Place(*row.line, column < 0 ? -1 : table.ColumnAt(columns[column].name));
}

std::string CompileTables(const std::filesystem::path& tables, const std::filesystem::path& texts,
                          engine::Problems& problems) {
    std::string file;
    problems.Guard([&] {
        LocalizationMgr::Read(engine::ReadWhole(texts));
        const Growth growth = Growth::Read(tables);
        SourceSheets sheets;
        for (const KnownSheet& known : kSheets)
            problems.Guard([&] {
                TextTable table = ReadTextTable(tables / Format("{0}.tsv", known.name));
                sheets.emplace(known.name, SheetCompiler(known, std::move(table), growth, problems).Compile());
            });
        if (sheets.size() < std::size(kSheets)) return;
        file = WriteTableFile(sheets, problems);
        CheckRules(sheets, problems);
    });
    return problems.All().empty() ? file : std::string();
}

void MakeTables(const std::filesystem::path& content, engine::Package& package) {
    const std::filesystem::path texts = content / "texts/Localization.csv";
    engine::Problems problems;
    const std::string file = CompileTables(content / "tables", texts, problems);
    std::string mistakes;
    for (const std::string& problem : problems.All()) mistakes += (mistakes.empty() ? "" : "\n") + problem;
    if (!mistakes.empty()) throw std::runtime_error(mistakes);
    package.Write("common/xls-bytes/tables.ddbl", file);
    package.Copy("Localization.txt", texts);
}

} // namespace game
