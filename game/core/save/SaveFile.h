#pragma once

#include "game/records/GameProgressData.h"
#include "game/records/Messages.h"
#include "game/records/Utils.h"

// Reads and writes the save file, one for each account, and converts the saved game to and from the login reply. The
// file and the server both hold that record, in which each list or record of the saved game is a JSON text.

namespace game {

/// Writes the installed saved game, stamped with `time`, or with one second more than the previous stamp if that is
/// later. When writing fails, the old file stays whole and the player gets a tip.
bool SaveToUserSaveFile(int userID, int time = GetTimestamp());
/// The same with the time that the saved game has, for a copy that nobody has played on yet: a later time would let it
/// replace one with more progress at the next login.
bool CopyToUserSaveFile(int userID);
/// Reads the file and installs its saved game. A file that can't be read or deciphered changes nothing; one with
/// invalid content leaves no saved game installed.
bool LoadFromUserSaveFile(int userID);
/// Reads the file's record for an upload, without installing it. Returns null if it can't be read.
std::shared_ptr<RegisterOrLoginResMessage> LoadRegisterOrLoginResMessageFromUserSaveFile(int userID);
bool UserSaveFileExists(int userID);
void DeleteUserSaveFile(int userID);
/// Renames a file that is damaged or belongs to another server's player, never over one that was kept earlier.
/// Returns false, with a tip, if the file is still in its place.
bool SetSaveFileAside(int userID);
/// Replaces the account's save if a newer one is below "OtherServers": earlier versions kept it there while the player
/// hosted the own server. The replaced one is set aside. Returns false, with a tip, if that fails.
bool FetchHostedSave(const RegisterOrLoginResMessage& account);
/// Shows the tip that something could not be written to the disk.
void TellSaveFailed();

// Write, read and test the old single file "Save", which is not ciphered and belongs to no account.

bool SaveToFile();
bool LoadFromFile();
bool SaveFileExists();

/// Only parses: it neither pads the slots nor looks at the tables. Throws JsonError if the record is no saved game.
std::unique_ptr<GameProgressData> ReadSavedGame(const RegisterOrLoginResMessage& record);

// Both return null if a value can't be converted, and log why.

std::shared_ptr<RegisterOrLoginResMessage> ToRegisterOrLoginResMessage(const GameProgressData& savedGame);
std::unique_ptr<GameProgressData> CreateWithRegisterOrLoginResMessage(const RegisterOrLoginResMessage* record);

} // namespace game
