#pragma once

#include "game/records/Messages.h"

#include <string_view>

// The handling of a successful login: which saved game is used, and which screen comes next.

namespace game {

enum class SignedInTo { Nowhere, Naming, Roles, Game };

/// Installs the device's saved game, or the server's if that is newer. A file that is damaged or belongs to another
/// server's player is renamed and kept. Returns Nowhere, with no saved game installed, if none can be used or written.
/// For an account without a name it installs nothing and returns Naming.
SignedInTo SettleSavedGame(const RegisterOrLoginResMessage& account);

/// Lets a known player go on after the database of the game's own server has been replaced: the new account takes over
/// the saved game of the user that the player was, and its name. Does nothing for an account that has a name, or if
/// there is no such game. Returns false, after a tip, if it fails; then nothing is lost and the next login tries again.
bool InheritSavedGame(int formerUserID, RegisterOrLoginResMessage& account);

/// Returns whether the text is a name, an at sign, and at least two labels joined by dots.
bool IsEmailAddress(std::string_view account);

} // namespace game
