#pragma once

#include "engine/base/Event.h"
#include "game/records/Engine.h"

// The events by which the rules notify the screens. The rules only raise them, and GlobalInstance connects them to the
// windows. The rules work the same without listeners.

namespace game {

struct GameNews {
    /// A tip is to be shown to the player.
    Event<const std::string&> Tip;
    /// The balance of coins, diamonds or hater coins has changed.
    Event<> BalanceChanged;
    /// The worn items of a role slot have changed, so its avatar and HP need updating.
    Event<int> EquipmentChanged;
    /// An achievement or task counter may have changed.
    Event<> DeedCounted;
};

/// Returns the process's single instance.
GameNews& News();

} // namespace game
