#include "server/Store.h"

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

#include <algorithm>
#include <filesystem>

namespace server {
namespace {

constexpr std::string_view kFolder = "Server";
constexpr std::string_view kAccount = "Account_";
constexpr std::string_view kStrangers = "Server/Strangers";
constexpr std::string_view kDeadRoles = "Server/DeadRoles";

std::string AccountFile(int userID) {
    return Format("{0}/{1}{2}", kFolder, kAccount, userID);
}

/// False when there is a file that can't be read.
template <class T> bool ReadFile(std::string_view name, T& value) {
    const auto content = Files::Read(name);
    if (!content) return !Files::Exists(name);
    try {
        FromJson(*content, value);
        return true;
    } catch (const JsonError& error) {
        Log::Error("The server leaves out {0}: {1}", name, std::string_view(error.what()));
        return false;
    }
}

} // namespace

std::vector<std::optional<RoleData>> Account::Roles() const {
    std::vector<std::optional<RoleData>> roles;
    try {
        FromJson(Save.Roles.value_or("[]"), roles);
    } catch (const JsonError&) {
        roles.clear();
    }
    return roles;
}

int Account::HighestFloor() const {
    int highest = 0;
    for (const auto& role : Roles())
        if (role) highest = std::max(highest, role->maxFloor);
    return highest;
}

void Account::AddNotice(std::string text, const BaseNotificationInfo& info) {
    NotificationData notice;
    notice.ID = int(Notices.size()) + 1;
    notice.UserID = UserID;
    notice.Message = std::move(text);
    notice.Info = ToJson(info);
    notice.CreateTime = int(Clock::UnixTime());
    Notices.push_back(std::move(notice));
}

std::vector<NotificationData> Account::OpenNotices(NotificationType type) const {
    std::vector<NotificationData> open;
    for (const NotificationData& notice : Notices) {
        const auto info = BaseNotificationInfo::DeserializeNotificationInfo(notice.Info);
        if (!notice.Sent && info && info->Type == type) open.push_back(notice);
    }
    return open;
}

bool Account::CloseNotice(int id) {
    const auto notice = std::ranges::find(Notices, id, &NotificationData::ID);
    if (notice == Notices.end() || notice->Sent) return false;
    notice->Sent = true;
    notice->SentTime = int(Clock::UnixTime());
    return true;
}

Store::Store() {
    std::error_code none;
    for (const auto& file : std::filesystem::directory_iterator(Files::Folder() / kFolder, none)) {
        const std::string name = file.path().filename().string();
        if (!name.starts_with(kAccount)) continue;
        if (const auto userID = ParseNumber<int>(name.substr(kAccount.size()))) ReadAccount(*userID);
    }
    std::vector<Account> strangers;
    ReadFile(kStrangers, strangers);
    for (Account& stranger : strangers) {
        lastUserID_ = std::max(lastUserID_, stranger.UserID);
        accounts_[stranger.UserID] = std::move(stranger);
    }
    ReadFile(kDeadRoles, graveyard_);
}

/// An unreadable file keeps its user ID, so that nobody else gets it.
void Store::ReadAccount(int userID) {
    lastUserID_ = std::max(lastUserID_, userID);
    Account account;
    if (ReadFile(AccountFile(userID), account)) accounts_[userID] = std::move(account);
}

Account* Store::FindAccount(int userID) {
    const auto found = accounts_.find(userID);
    return found == accounts_.end() ? nullptr : &found->second;
}

Account& Store::AddAccount() {
    Account& account = accounts_[++lastUserID_];
    account.UserID = account.Save.UserID = lastUserID_;
    return account;
}

void Store::Keep(const Account& account) {
    scribe_.Write(AccountFile(account.UserID), ToJson(account));
}

void Store::KeepStrangers() {
    std::vector<Account> strangers;
    for (const auto& [id, account] : accounts_) strangers.push_back(account);
    scribe_.Write(std::string(kStrangers), ToJson(strangers));
}

DeadRole* Store::FindDeadRole(int taskID) {
    for (DeadRole& role : DeadRoles())
        if (role.Task->ID == taskID) return &role;
    return nullptr;
}

DeadRole& Store::AddDeadRole() {
    DeadRole& role = DeadRoles().emplace_back();
    role.Task->ID = ++graveyard_.LastTaskID;
    return role;
}

void Store::KeepDeadRoles() {
    scribe_.Write(std::string(kDeadRoles), ToJson(graveyard_));
}

} // namespace server
