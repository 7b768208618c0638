#pragma once

#include "game/records/GameProgressData.h"
#include "game/records/Messages.h"

// The saved game on the device, one file an account, and its other shape: the login reply, which the
// server keeps and the file holds. There the saved game's lists and records stand as JSON texts, one for
// each field.

namespace game {

/// Writes the installed saved game, stamped with the time. When that fails, the old file stays whole and
/// the player gets a tip.
bool SaveToUserSaveFile(int userID);
/// Reads and installs. A file that can't be read or deciphered changes nothing; one whose content is no
/// saved game leaves none installed.
bool LoadFromUserSaveFile(int userID);
/// Reads without installing, for the upload; none where the file holds no such record.
std::shared_ptr<RegisterOrLoginResMessage> LoadRegisterOrLoginResMessageFromUserSaveFile(int userID);
bool UserSaveFileExists(int userID);
void DeleteUserSaveFile(int userID);
/// Renames a file that is damaged or belongs to another server's player, never over one that was kept earlier.
/// Returns false, with a tip, if the file is still in its place.
bool SetSaveFileAside(int userID);
/// Shows the tip that something could not be written to the disk.
void TellSaveFailed();

// The same for the old single file "Save", which is not ciphered and belongs to no account.

bool SaveToFile();
bool LoadFromFile();
bool SaveFileExists();

/// Only parses: it neither pads the slots nor looks at the tables. Throws JsonError if the record is no saved game.
std::unique_ptr<GameProgressData> ReadSavedGame(const RegisterOrLoginResMessage& record);

// Both return null if a value can't be converted, and log why.

std::shared_ptr<RegisterOrLoginResMessage> ToRegisterOrLoginResMessage(const GameProgressData& savedGame);
std::unique_ptr<GameProgressData> CreateWithRegisterOrLoginResMessage(const RegisterOrLoginResMessage* record);

} // namespace game
