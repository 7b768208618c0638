/*
 * Settles which saved game a login continues with. SettleSavedGame compares the device's file with
 * the server's copy through ChooseSavedGame, then picks the next screen from the current role of
 * the installed game. InheritSavedGame gives a nameless account the game and name of a former
 * user; it writes the name into the account, so it has to run first for SettleSavedGame to see it.
 * Both work on the one game that GameProgressData has installed.
 */
#include "game/net/scene/SignedIn.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "game/core/save/SaveFile.h"
#include "game/core/scene/SaveUpload.h"
#include "game/core/screens/Notices.h"
#include "game/designdata/Localization.h"
#include "game/net/AccountMessages.h"
#include "game/net/NetSettings.h"
#include "game/net/ServerReply.h"

#include <algorithm>

namespace game {

// Installs the server's copy and writes it to the user's file. With `keepsFile` the present file
// is set aside first; an older file of the same account is simply overwritten. After a failure the
// copy may still be installed, and SettleSavedGame removes it.
static bool TakeServersCopy(const RegisterOrLoginResMessage& account, bool keepsFile) {
    auto savedGame = CreateWithRegisterOrLoginResMessage(&account);
    if (!savedGame) {
        Log::Warning("CreateWithRegisterOrLoginResMessage Failed!");
        ShowTip(LocalizationMgr::Get("TEXT_SAVEUNREADABLE"));
        return false;
    }
    GameProgressData::Install(std::move(savedGame));
    // Has to come before the copy, which would otherwise overwrite the file that is to be kept. If
    // it fails, nothing is written.
    if (keepsFile && !SetSaveFileAside(account.UserID)) return false;
    if (!CopyToUserSaveFile(account.UserID)) {
        Log::Warning("Save File Created Failed!");
        return false;
    }
    Log::Info("Save File Created Successfully!");
    return true;
}

static bool ChooseSavedGame(const RegisterOrLoginResMessage& account) {
    if (!FetchHostedSave(account)) return false;
    if (!UserSaveFileExists(account.UserID)) return TakeServersCopy(account, false);
    if (!LoadFromUserSaveFile(account.UserID)) {
        Log::Warning("Failed to Load Save!");
        return TakeServersCopy(account, true);
    }
    Log::Info("Loade Save Succeeded!");
    // User IDs repeat between servers, and a name never changes, so a different name means a different account.
    const bool isFromAnotherServer = GameProgressData::Instance()->Name != account.Name;
    if (isFromAnotherServer) return TakeServersCopy(account, true);
    // A server time of 0 doesn't count as newer. With 100 on the device and 200 on the server, the
    // server's copy is taken; with equal times or 300 on the device, the device's game stays.
    const bool isOlder = account.TimeStamp != 0 && GameProgressData::Instance()->TimeStamp < account.TimeStamp;
    return !isOlder || TakeServersCopy(account, false);
}

static bool HasName(const RegisterOrLoginResMessage& account) {
    return !Trim(account.Name.value_or("")).empty();
}

SignedInTo SettleSavedGame(const RegisterOrLoginResMessage& account) {
    if (!HasName(account)) return SignedInTo::Naming;
    if (!ChooseSavedGame(account)) {
        // With a saved game installed, quitting would upload the outdated file over the server's copy.
        GameProgressData::Install(nullptr);
        return SignedInTo::Nowhere;
    }
    // Without a current role, or with one that is dead or whose ID is no profession, the player
    // goes to Roles.
    const RoleData* role = GameProgressData::Instance()->CurrentRole();
    return role && IsProfession(role->ID) && role->isAlive ? SignedInTo::Game : SignedInTo::Roles;
}

// The ID is changed before the game is written, so that the new file carries it. A file already
// under the new ID is set aside, and the former user's file isn't touched.
static bool MoveSavedGame(int newUserID) {
    GameProgressData::Instance()->UserID = newUserID;
    return SetSaveFileAside(newUserID) && CopyToUserSaveFile(newUserID);
}

static bool UploadInstalledGame() {
    const auto record = ToRegisterOrLoginResMessage(*GameProgressData::Instance());
    const UploadOutcome outcome = record ? UploadSave(UploadSaveReqMessage(*record))
                                         : UploadOutcome{false, Localization::TEXT_UPLOADSAVEFAILED()};
    if (!outcome.succeeded) ShowTip(outcome.text);
    return outcome.succeeded;
}

bool InheritSavedGame(int formerUserID, RegisterOrLoginResMessage& account) {
    const bool isOwnServer = NetSettings::Current().serverFolder.empty();
    // The order of the tests matters: loading installs the former user's game, which must happen
    // only for a nameless account on the game's own server. True means here that there is nothing
    // to inherit and the login can go on.
    if (HasName(account) || !isOwnServer || !LoadFromUserSaveFile(formerUserID)) return true;
    if (account.UserID != formerUserID && !MoveSavedGame(account.UserID)) return false;
    // The name comes last: a named account without a saved game begins a new one at its next login elsewhere.
    if (!UploadInstalledGame()) return false;
    UpdateNameReqMessage naming;
    naming.UserID = account.UserID;
    naming.Name = account.Name = GameProgressData::Instance()->Name;
    const auto reply = AskServer(naming);
    if (!reply) reply.ShowFailure();
    return bool(reply);
}

/// A label has letters, digits, underscores and hyphens, and doesn't start with a hyphen.
static bool IsLabel(std::string_view text) {
    constexpr auto letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_-";
    return !text.empty() && text.front() != '-' && text.find_first_not_of(letters) == text.npos;
}

bool IsEmailAddress(std::string_view account) {
    const auto at = account.find('@');
    if (at == account.npos) return false;
    // Splitting at the first at sign leaves a second one in the domain, where IsLabel refuses it.
    const auto name = Split(account.substr(0, at), '.'), domain = Split(account.substr(at + 1), '.');
    return domain.size() > 1 && std::ranges::all_of(name, IsLabel) && std::ranges::all_of(domain, IsLabel);
}

} // namespace game
