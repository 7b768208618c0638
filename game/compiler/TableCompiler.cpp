/*
 * Turns the content folder's tables and texts into two entries of the package. MakeTables calls
 * CompileTables, which calls ReadSheets, and all three share one engine::Problems. Mistakes
 * collect there instead of ending the work at the first one, and MakeTables touches the package
 * only when there are none.
 */
#include "game/compiler/TableCompiler.h"

#include "engine/base/Text.h"
#include "game/compiler/SheetCompiler.h"
#include "game/compiler/TableWriter.h"
#include "game/compiler/TextRules.h"
#include "game/designdata/Localization.h"
#include "game/designdata/Sheets.h"

// 1. Read the text table of each sheet and give every row a text for every column.
// 2. Check the rules that the game relies on, over all sheets.
// 3. Write the table file.

namespace game {
namespace {

struct KnownSheet {
    std::string_view name;
    const RowType& type;
};

// SHEET turns one word into both the sheet's name and its row type, and ReadSheets makes the file
// name from the same word.
constexpr KnownSheet kSheets[] = {
#define SHEET(name) {#name, kRowType<name>},
    DESIGN_SHEETS(SHEET)
#undef SHEET
};

} // namespace

SourceSheets ReadSheets(const std::filesystem::path& tables, engine::Problems& problems) {
    const Growth growth = Growth::Read(tables);
    SourceSheets sheets;
    for (const KnownSheet& known : kSheets)
        problems.Guard([&] {
            // ReadTextTable throws if the file is missing. The sheet is then absent from the
            // result, so look at the problems before relying on it.
            TextTable table = ReadTextTable(tables / Format("{0}.tsv", known.name));
            sheets.emplace(known.name, CompileSheet(known.name, known.type, std::move(table), growth, problems));
        });
    return sheets;
}

std::string CompileTables(const std::filesystem::path& tables, const std::filesystem::path& texts,
                          engine::Problems& problems) {
    std::string file;
    problems.Guard([&] {
        const std::string allTexts = engine::ReadWhole(texts);
        CheckTexts(texts.string(), allTexts, problems);
        LocalizationMgr::Read(allTexts);
        const SourceSheets sheets = ReadSheets(tables, problems);
        // Sheets can be absent after a mistake, so neither the writer nor the rules get an
        // incomplete set. Past this line both run, even if the writer reports a cell.
        if (!problems.All().empty()) return;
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
