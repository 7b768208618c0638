/*
 * Serializes the compiled sheets into one string of little-endian bytes. WriteTableFile puts a
 * directory of names and offsets before the sheets, WriteSheet builds a sheet from an index and
 * its rows, and WriteCell picks the encoding by column type. Sizes stand before the data they
 * describe, so parts are built in a Bytes of their own and appended later. A cell that doesn't fit
 * is reported and the writing goes on, so the result is usable only without problems.
 */
#include "game/compiler/TableWriter.h"

#include "engine/base/Text.h"
#include "game/designdata/CBinaryDesignDataReader.h"

#include <bit>
#include <limits>

// Writes what CBinaryDesignDataReader, SheetReader and ReadRow read. The format is described there.

namespace game {
namespace {

class Bytes {
public:
    // Puts the lowest byte first, whatever the machine's own order: the 16-bit number 258 (0x0102)
    // becomes 02 01.
    template <class T> void Number(T number) {
        for (std::size_t i = 0; i < sizeof(T); ++i) text_ += static_cast<char>(number >> 8 * i & 0xFF);
    }
    void Int32(int number) { Number(static_cast<std::uint32_t>(number)); }
    void Text(std::string_view utf8) {
        const std::u16string units = ToUtf16(utf8);
        // The length counts UTF-16 units, not bytes or characters: "A" becomes 01 00 41 00. A cell
        // too long for this field also exceeds the row limit in WriteSheet, which reports it.
        Number(static_cast<std::uint16_t>(units.size()));
        for (const char16_t unit : units) Number(static_cast<std::uint16_t>(unit));
    }
    void Append(const Bytes& other) { text_ += other.text_; }

    std::size_t Size() const { return text_.size(); }
    std::string Take() { return std::move(text_); }

private:
    std::string text_;
};

// Each of these appends a cell, and returns why it doesn't fit its type, or an empty text.

template <class T> std::string WriteInteger(Bytes& to, std::string_view cell) {
    constexpr int lowest = std::numeric_limits<T>::min(), highest = std::numeric_limits<T>::max();
    const auto number = ParseNumber<int>(cell);
    if (!number || *number < lowest || *number > highest)
        return Format("\"{0}\" is no whole number from {1} to {2}", cell, lowest, highest);
    // The unsigned type keeps the bits, so -1 in an Int8 column becomes the byte FF.
    to.Number(static_cast<std::make_unsigned_t<T>>(*number));
    return "";
}

std::string WriteFloat(Bytes& to, std::string_view cell) {
    const auto number = ParseNumber<float>(cell);
    if (!number) return Format("\"{0}\" is no number", cell);
    to.Number(std::bit_cast<std::uint32_t>(*number));
    return "";
}

std::string WriteIntList(Bytes& to, std::string_view cell) {
    // The first byte tells an empty cell from an empty list: an empty cell gives 00, "[]" gives 01
    // 00 00, and "[7]" gives 01 01 00 07 00 00 00.
    to.Number(static_cast<std::uint8_t>(!cell.empty()));
    if (cell.empty()) return "";
    if (!cell.starts_with('[') || !cell.ends_with(']')) return Format("\"{0}\" is no list, as in [1,2,3]", cell);
    const std::string_view inner = cell.substr(1, cell.size() - 2);
    const std::vector<std::string> numbers = inner.empty() ? std::vector<std::string>() : Split(inner, ',');
    to.Number(static_cast<std::uint16_t>(numbers.size()));
    for (const std::string& text : numbers) {
        const auto number = ParseNumber<int>(text);
        if (!number) return Format("\"{0}\" in the list is no whole number", text);
        to.Int32(*number);
    }
    return "";
}

std::string WriteCell(Bytes& to, ColumnType type, std::string_view cell) {
    switch (type) {
    case ColumnType::Int32:
        return WriteInteger<std::int32_t>(to, cell);
    case ColumnType::UInt8:
        return WriteInteger<std::uint8_t>(to, cell);
    case ColumnType::Int8:
        return WriteInteger<std::int8_t>(to, cell);
    case ColumnType::Float32:
        return WriteFloat(to, cell);
    case ColumnType::IntList:
        return WriteIntList(to, cell);
    case ColumnType::Text:
        to.Text(cell);
    }
    return "";
}

Bytes WriteSheet(const SourceSheet& sheet, engine::Problems& problems) {
    const bool textKeys = sheet.columns[0].type == ColumnType::Text;
    Bytes index, rows;
    for (const SourceSheet::Row& row : sheet.rows) {
        Bytes columns;
        for (std::size_t i = 0; i < sheet.columns.size(); ++i) {
            const std::string problem = WriteCell(columns, sheet.columns[i].type, row.cells[i]);
            if (!problem.empty()) problems.Add(sheet.Place(row, sheet.columns[i].name) + problem);
        }
        if (columns.Size() > std::numeric_limits<std::uint16_t>::max())
            problems.Add(sheet.Place(row, "ID") + "the row is too long; a row holds 65,535 bytes");

        // The index repeats the key from the first column. Its entries stand in the order of the
        // rows, so a row's place is the sum of the lengths before it.
        if (textKeys)
            index.Text(row.cells[0]);
        else
            index.Int32(ParseNumber<int>(row.cells[0]).value_or(0));
        index.Number(static_cast<std::uint16_t>(columns.Size()));
        rows.Append(columns);
    }

    Bytes whole;
    // The size of the index tells where the rows start. Two rows with number keys need 2 * (4 + 2)
    // = 12 bytes of index, so the first row is 8 + 12 = 20 bytes into the sheet.
    whole.Int32(static_cast<int>(sheet.rows.size()));
    whole.Int32(static_cast<int>(index.Size()));
    whole.Append(index);
    whole.Append(rows);
    return whole;
}

} // namespace

std::string WriteTableFile(const SourceSheets& sheets, engine::Problems& problems) {
    Bytes file;
    file.Number(CBinaryDesignDataReader::HEADER);
    file.Number(CBinaryDesignDataReader::VERSION);
    file.Text("");
    file.Int32(static_cast<int>(sheets.size()));

    std::size_t place = file.Size();
    // An entry takes 4 bytes for the offset, 2 for the name's length and 2 for each letter, so 14
    // for a name of four letters. This holds for ASCII names, where bytes and UTF-16 units are
    // equal in number.
    for (const auto& [name, sheet] : sheets) place += 4 + 2 + 2 * name.size();

    Bytes contents;
    for (const auto& [name, sheet] : sheets) {
        // The offset counts from the start of the file and has to be taken before this sheet is
        // appended.
        file.Int32(static_cast<int>(place + contents.Size()));
        file.Text(name);
        contents.Append(WriteSheet(sheet, problems));
    }
    file.Append(contents);
    return file.Take();
}

} // namespace game
