#pragma once

#include "game/records/Bags.h"

#include <set>

// Remembers what the player owned when the bag was last closed, so that the bag can mark what has arrived since.
// Nothing of it is saved.
//
// An item that does not stack is recognised by its object. A stack is recognised by its ID, because tidying and moving
// replace the objects: more of a kind that the player already had is not new.

namespace game {

class SeenItems {
public:
    /// Takes everything that the current role wears or carries, and the whole storage, as seen.
    void MarkAllSeen();
    void MarkSeen(const ItemPointer& item);
    bool IsNew(const ItemPointer& item) const;

private:
    std::set<int> stackIDs_;
    std::set<ItemPointer> singles_;
};

} // namespace game
