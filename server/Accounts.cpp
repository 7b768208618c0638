#include "server/Accounts.h"

#include "engine/base/Crypto.h"
#include "game/core/save/SaveFile.h"
#include "game/items/Prices.h"
#include "game/net/AccountMessages.h"
#include "server/Digests.h"
#include "server/InventedPlayers.h"

#include <algorithm>

// A player signs in by the device that created the account, by name and password, or by the token of an earlier
// sign-in. Each sign-in returns a token and registers the device with the account.
//
// Accounts of social platforms are refused: only the platform can verify an access token, and this server can't reach
// it.

namespace server {
namespace {

constexpr int kTokenSize = 24;

const std::string& TextOf(const std::optional<std::string>& text) {
    static const std::string none;
    return text ? *text : none;
}

void WelcomeByMail(Account& account) {
    SysRewardNotificationInfo gift;
    constexpr int coins = 1;
    gift.List = {{coins, 200}, {GlobalEnums::Medicine_BigBloodBottle_ID, 3}};
    account.AddNotice("欢迎来到 Varnholt。灯给你留着，这点东西先拿去用", gift);
}

Account NewAccount(Store& store) {
    if (!store.HasAccounts()) InventPlayers(store);
    Account account = store.AddAccount();
    WelcomeByMail(account);
    // The game sets the same balances after naming, but may be killed, or lose the reply, before it has saved them.
    GameProgressData newGame;
    SetStartingBalances(newGame);
    store.KeepSave(account, *ToRegisterOrLoginResMessage(newGame));
    return account;
}

MessageWithType SignIn(Store& store, const Account& account, const BaseReqMessage& request, const std::string& token) {
    store.KeepSignIn(account.UserID, Digest(request.DeviceID), Digest(token));
    RegisterOrLoginResMessage reply = store.SaveOf(account);
    reply.Token = token;
    return reply;
}

std::string NewToken() {
    return ToBase64(RandomBytes(kTokenSize));
}

MessageWithType SignInByDevice(Store& store, const BaseReqMessage& request) {
    if (request.DeviceID.empty()) return Result(ERR_CREATE_ACCOUNT_FAILED, "The device has no ID");
    const std::string device = Digest(request.DeviceID);
    std::optional<Account> account = store.FindByOwnDevice(device);
    if (!account) {
        account = NewAccount(store);
        account->OwnDevice = device;
        store.Keep(*account);
    }
    return SignIn(store, *account, request, NewToken());
}

MessageWithType Register(Requests& requests, Store& store, const RegisterAccountReqMessage& request) {
    const std::string login = Trim(TextOf(request.Account));
    if (login.empty() || TextOf(request.Password).empty() || request.DeviceID.empty() || request.SocialPlatform != 0)
        return Result(ERR_CREATE_ACCOUNT_FAILED);
    const std::string passwordHash = HashPassword(*request.Password);
    return requests.InTransaction([&]() -> MessageWithType {
        if (store.FindByLogin(login)) return Result(ERR_ACCOUNT_ALREADY_EXIST);
        Account account = NewAccount(store);
        account.Login = login;
        account.PasswordHash = passwordHash;
        store.Keep(account);
        return SignIn(store, account, request, NewToken());
    });
}

MessageWithType SignInByPassword(Requests& requests, Store& store, const LoginWithAccountReqMessage& request) {
    std::optional<Account> account;
    store.Transact([&] {
        account = store.FindByLogin(Trim(TextOf(request.Account)));
        return true;
    });
    if (!account) return Result(ERR_ACCOUNT_NOT_EXIST);
    if (request.DeviceID.empty() || !IsPassword(TextOf(request.Password), account->PasswordHash))
        return Result(ERR_WRONG_ACCOUNT_OR_PASSWORD);
    return requests.InTransaction([&] { return SignIn(store, *account, request, NewToken()); });
}

/// A token stays valid after use, so that a lost reply locks nobody out. The device that created the account opens it
/// with an outdated token too, as it could without any: the game keeps a token for each address of this server, and a
/// sign-in replaces the device's earlier one.
MessageWithType SignInByToken(Store& store, const LoginWithTokenReqMessage& request) {
    if (request.DeviceID.empty()) return Result(ERR_ACCOUNT_RELOGIN);
    // The account was in an earlier database. Its player begins in this one as on a new device.
    const auto account = store.FindAccount(request.UserID);
    if (!account) return SignInByDevice(store, request);
    const std::string& token = TextOf(request.Token);
    if (store.HasToken(account->UserID, Digest(token))) return SignIn(store, *account, request, token);
    const auto own = store.FindByOwnDevice(Digest(request.DeviceID));
    if (!own || own->UserID != request.UserID) return Result(ERR_ACCOUNT_RELOGIN);
    return SignIn(store, *own, request, NewToken());
}

/// Returns whether there is more than the starting balances that a new account has. Its first role arrives before the
/// first upload, and sets no time.
bool HasBeenPlayed(const RegisterOrLoginResMessage& save) {
    const auto isTaken = [](const std::optional<RoleData>& slot) { return slot.has_value(); };
    return save.TimeStamp != 0 || std::ranges::any_of(ReadSavedGame(save)->Roles, isTaken);
}

/// The game begins anew after a naming. So an account can be named again only until it has been played, as when the
/// first reply was lost. After that, the request comes from a naming page that was left open.
MessageWithType Rename(Store& store, const std::string& name, Account& sender) {
    if (!sender.Name.empty() && HasBeenPlayed(store.SaveOf(sender))) return Result(ERR_ACCOUNT_RELOGIN);
    constexpr std::size_t longest = 100;
    if (name.empty() || name.size() > longest) return Result(ERR_DB_ERROR, "The name is empty or too long");
    if (name != sender.Name && store.FindByName(name)) return Result(ERR_NAME_ALREADY_EXIST);
    sender.Name = name;
    store.Keep(sender);
    return Result(ERR_OK);
}

/// Refuses a copy that is older than the stored one: another device may have played on since. An equally old one can be
/// the same upload again, whose first reply was lost.
MessageWithType KeepUpload(Store& store, const UploadSaveReqMessage& request, Account& sender) {
    if (request.TimeStamp < store.SaveOf(sender).TimeStamp) return Result(ERR_DB_ERROR, "There is a newer saved game");
    RegisterOrLoginResMessage save;
    request.CopyTo(save);
    store.KeepSave(sender, save);
    return Result(ERR_OK);
}

/// Answers a request that replaces some fields of the saved game, which keeps its time.
template <class Request, class Change> void OnUpload(Requests& requests, Store& store, Change change) {
    requests.On<Request>([&store, change](const Request& request, Account& sender) {
        RegisterOrLoginResMessage save = store.SaveOf(sender);
        change(request, save);
        store.KeepSave(sender, save);
        return Result(ERR_OK);
    });
}

} // namespace

void AddAccountHandlers(Requests& requests, Store& store) {
    requests.OnSignIn<RegisterOrLoginWithDeviceIDReqMessage>(
        [&](const auto& request) { return SignInByDevice(store, request); });
    requests.OnPassword<RegisterAccountReqMessage>(
        [&](const auto& request) { return Register(requests, store, request); });
    requests.OnPassword<LoginWithAccountReqMessage>(
        [&](const auto& request) { return SignInByPassword(requests, store, request); });
    requests.OnSignIn<LoginWithTokenReqMessage>([&](const auto& request) { return SignInByToken(store, request); });
    requests.OnSignIn<RegisterOrLoginWithJudgeReqMessage>(
        [](const auto&) { return Result(ERR_ACCOUNT_HAS_SECURE_PROBLEM, "Social accounts can't be checked here"); });
    requests.OnSignIn<SocialAccountWhetherExistsReqMessage>([](const auto&) { return Result(ERR_ACCOUNT_NOT_EXIST); });

    requests.On<UpdateNameReqMessage>(
        [&](const auto& request, Account& sender) { return Rename(store, Trim(TextOf(request.Name)), sender); });

    requests.On<UploadSaveReqMessage>(
        [&](const auto& request, Account& sender) { return KeepUpload(store, request, sender); });
    OnUpload<UpdateRoleInfoReqMessage>(requests, store, [](const auto& request, auto& save) {
        save.Roles = request.Roles;
        save.BagItems = request.BagItems;
        save.CurrentRoleIdx = request.CurrentRoleIdx;
        // The role comes from the role screen, and the saved floor may be that of one that died.
        save.DoorDatas = save.VisitedRoomIDs = "[]";
        save.BattleDatas = "null";
    });
    OnUpload<UploadTutorialFlagDataReqMessage>(
        requests, store, [](const auto& request, auto& save) { save.TutorialFlagData = request.TutorialFlagData; });
    OnUpload<UploadAchievementFlagDataReqMessage>(requests, store, [](const auto& request, auto& save) {
        save.AchievementFlagData = request.AchievementFlagData;
    });
    OnUpload<UploadTaskDatasReqMessage>(requests, store,
                                        [](const auto& request, auto& save) { save.TaskDatas = request.TaskDatas; });
}

} // namespace server
