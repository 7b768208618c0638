/*
 * Maps the members of a row type to table columns and fills rows from bytes by that map. ColumnsOf
 * walks the field lists and records each member's type and offset; ReadRow can then use the result
 * for any row of that type. No column names or types are read from the bytes, so the order of the
 * list must match the file.
 */
#include "game/designdata/SheetColumns.h"

#include <cstdlib>

namespace game {
namespace {

ColumnType TypeOfColumn(const Field& field) {
    const ValueType* type = &field.type();
    if (type == &TypeOf<int>()) return ColumnType::Int32;
    if (type == &TypeOf<float>()) return ColumnType::Float32;
    if (type == &TypeOf<std::uint8_t>()) return ColumnType::UInt8;
    if (type == &TypeOf<std::int8_t>()) return ColumnType::Int8;
    if (type == &TypeOf<std::string>()) return ColumnType::Text;
    if (type == &TypeOf<std::optional<std::vector<int>>>()) return ColumnType::IntList;
    std::abort(); // A row type was given a member that no table can hold.
}

std::optional<std::vector<int>> ReadIntList(TableBytes& from) {
    // A zero byte means no list, while a nonzero byte and a count of 0 give an empty one.
    if (from.UInt8() == 0) return {};
    const int count = from.UInt16();
    std::vector<int> numbers;
    // A count can claim up to 65535 numbers, so memory is reserved only if 4 bytes for each are
    // left.
    if (count * 4 <= from.Left()) numbers.reserve(count);
    for (int i = 0; i < count && !from.Failed(); ++i) numbers.push_back(from.Int32());
    return numbers;
}

} // namespace

Columns ColumnsOf(const RowType& type) {
    Columns columns;
    columns.reserve(type.fields().fields.size());
    // Offsets are measured on a real row, since a field gives its address only within an object.
    const RowArray row = type.make(1);
    const RecordType* record = &type.fields();
    void* part = row.get();
    while (true) {
        for (const Field& field : record->fields) {
            const auto offset = static_cast<std::byte*>(field.at(part)) - static_cast<std::byte*>(row.get());
            columns.push_back({field.name, TypeOfColumn(field), static_cast<std::size_t>(offset)});
        }
        if (!record->base) return columns;
        // The derived record converts the pointer to its base, so this must come before the record
        // changes.
        part = record->toBase(part);
        record = record->base;
    }
}

void ReadRow(TableBytes& from, const Columns& columns, void* row) {
    for (const Column& column : columns) {
        void* value = static_cast<std::byte*>(row) + column.offset;
        switch (column.type) {
        case ColumnType::Int32:
            *static_cast<int*>(value) = from.Int32();
            break;
        case ColumnType::Float32:
            *static_cast<float*>(value) = from.Float32();
            break;
        case ColumnType::UInt8:
            *static_cast<std::uint8_t*>(value) = from.UInt8();
            break;
        case ColumnType::Int8:
            *static_cast<std::int8_t*>(value) = static_cast<std::int8_t>(from.UInt8());
            break;
        case ColumnType::Text:
            *static_cast<std::string*>(value) = from.Text();
            break;
        case ColumnType::IntList:
            *static_cast<std::optional<std::vector<int>>*>(value) = ReadIntList(from);
            break;
        }
    }
}

} // namespace game
