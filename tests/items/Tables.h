/*
 * Turns row structs into the bytes of a sheet and has the sheet of that row type read them, so
 * that test rows take the path of stored tables. GiveRows packs the fields with one TableWriter
 * and notes IDs and row sizes with another, then joins both behind a short head. The widths and
 * the order written here have to match what the sheet's Read expects.
 */
#pragma once

#include "engine/base/Text.h"
#include "game/designdata/GlobalGameData.h"
#include "game/designdata/SheetRow.h"

#include <bit>
#include <vector>

// For tests: design data of a test's own. GiveRows replaces a whole sheet, the way a table file would.

namespace game {

class TableWriter {
public:
    // Writes the low byte first, as many bytes as T has, so callers choose the width by casting: a
    // std::uint16_t of 258 gives the bytes 2 and 1. T may have four bytes at most, because the
    // value passes through 32 bits.
    template <class T> void Number(T value) {
        for (std::size_t i = 0; i < sizeof(T); ++i) bytes += char(std::uint32_t(value) >> 8 * i);
    }
    // The length counts UTF-16 units, not bytes: "ab" becomes a 2 and two units, six bytes in all.
    void Text(std::string_view text) {
        const std::u16string units = ToUtf16(text);
        Number(std::uint16_t(units.size()));
        for (char16_t unit : units) Number(std::uint16_t(unit));
    }
    // The pointer must lead to a field of exactly the type the column names, since it is cast
    // without a check.
    void Value(const Column& column, const void* value) {
        switch (column.type) {
        case ColumnType::Int32:
            return Number(*static_cast<const int*>(value));
        case ColumnType::Float32:
            // The bit pattern is kept; passing the float itself to Number would cut 1.5 down to 1.
            return Number(std::bit_cast<std::uint32_t>(*static_cast<const float*>(value)));
        case ColumnType::UInt8:
        case ColumnType::Int8:
            return Number(*static_cast<const std::uint8_t*>(value));
        case ColumnType::Text:
            return Text(*static_cast<const std::string*>(value));
        case ColumnType::IntList:
            break;
        }
        const auto& list = *static_cast<const IntList*>(value);
        // A byte tells whether there is a list. A missing list ends there, while an empty one
        // still writes a count of 0.
        Number(std::uint8_t(list.has_value()));
        if (!list) return;
        Number(std::uint16_t(list->size()));
        for (int number : *list) Number(number);
    }

    std::string bytes;
};

template <class Row> void GiveRows(const std::vector<Row>& rows) {
    TableWriter index;
    TableWriter packed;
    for (const Row& row : rows) {
        const std::size_t start = packed.bytes.size();
        for (const Column& column : ColumnsOf(kRowType<Row>))
            packed.Value(column, reinterpret_cast<const char*>(&row) + column.offset);
        // The type of the row's ID decides whether the index holds numbers or texts.
        if constexpr (std::is_same_v<decltype(Row::ID), int>)
            index.Number(row.ID);
        else
            index.Text(row.ID);
        // The index stores each row's size rather than its position, so rows must be packed in
        // index order and without gaps.
        index.Number(std::uint16_t(packed.bytes.size() - start));
    }
    TableWriter sheet;
    // The head holds the number of rows and the size of the index in bytes. Two rows with int IDs
    // make an index of 2 * (4 + 2) = 12 bytes.
    sheet.Number(int(rows.size()));
    sheet.Number(int(index.bytes.size()));
    const std::string file = sheet.bytes + index.bytes + packed.bytes;
    SheetOf<Row>().Read(TableBytes(file));
    // A later test of the whole game loads its own tables again.
    GlobalGameData::Instance() = {};
}

} // namespace game
