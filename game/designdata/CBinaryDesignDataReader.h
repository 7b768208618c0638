#pragma once

#include "game/designdata/Sheets.h"

#include <string>

// The design data: everything that the game knows about its content. Table files bring it, each some
// of the 73 sheets; Open reads one file. From then on the rows are at hand, by key and in order:
//
//     Monster_Monster::GetData(30003)
//     CBinaryDesignDataReader::Inst().Monster_Monster.GetData(30003)      // the same
//
// A sheet that no file brought answers like one without rows.

namespace game {

#define SHEET(name) using name##_BinaryReader = SheetReader<name>;
DESIGN_SHEETS(SHEET)
#undef SHEET

struct OpenResult {
    enum Outcome {
        Opened,
        /// No table file of this version; nothing changed.
        Rejected,
        /// The sheets before the broken one are loaded; that one and the rest are as they were.
        Broken,
    };
    Outcome outcome = Opened;
    /// What is wrong with the file.
    std::string problem;
};

class CBinaryDesignDataReader {
public:
    static constexpr std::uint32_t HEADER = 0x4C424444; // "DDBL"
    static constexpr std::uint32_t VERSION = 1;

    static CBinaryDesignDataReader& Inst();

    /// A sheet that came before is replaced whole; names that are not in the list are skipped.
    OpenResult Open(std::string_view file);

    /// The sheets that no file has brought so far.
    std::vector<std::string_view> MissingSheets() const;

#define SHEET(name) name##_BinaryReader& name = SheetOf<game::name>();
    DESIGN_SHEETS(SHEET)
#undef SHEET

private:
    CBinaryDesignDataReader() = default;
};

} // namespace game
