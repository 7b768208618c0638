#pragma once

#include "game/records/Messages.h"

#include <string_view>

// What follows from a successful login: which saved game counts, and where the player goes.

namespace game {

enum class SignedInTo { Nowhere, Naming, Roles, Game };

/// Installs the device's saved game, or the server's if that is newer. A file that is damaged or belongs to another
/// server's player is renamed and kept. Returns Nowhere, with no saved game installed, if none can be used or written.
SignedInTo SettleSavedGame(const RegisterOrLoginResMessage& account);

/// A name, and behind the at sign at least two labels joined by dots.
bool IsEmailAddress(std::string_view account);

} // namespace game
