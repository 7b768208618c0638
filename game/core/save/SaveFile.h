#pragma once

#include "game/records/GameProgressData.h"
#include "game/records/Messages.h"

// The saved game on the device, one file an account, and its other shape: the login reply, which the
// server keeps and the file holds. There the saved game's lists and records stand as JSON texts, one for
// each field.

namespace game {

/// Writes the installed saved game, stamped with the time. When that fails, the old file stays whole.
bool SaveToUserSaveFile(int userID);
/// Reads and installs. A file that can't be read or deciphered changes nothing; one whose content is no
/// saved game leaves none installed.
bool LoadFromUserSaveFile(int userID);
/// Reads without installing, for the upload; none where the file holds no such record.
std::shared_ptr<RegisterOrLoginResMessage> LoadRegisterOrLoginResMessageFromUserSaveFile(int userID);
bool UserSaveFileExists(int userID);
void DeleteUserSaveFile(int userID);
/// Puts a file that can't be loaded aside under another name, so that nothing in it is lost.
void KeepDamagedSaveFile(int userID);

// Both give none where a value can't be converted, and log why.

std::shared_ptr<RegisterOrLoginResMessage> ToRegisterOrLoginResMessage(const GameProgressData& savedGame);
std::unique_ptr<GameProgressData> CreateWithRegisterOrLoginResMessage(const RegisterOrLoginResMessage* record);

} // namespace game
