/*
 * Keeps two JSON files for the server in use: the last login with its token, and the account. Both
 * writers go through `WriteSealed`, which encrypts the token before anything reaches the disk, and
 * both readers go through `Unseal`, which undoes that.
 */
#include "game/net/LoginTokenMgr.h"

#include "engine/base/Crypto.h"
#include "engine/base/Files.h"
#include "game/net/NetSettings.h"
#include "game/records/GlobalDefinition.h"

namespace game {
namespace {

/// The prefix of an encrypted token. A plain token never contains a colon.
constexpr std::string_view kSealed = "sealed:";

// Worked out on each call, because `NetSettings::Use` can switch to a server with another folder.
std::string TokenFile() {
    return NetSettings::Current().ServerFile(Path_Token);
}
std::string UserDataFile() {
    return NetSettings::Current().ServerFile(Path_UserData);
}

// Takes a copy, since the token is replaced by its sealed form while the caller's login must keep
// the plain one. If sealing fails, nothing is written and the previous file stays.
template <class Login> bool WriteSealed(std::string_view file, Login login) {
    if (login.Token) {
        const auto sealed = SecretBox::Current().Seal(*login.Token);
        if (!sealed) return false;
        login.Token = std::string(kSealed) + *sealed;
    }
    return Files::Write(file, ToJson(login), Files::ByteOrderMark | Files::OwnerOnly);
}

/// Decrypts the token in place if it is encrypted. Returns false if that fails.
bool Unseal(std::optional<std::string>& token) {
    if (!token || !token->starts_with(kSealed)) return true;
    // `Open` has finished reading the view when the assignment replaces the text behind it. After
    // a failure the token is unset.
    token = SecretBox::Current().Open(std::string_view(*token).substr(kSealed.size()));
    return token.has_value();
}

} // namespace

bool LoginTokenMgr::TokenFileExists() {
    return Files::Exists(TokenFile());
}

std::optional<UserIDWithToken> LoginTokenMgr::ReadTokenFromFile() {
    const auto text = Files::Read(TokenFile());
    if (!text) return std::nullopt;
    try {
        UserIDWithToken login;
        FromJson(*text, login);
        return Unseal(login.Token) ? std::optional(login) : std::nullopt;
    } catch (const JsonError&) {
        return std::nullopt;
    }
}

bool LoginTokenMgr::WriteTokenToFile(const UserIDWithToken& login) {
    return WriteSealed(TokenFile(), login);
}

void LoginTokenMgr::DeleteTokenFile() {
    Files::Delete(TokenFile());
}

bool UserDataMgr::UserDataFileExists() {
    return Files::Exists(UserDataFile());
}

std::shared_ptr<RegisterOrLoginResMessage> UserDataMgr::ReadUserDataFromFile() {
    const auto text = Files::Read(UserDataFile());
    const auto account = text ? RegisterOrLoginResMessage::DeserializeFromString(*text) : nullptr;
    return account && Unseal(account->Token) ? account : nullptr;
}

bool UserDataMgr::WriteUserDataToFile(const RegisterOrLoginResMessage& account) {
    return WriteSealed(UserDataFile(), account);
}

void UserDataMgr::DeleteUserDataFile() {
    Files::Delete(UserDataFile());
}

} // namespace game
