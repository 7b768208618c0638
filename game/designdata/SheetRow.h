#pragma once

#include "game/designdata/SheetReader.h"
#include "game/records/Engine.h"

// The base of every row type, with look-ups in its own sheet.
//
//     if (const Monster_Monster* monster = Monster_Monster::GetData(30003)) ...
//
// A row is a plain record with one member a column, in the order of the table files. Rows are made
// by loading and never change or move, so a pointer to one is valid until its sheet is released or read again.

namespace game {

/// A list column, in which an absent list differs from an empty one.
using IntList = std::optional<std::vector<int>>;

template <class Row, class Key = int> struct SheetRow {
    /// Returns null if the sheet has no such row.
    static const Row* GetData(Key key) { return SheetOf<Row>().GetData(key); }
    static int GetDataCount() { return SheetOf<Row>().GetDataCount(); }
    static bool Exists(Key key) { return SheetOf<Row>().Exists(key); }
    /// Calls action(key) for every row, in the order of the table.
    template <class Action> static void ForeachKey(Action action) { SheetOf<Row>().ForeachKey(action); }
    /// Calls action(key, row) for every row, in the order of the table.
    template <class Action> static void Foreach(Action action) { SheetOf<Row>().Foreach(action); }
    /// Frees the rows until a file is read that contains them.
    static void Release() { SheetOf<Row>().Release(); }
};

} // namespace game
