#include "server/Accounts.h"

#include "engine/base/Clock.h"
#include "engine/base/Crypto.h"
#include "game/core/save/SaveFile.h"
#include "game/net/AccountMessages.h"
#include "server/Digests.h"
#include "server/Strangers.h"

#include <algorithm>

// An account opens by the device that made it, by name and password, or by the token of an earlier
// sign-in. Each sign-in brings a token and makes the device known to the account.
//
// Accounts of social platforms are refused: only the platform can say whose an access token is, and this
// server can't ask it.

namespace server {
namespace {

constexpr int kTokenSize = 24;

const std::string& TextOf(const std::optional<std::string>& text) {
    static const std::string none;
    return text ? *text : none;
}

Account* FindByLogin(Store& store, const std::string& login) {
    for (auto& [id, account] : store.Accounts())
        if (!login.empty() && account.Login == login) return &account;
    return nullptr;
}

Account* FindByOwnDevice(Store& store, const std::string& device) {
    for (auto& [id, account] : store.Accounts())
        if (account.OwnDevice == device) return &account;
    return nullptr;
}

/// New players start in the hall: the floors that teach the game are still to come. Hunger is explained
/// where it first counts.
void SkipTutorials(GameProgressData& game) {
    for (int flag = int(TutorialFlag::TF_REFINE); flag <= int(TutorialFlag::TF_FIRST_LEVELUP); ++flag)
        game.TutorialFlagData[TutorialFlag(flag)] = true;
    game.TutorialFlagData.erase(TutorialFlag::TF_OPEN_HUNGRY);
}

void WelcomeByMail(Account& account) {
    SysRewardNotificationInfo gift;
    constexpr int coins = 1;
    gift.List = {{coins, 200}, {GlobalEnums::Medicine_BigBloodBottle_ID, 3}};
    account.AddNotice("欢迎来到 Varnholt。灯给你留着，这点东西先拿去用", gift);
}

Account& NewAccount(Store& store) {
    if (store.Accounts().empty()) InventPlayers(store);
    Account& account = store.AddAccount();
    GameProgressData game;
    game.UserID = account.UserID;
    game.Name = "";
    SkipTutorials(game);
    account.Save = *ToRegisterOrLoginResMessage(game);
    WelcomeByMail(account);
    return account;
}

int NextSignIn(Store& store) {
    int last = 0;
    for (const auto& [id, account] : store.Accounts())
        for (const KnownDevice& device : account.Devices) last = std::max(last, device.LastSignIn);
    return last + 1;
}

MessageWithType SignIn(Store& store, Account& account, const BaseReqMessage& request, const std::string& token) {
    const std::string digest = Digest(request.DeviceID);
    auto device = std::ranges::find(account.Devices, digest, &KnownDevice::ID);
    if (device == account.Devices.end()) device = account.Devices.insert(device, {digest, "", 0});
    device->Token = Digest(token);
    device->LastSignIn = NextSignIn(store);
    store.Keep(account);

    RegisterOrLoginResMessage reply = account.Save;
    reply.Token = token;
    return reply;
}

std::string NewToken() {
    return ToBase64(RandomBytes(kTokenSize));
}

MessageWithType SignInByDevice(Store& store, const BaseReqMessage& request) {
    if (request.DeviceID.empty()) return Result(ERR_CREATE_ACCOUNT_FAILED, "The device has no ID");
    const std::string device = Digest(request.DeviceID);
    Account* known = FindByOwnDevice(store, device);
    Account& account = known ? *known : NewAccount(store);
    account.OwnDevice = device;
    return SignIn(store, account, request, NewToken());
}

MessageWithType Register(Store& store, const RegisterAccountReqMessage& request) {
    const std::string login = Trim(TextOf(request.Account));
    if (login.empty() || TextOf(request.Password).empty() || request.DeviceID.empty() || request.SocialPlatform != 0)
        return Result(ERR_CREATE_ACCOUNT_FAILED);
    if (FindByLogin(store, login)) return Result(ERR_ACCOUNT_ALREADY_EXIST);
    Account& account = NewAccount(store);
    account.Login = login;
    account.PasswordHash = HashPassword(*request.Password);
    return SignIn(store, account, request, NewToken());
}

MessageWithType SignInByPassword(Store& store, const LoginWithAccountReqMessage& request) {
    Account* account = FindByLogin(store, Trim(TextOf(request.Account)));
    if (!account) return Result(ERR_ACCOUNT_NOT_EXIST);
    if (request.DeviceID.empty() || !IsPassword(TextOf(request.Password), account->PasswordHash))
        return Result(ERR_WRONG_ACCOUNT_OR_PASSWORD);
    return SignIn(store, *account, request, NewToken());
}

/// A token keeps opening its account, so that a reply that got lost locks nobody out.
MessageWithType SignInByToken(Store& store, const LoginWithTokenReqMessage& request) {
    Account* account = store.FindAccount(request.UserID);
    const std::string token = Digest(TextOf(request.Token));
    const bool isValid = account && !request.DeviceID.empty() &&
                         std::ranges::find(account->Devices, token, &KnownDevice::Token) != account->Devices.end();
    if (!isValid) return Result(ERR_ACCOUNT_RELOGIN);
    return SignIn(store, *account, request, *request.Token);
}

MessageWithType Rename(Store& store, const std::string& name, Account& sender) {
    constexpr std::size_t longest = 100;
    if (name.empty() || name.size() > longest) return Result(ERR_DB_ERROR, "The name is empty or too long");
    for (const auto& [id, account] : store.Accounts())
        if (id != sender.UserID && account.Name() == name) return Result(ERR_NAME_ALREADY_EXIST);
    sender.Save.Name = name;
    store.Keep(sender);
    return Result(ERR_OK);
}

} // namespace

void AnswerAccounts(Requests& requests, Store& store) {
    requests.OnSignIn<RegisterOrLoginWithDeviceIDReqMessage>(
        [&](const auto& request) { return SignInByDevice(store, request); });
    requests.OnSignIn<RegisterAccountReqMessage>([&](const auto& request) { return Register(store, request); });
    requests.OnSignIn<LoginWithAccountReqMessage>(
        [&](const auto& request) { return SignInByPassword(store, request); });
    requests.OnSignIn<LoginWithTokenReqMessage>([&](const auto& request) { return SignInByToken(store, request); });
    requests.OnSignIn<RegisterOrLoginWithJudgeReqMessage>(
        [](const auto&) { return Result(ERR_ACCOUNT_HAS_SECURE_PROBLEM, "Social accounts can't be checked here"); });
    requests.OnSignIn<SocialAccountWhetherExistsReqMessage>([](const auto&) { return Result(ERR_ACCOUNT_NOT_EXIST); });

    requests.On<UpdateNameReqMessage>(
        [&](const auto& request, Account& sender) { return Rename(store, Trim(TextOf(request.Name)), sender); });

    const auto keep = [&](const Account& account) {
        store.Keep(account);
        return Result(store.Works() ? ERR_OK : ERR_DB_ERROR);
    };
    requests.On<UpdateRoleInfoReqMessage>([=](const auto& request, Account& sender) {
        sender.Save.Roles = request.Roles;
        sender.Save.BagItems = request.BagItems;
        sender.Save.CurrentRoleIdx = request.CurrentRoleIdx;
        return keep(sender);
    });
    requests.On<UploadSaveReqMessage>([=](const auto& request, Account& sender) {
        request.CopyTo(sender.Save);
        sender.Save.UserID = sender.UserID;
        return keep(sender);
    });
    requests.On<UploadTutorialFlagDataReqMessage>([=](const auto& request, Account& sender) {
        sender.Save.TutorialFlagData = request.TutorialFlagData;
        return keep(sender);
    });
    requests.On<UploadAchievementFlagDataReqMessage>([=](const auto& request, Account& sender) {
        sender.Save.AchievementFlagData = request.AchievementFlagData;
        return keep(sender);
    });
    requests.On<UploadTaskDatasReqMessage>([=](const auto& request, Account& sender) {
        sender.Save.TaskDatas = request.TaskDatas;
        return keep(sender);
    });
}

} // namespace server
