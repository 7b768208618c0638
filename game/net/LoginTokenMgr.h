#pragma once

#include "game/records/Messages.h"

// What the device remembers of the last login: the token that opens the account again, and the account
// itself. Whoever reads the files elsewhere can't sign in with them: tokens are sealed for this
// installation. Files of earlier versions, with a plain token, are still read.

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
    /// None for a missing or unreadable file, or a token that doesn't open here.
    static std::optional<UserIDWithToken> ReadTokenFromFile();
    static bool WriteTokenToFile(const UserIDWithToken& login);
    static void DeleteTokenFile();
};

class UserDataMgr {
public:
    static bool UserDataFileExists();
    /// None for a missing or unreadable file, or a token that doesn't open here.
    static std::shared_ptr<RegisterOrLoginResMessage> ReadUserDataFromFile();
    static bool WriteUserDataToFile(const RegisterOrLoginResMessage& account);
    static void DeleteUserDataFile();
};

} // namespace game
