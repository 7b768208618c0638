#pragma once

#include "game/records/Messages.h"

// Stores the last login's token and account on the device. Tokens are sealed for this installation, so copied files
// can't be used to sign in. Files of earlier versions, with a plain token, are still read.

namespace game {

/// Where an account comes from.
enum class SocialPlatformType : int { None, WeChat, Facebook };

struct UserIDWithToken {
    int UserID = 0;
    std::optional<std::string> Token;
    /// What the player last typed into the login form.
    std::optional<std::string> Account;
    /// A `SocialPlatformType`.
    int SocialPlatform = 0;

    FIELDS(UserIDWithToken, UserID, Token, Account, SocialPlatform)
};

class LoginTokenMgr {
public:
    static bool TokenFileExists();
    /// Returns nothing if the file is missing or unreadable, or its token can't be unsealed on this device.
    static std::optional<UserIDWithToken> ReadTokenFromFile();
    static bool WriteTokenToFile(const UserIDWithToken& login);
    static void DeleteTokenFile();
};

class UserDataMgr {
public:
    static bool UserDataFileExists();
    /// Returns null if the file is missing or unreadable, or its token can't be unsealed on this device.
    static std::shared_ptr<RegisterOrLoginResMessage> ReadUserDataFromFile();
    static bool WriteUserDataToFile(const RegisterOrLoginResMessage& account);
    static void DeleteUserDataFile();
};

} // namespace game
