#pragma once

#include "game/designdata/Sheets.h"

#include <string>

// Holds the design data. Each table file contains some of the 73 sheets, and Open reads one file. Rows can then be
// looked up by key or visited in order:
//
//     Monster_Monster::GetData(30003)
//     CBinaryDesignDataReader::Inst().Monster_Monster.GetData(30003)      // the same
//
// A sheet that no file contained behaves like an empty one.

namespace game {

#define SHEET(name) using name##_BinaryReader = SheetReader<name>;
DESIGN_SHEETS(SHEET)
#undef SHEET

struct OpenResult {
    enum Outcome {
        Opened,
        /// It is not a table file of this version, and nothing was changed.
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

    /// Reads a table file. A sheet that is already loaded is replaced whole, and unknown sheets are skipped.
    OpenResult Open(std::string_view file);

    /// Does nothing: a sheet's rows are freed by the Release of its row type.
    void Release(std::string_view) {}
    /// Returns 8 aligned bytes, into which a number of a file is copied before it is read. Main thread only.
    void* PtrPadding() { return m_PaddingBuffer; }

    /// Returns the sheets that no file has contained so far.
    std::vector<std::string_view> MissingSheets() const;

#define SHEET(name) name##_BinaryReader& name = SheetOf<game::name>();
    DESIGN_SHEETS(SHEET)
#undef SHEET

private:
    CBinaryDesignDataReader() = default;

    /// Returns whether the file holds this number at that offset.
    bool HasNumber(std::string_view file, std::size_t offset, std::uint32_t number);

    alignas(8) std::byte m_PaddingBuffer[8] = {};
};

} // namespace game
