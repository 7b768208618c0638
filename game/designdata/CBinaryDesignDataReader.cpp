/*
 * Checks a table file's header, walks through its directory, and hands each known sheet to the
 * reader of its row type. The sheet list is expanded into kSheets, which ties a name in the file
 * to typed code. Loaded rows stay with SheetOf, so several files can fill the set together and
 * MissingSheets tells what is still absent.
 */
#include "game/designdata/CBinaryDesignDataReader.h"

#include <algorithm>
#include <cstring>

// A table file holds "DDBL", a version, an unused string, the number of sheets, and each sheet's offset and name.
// SheetReader.cpp describes what follows at a sheet's offset.

namespace game {
namespace {

/// The name and functions of one sheet, with its row type erased.
struct KnownSheet {
    std::string_view name;
    std::string (*read)(const TableBytes& at);
    bool (*loaded)();
};

constexpr KnownSheet kSheets[] = {
#define SHEET(name)                                                                                                    \
    {#name, [](const TableBytes& at) { return SheetOf<name>().Read(at); }, [] { return SheetOf<name>().Loaded(); }},
    DESIGN_SHEETS(SHEET)
#undef SHEET
};

} // namespace

CBinaryDesignDataReader& CBinaryDesignDataReader::Inst() {
    static CBinaryDesignDataReader reader;
    return reader;
}

// The number is copied because its place in the file may not be aligned. A short file fails the
// size check: with 6 bytes, the header at 0 can match, but the version at 4 would need 8.
bool CBinaryDesignDataReader::HasNumber(std::string_view file, std::size_t offset, std::uint32_t number) {
    if (file.size() < offset + sizeof number) return false;
    return *static_cast<std::uint32_t*>(std::memcpy(PtrPadding(), file.data() + offset, sizeof number)) == number;
}

OpenResult CBinaryDesignDataReader::Open(std::string_view file) {
    if (!HasNumber(file, 0, HEADER)) return {OpenResult::Rejected, "it is no table file"};
    if (!HasNumber(file, sizeof HEADER, VERSION)) return {OpenResult::Rejected, "it has another version"};
    TableBytes directory = TableBytes(file).From(sizeof HEADER + sizeof VERSION);
    // Steps over the unused string; the sheet count comes right after it.
    directory.Text();

    const int sheetCount = directory.Int32();
    for (int i = 0; i < sheetCount; ++i) {
        const int place = directory.Int32();
        const std::string name = directory.Text();
        // After a failed read the place and name mean nothing, so they must not be used. The check
        // below the loop reports it, and also a count that couldn't be read.
        if (directory.Failed()) break;

        const auto* sheet = std::ranges::find(kSheets, name, &KnownSheet::name);
        if (sheet == std::end(kSheets)) continue;
        const std::string problem = sheet->read(directory.From(place));
        if (!problem.empty()) return {OpenResult::Broken, "its sheet " + name + " is broken: " + problem};
    }
    if (directory.Failed()) return {OpenResult::Broken, "its list of sheets is cut off"};
    return {};
}

std::vector<std::string_view> CBinaryDesignDataReader::MissingSheets() const {
    std::vector<std::string_view> missing;
    for (const KnownSheet& sheet : kSheets)
        if (!sheet.loaded()) missing.push_back(sheet.name);
    return missing;
}

} // namespace game
