/*
 * Settles which saved game counts after a sign-in, the device's or the server's, and derives from
 * it the screen that comes next. The choice leaves its result installed in GameProgressData, where
 * the current role is then looked up.
 */
#include "game/net/screens/SignedIn.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "game/core/save/SaveFile.h"

#include <regex>

namespace game {

static bool TakeServersCopy(const RegisterOrLoginResMessage& account, bool replacesDamaged) {
    auto savedGame = CreateWithRegisterOrLoginResMessage(&account);
    if (!savedGame) {
        Log::Warning("CreateWithRegisterOrLoginResMessage Failed!");
        return false;
    }
    GameProgressData::Install(std::move(savedGame));
    // The damaged file has to be put aside before the save below writes this user's file anew.
    if (replacesDamaged) KeepDamagedSaveFile(account.UserID);
    if (!SaveToUserSaveFile(account.UserID)) {
        Log::Warning("Save File Created Failed!");
        return false;
    }
    Log::Info("Save File Created Successfully!");
    return true;
}

static bool ChooseSavedGame(const RegisterOrLoginResMessage& account) {
    if (!UserSaveFileExists(account.UserID)) return TakeServersCopy(account, false);
    if (!LoadFromUserSaveFile(account.UserID)) {
        Log::Warning("Failed to Load Save!");
        return TakeServersCopy(account, true);
    }
    Log::Info("Loade Save Succeeded!");
    // A server time of 0 rules out its copy. Otherwise the later one wins: 100 here against 200
    // there takes the server's, while equal times keep the device's.
    const bool isOlder = account.TimeStamp != 0 && GameProgressData::Instance()->TimeStamp < account.TimeStamp;
    return !isOlder || TakeServersCopy(account, false);
}

SignedInTo SettleSavedGame(const RegisterOrLoginResMessage& account) {
    // An account without a name goes to naming before any saved game is read or written.
    if (Trim(account.Name.value_or("")).empty()) return SignedInTo::Naming;
    if (!ChooseSavedGame(account)) return SignedInTo::Nowhere;
    const RoleData* role = GameProgressData::Instance()->CurrentRole();
    return role && IsProfession(role->ID) && role->isAlive ? SignedInTo::Game : SignedInTo::Roles;
}

bool IsEmailAddress(std::string_view account) {
    static const std::regex pattern(
        R"(^[A-Za-z0-9_][A-Za-z0-9_-]*@([A-Za-z0-9_][A-Za-z0-9_-]*\.)+[A-Za-z0-9_][A-Za-z0-9_-]*$)");
    // Nothing that long is an address, and the pattern's cost grows with the text.
    constexpr std::size_t longest = 254;
    return account.size() <= longest && std::regex_match(account.begin(), account.end(), pattern);
}

} // namespace game
