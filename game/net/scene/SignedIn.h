#pragma once

#include "game/records/Messages.h"

#include <string_view>

// What follows from a successful login: which saved game counts, and where the player goes.

namespace game {

enum class SignedInTo { Nowhere, Naming, Roles, Game };

/// The device keeps its saved game unless the server's is newer. Nowhere when neither can be used; the log
/// says why.
SignedInTo SettleSavedGame(const RegisterOrLoginResMessage& account);

/// A name, and behind the at sign at least two labels joined by dots.
bool IsEmailAddress(std::string_view account);

} // namespace game
