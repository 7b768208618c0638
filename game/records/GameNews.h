#pragma once

#include "engine/base/Event.h"
#include "game/records/Engine.h"

// What the rules have to tell the screens. The rules only raise these events; start-up connects them
// to the windows. Where nobody listens, nothing is shown and the rules do the same.

namespace game {

struct GameNews {
    /// A line for the player that goes away by itself.
    Event<const std::string&> Tip;
    /// Coins, diamonds or hater coins were spent.
    Event<> BalanceChanged;
    /// The worn items of a role slot changed: its looks and its HP follow.
    Event<int> EquipmentChanged;
    /// An achievement or task may have moved on.
    Event<> DeedCounted;
};

/// The one that all rules speak to.
GameNews& News();

} // namespace game
