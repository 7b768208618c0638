#pragma once

#include "game/designdata/SheetColumns.h"

#include <memory>
#include <memory_resource>
#include <unordered_map>

// One sheet of the design data in memory: all rows, decoded, by key and in file order.

namespace game {

/// The part of a sheet's reader that doesn't depend on the row type. A key is an int or a std::string.
template <class StoredKey> class SheetRows {
public:
    using Key = std::conditional_t<std::is_same_v<StoredKey, std::string>, std::string_view, int>;

    SheetRows();
    ~SheetRows();

    int GetDataCount() const { return static_cast<int>(keys_.size()); }
    bool Exists(Key key) const { return index_->placeOfKey.contains(key); }
    template <class Action> void ForeachKey(Action action) const {
        for (const Key key : keys_) action(key);
    }

    /// Returns whether a file has contained the sheet, even without rows.
    bool Loaded() const { return rows_ != nullptr; }
    void Release();

protected:
    /// The map's nodes share a few allocations, which saves a seventh of the time to read a sheet.
    struct Index {
        std::pmr::monotonic_buffer_resource memory;
        std::pmr::unordered_map<Key, int> placeOfKey{&memory};
    };

    std::string Read(TableBytes at, const RowType& type);

    std::vector<StoredKey> keys_;
    std::unique_ptr<Index> index_;
    RowArray rows_;

private:
    void Swap(SheetRows& other);
};

template <class Row> class SheetReader : public SheetRows<decltype(Row::ID)> {
    using Base = SheetRows<decltype(Row::ID)>;

public:
    using typename Base::Key;

    /// Returns null if the sheet has no such row.
    const Row* GetData(Key key) const {
        const auto found = this->index_->placeOfKey.find(key);
        return found == this->index_->placeOfKey.end() ? nullptr : FirstRow() + found->second;
    }
    template <class Action> void Foreach(Action action) const {
        const Row* row = FirstRow();
        for (const Key key : this->keys_) action(key, *row++);
    }

    /// Reads the sheet that starts at this position. On a format error it returns the message and keeps its old rows.
    std::string Read(const TableBytes& at) { return Base::Read(at, kRowType<Row>); }

private:
    const Row* FirstRow() const { return static_cast<const Row*>(this->rows_.get()); }
};

/// Returns the process's single reader of a sheet.
template <class Row> SheetReader<Row>& SheetOf() {
    static SheetReader<Row> sheet;
    return sheet;
}

} // namespace game
