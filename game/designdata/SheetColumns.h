#pragma once

#include "game/designdata/TableBytes.h"
#include "game/records/Engine.h"

// The columns of a sheet, taken from the field list of its row type. Reading table files and compiling them both follow
// this list, so a column is declared only once.

namespace game {

/// Rows of one type, one after another.
using RowArray = std::unique_ptr<void, void (*)(void* rows)>;

/// A type-erased description of a row type.
struct RowType {
    const RecordType& (*fields)();
    std::size_t size;
    RowArray (*make)(int count);
};

template <class Row>
constexpr RowType kRowType{&Row::FieldsOf, sizeof(Row), [](int count) {
                               return RowArray(new Row[count], [](void* rows) { delete[] static_cast<Row*>(rows); });
                           }};

enum class ColumnType { Int32, Float32, UInt8, Int8, Text, IntList };

struct Column {
    std::string_view name;
    ColumnType type;
    /// The member's offset in the row.
    std::size_t offset;
};
using Columns = std::vector<Column>;

Columns ColumnsOf(const RowType& type);

/// Fills the row's columns one after another from the bytes.
void ReadRow(TableBytes& from, const Columns& columns, void* row);

} // namespace game
