#include "game/designdata/SheetReader.h"

#include "engine/base/Text.h"

// A sheet is a row count, the size of its index in bytes, the index (the key and the size of each row)
// and the rows, packed. The sizes tell where rows start; the columns of a row follow one another.

namespace game {
namespace {

void ReadKey(TableBytes& from, int& key) {
    key = from.Int32();
}
void ReadKey(TableBytes& from, std::string& key) {
    key = from.Text();
}

} // namespace

template <class StoredKey> SheetRows<StoredKey>::SheetRows()
    : index_(std::make_unique<Index>()), rows_(nullptr, [](void*) {}) {}
template <class StoredKey> SheetRows<StoredKey>::~SheetRows() = default;

template <class StoredKey> std::string SheetRows<StoredKey>::Read(TableBytes at, const RowType& type) {
    const int count = at.Int32();
    const int indexSize = at.Int32();
    if (at.Failed() || count < 0 || count > at.Left()) return "it has fewer rows than it counts";
    if (indexSize < 0) return "the size of its index is negative";

    const Columns columns = ColumnsOf(type);
    SheetRows sheet;
    sheet.keys_.resize(count);
    sheet.index_->placeOfKey.reserve(count);
    sheet.rows_ = type.make(count);

    TableBytes rowStart = at.From(at.Position() + indexSize);
    auto* row = static_cast<std::byte*>(sheet.rows_.get());
    for (int i = 0; i < count; ++i, row += type.size) {
        StoredKey& key = sheet.keys_[i];
        ReadKey(at, key);
        const int rowSize = at.UInt16();

        TableBytes column = rowStart;
        ReadRow(column, columns, row);
        if (at.Failed() || column.Failed()) return Format("row {0} lies outside the file", i);
        if (!sheet.index_->placeOfKey.emplace(key, i).second) return Format("the key {0} stands twice", key);
        rowStart = rowStart.From(rowStart.Position() + rowSize);
    }
    Swap(sheet);
    return "";
}

template <class StoredKey> void SheetRows<StoredKey>::Release() {
    SheetRows none;
    Swap(none);
}

template <class StoredKey> void SheetRows<StoredKey>::Swap(SheetRows& other) {
    keys_.swap(other.keys_);
    index_.swap(other.index_);
    rows_.swap(other.rows_);
}

template class SheetRows<int>;
template class SheetRows<std::string>;

} // namespace game
