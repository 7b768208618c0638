#include "server/Store.h"

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "game/core/save/SaveFile.h"

#include <sqlite3.h>

#include <algorithm>

namespace server {
namespace {

// AUTOINCREMENT never gives an ID out twice. In `devices` it also orders the sign-ins.
constexpr const char* kSchema = R"(
    CREATE TABLE accounts (
        id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT UNIQUE, login TEXT UNIQUE, own_device TEXT UNIQUE,
        invented INTEGER, highest_floor INTEGER, battle_power INTEGER, haters_killed INTEGER, record TEXT);
    CREATE INDEX accounts_invented ON accounts (id) WHERE invented;
    CREATE INDEX accounts_by_floor ON accounts (highest_floor DESC) WHERE name NOT NULL;
    CREATE INDEX accounts_by_power ON accounts (battle_power DESC) WHERE name NOT NULL;
    CREATE INDEX accounts_by_kills ON accounts (haters_killed DESC) WHERE name NOT NULL;

    CREATE TABLE devices (
        sign_in INTEGER PRIMARY KEY AUTOINCREMENT, device TEXT, account INTEGER, token TEXT, UNIQUE (device, account));
    CREATE INDEX devices_by_token ON devices (account, token);

    CREATE TABLE saves (account INTEGER PRIMARY KEY, portrait TEXT, record TEXT);

    CREATE TABLE dead_roles (
        id INTEGER PRIMARY KEY AUTOINCREMENT, publisher INTEGER, invented INTEGER, scene TEXT, floor INTEGER,
        map INTEGER, has_bounty INTEGER, fee INTEGER, published INTEGER, hunter INTEGER, accepted INTEGER,
        kills INTEGER, record TEXT);
    CREATE INDEX dead_roles_by_publisher ON dead_roles (publisher);
    CREATE INDEX dead_roles_by_hunter ON dead_roles (hunter);
    CREATE INDEX dead_roles_by_place ON dead_roles (scene, floor, invented, map);
    CREATE INDEX dead_roles_by_kills ON dead_roles (kills DESC);
    CREATE INDEX bounties_by_fee ON dead_roles (scene, fee, floor, accepted, publisher) WHERE has_bounty;
    CREATE INDEX bounties_by_time ON dead_roles (scene, published, floor, accepted, publisher) WHERE has_bounty;

    CREATE TABLE victories (dead_role INTEGER, winner INTEGER, time INTEGER, PRIMARY KEY (dead_role, winner));

    CREATE TABLE reports (id INTEGER PRIMARY KEY AUTOINCREMENT, kind TEXT, time INTEGER, text TEXT);
    CREATE INDEX reports_by_kind ON reports (kind);
)";

/// Reads the JSON in the first column. Only valid records are stored, so one that can't be read is damage to the file.
template <class Record> Record As(SQLite::Statement& row) {
    Record record;
    try {
        FromJson(row.getColumn(0).getString(), record);
    } catch (const JsonError& error) {
        throw SQLite::Exception(error.what(), SQLITE_CORRUPT);
    }
    return record;
}

template <class Record> std::optional<Record> First(std::vector<Record> records) {
    return records.empty() ? std::nullopt : std::optional(std::move(records.front()));
}

bool AnyRow(SQLite::Statement&) {
    return true;
}

TopPlayerDataItem PortraitOfStrongest(GameProgressData& game) {
    TopPlayerDataItem portrait;
    const auto power = [](const std::optional<RoleData>& role) { return role ? role->battlePower : -1; };
    const int slot = int(std::ranges::max_element(game.Roles, {}, power) - game.Roles.begin());
    const RoleData* role = game.FindRole(slot);
    if (!role) return portrait;
    portrait.BattlePower = role->battlePower;
    portrait.gender = role->gender;
    portrait.profession = role->profession;
    portrait.avatarData = role->avatarData;
    portrait.curFloor = role->curFloor;
    portrait.curLevel = role->curLevel;

    const BagData* worn = game.FindBag(slot);
    if (!worn) return portrait;
    portrait.hat = worn->hat;
    portrait.ring = worn->ring;
    portrait.shoes = worn->shoes;
    portrait.weapon = worn->weapon;
    portrait.clothes = worn->clothes;
    portrait.legGuard = worn->legGuard;
    portrait.necklace = worn->necklace;
    portrait.handGuard = worn->handGuard;
    return portrait;
}

/// Counts before parsing, because "{}" can stand for kilobytes in memory. The limits are about twice what the largest
/// real save has. Strings are skipped: they can come from other players.
bool HasTooManyValues(const RegisterOrLoginResMessage& save) {
    using Section = std::optional<std::string>;
    constexpr int mostObjects = 25'000, mostCommas = 100'000;
    int objects = 0, commas = 0;
    for (const Field& field : save.FieldsOf().fields) {
        if (&field.type() != &TypeOf<Section>()) continue;
        const Section& json = *static_cast<const Section*>(field.At(&save));
        bool inString = false;
        for (std::size_t at = 0; json && at < json->size(); ++at) {
            const char c = (*json)[at];
            if (c == '\\') ++at;
            if (c == '"') inString = !inString;
            objects += c == '{' && !inString;
            commas += c == ',' && !inString;
        }
    }
    return objects > mostObjects || commas > mostCommas;
}

void UpdateReturnedRoles(Account& account, GameProgressData& game) {
    for (ReturnedRole& returned : account.ReturnedRoles) {
        const RoleData* role = game.FindRole(returned.RoleIdx);
        returned.IsStillDead = role && !role->isAlive;
    }
    std::erase_if(account.ReturnedRoles, [](const ReturnedRole& returned) { return !returned.IsStillDead; });
}

const char* ColumnOf(Ranking ranking) {
    if (ranking == Ranking::HighestFloor) return "highest_floor";
    return ranking == Ranking::BattlePower ? "battle_power" : "haters_killed";
}

} // namespace

int Now() {
    return int(Clock::UnixTime());
}

int Account::AddNotice(std::string text, const BaseNotificationInfo& info) {
    NotificationData notice;
    notice.ID = int(Notices.size()) + 1;
    notice.UserID = UserID;
    notice.Message = std::move(text);
    notice.Info = ToJson(info);
    notice.CreateTime = Now();
    return Notices.emplace_back(std::move(notice)).ID;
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
    notice->SentTime = Now();
    return true;
}

Store::Store() : database_(Files::Folder() / "Server/Database", kSchema) {}

// Accounts

bool Store::HasAccounts() {
    return !database_.Rows(AnyRow, "SELECT 1 FROM accounts LIMIT 1").empty();
}

Account Store::AddAccount() {
    database_.Run("INSERT INTO accounts DEFAULT VALUES");
    return {.UserID = database_.LastInsertedID()};
}

void Store::Keep(const Account& account) {
    database_.Run("UPDATE accounts SET name = nullif(?, ''), login = nullif(?, ''), own_device = nullif(?, ''), "
                  "invented = ?, highest_floor = ?, battle_power = ?, haters_killed = ?, record = ? WHERE id = ?",
                  account.Name, account.Login, account.OwnDevice, account.IsInvented, account.HighestFloor,
                  account.BattlePower, account.HatersKilled, ToJson(account), account.UserID);
}

std::optional<Account> Store::FindAccount(int userID) {
    return First(database_.Rows(As<Account>, "SELECT record FROM accounts WHERE id = ?", userID));
}
std::optional<Account> Store::FindByName(const std::string& name) {
    return First(database_.Rows(As<Account>, "SELECT record FROM accounts WHERE name = ?", name));
}
std::optional<Account> Store::FindByLogin(const std::string& login) {
    return First(database_.Rows(As<Account>, "SELECT record FROM accounts WHERE login = ?", login));
}
std::optional<Account> Store::FindByOwnDevice(const std::string& device) {
    return First(database_.Rows(As<Account>, "SELECT record FROM accounts WHERE own_device = ?", device));
}

std::vector<Account> Store::InventedAccounts() {
    return database_.Rows(As<Account>, "SELECT record FROM accounts WHERE invented ORDER BY id");
}

std::vector<Account> Store::Ranked(Ranking ranking, int count) {
    const std::string sql =
        Format("SELECT record FROM accounts WHERE name NOT NULL AND {0} > 0 ORDER BY {0} DESC, id LIMIT ?",
               std::string_view(ColumnOf(ranking)));
    return database_.Rows(As<Account>, sql.c_str(), count);
}

// Devices

void Store::KeepSignIn(int userID, const std::string& device, const std::string& token) {
    database_.Run("INSERT OR REPLACE INTO devices (device, account, token) VALUES (?, ?, ?)", device, userID, token);
}

bool Store::HasToken(int userID, const std::string& token) {
    return !database_.Rows(AnyRow, "SELECT 1 FROM devices WHERE account = ? AND token = ?", userID, token).empty();
}

std::optional<Account> Store::FindSignedIn(int userID, const std::string& device) {
    return First(database_.Rows(As<Account>,
                                "SELECT record FROM devices JOIN accounts ON accounts.id = account "
                                "WHERE device = ? AND ? IN (0, account) ORDER BY sign_in DESC LIMIT 1",
                                device, std::max(userID, 0)));
}

// Saved games

void Store::KeepSave(Account& account, const RegisterOrLoginResMessage& save) {
    if (HasTooManyValues(save)) throw JsonError("it has too many values for a saved game");
    const std::unique_ptr<GameProgressData> game = ReadSavedGame(save);
    account.Coins = game->CoinNum;
    account.HighestFloor = account.BattlePower = 0;
    for (const std::optional<RoleData>& role : game->Roles) {
        if (!role) continue;
        account.HighestFloor = std::max(account.HighestFloor, role->maxFloor);
        account.BattlePower = std::max(account.BattlePower, role->battlePower);
    }
    UpdateReturnedRoles(account, *game);
    Keep(account);

    // Everybody who enters the hall receives the best portraits, so one that no real role could have stays empty.
    constexpr std::size_t longestPortrait = 32 << 10;
    std::string portrait = ToJson(PortraitOfStrongest(*game));
    if (portrait.size() > longestPortrait) portrait = "{}";
    database_.Run("INSERT OR REPLACE INTO saves VALUES (?, ?, ?)", account.UserID, portrait, ToJson(save));
}

RegisterOrLoginResMessage Store::SaveOf(const Account& account) {
    RegisterOrLoginResMessage save = First(database_.Rows(As<RegisterOrLoginResMessage>,
                                                          "SELECT record FROM saves WHERE account = ?", account.UserID))
                                         .value();
    save.UserID = account.UserID;
    save.Name = account.Name;
    return save;
}

TopPlayerDataItem Store::PortraitOf(const Account& account) {
    TopPlayerDataItem portrait =
        First(database_.Rows(As<TopPlayerDataItem>, "SELECT portrait FROM saves WHERE account = ?", account.UserID))
            .value();
    portrait.ID = account.UserID;
    portrait.Name = account.Name;
    return portrait;
}

// Dead roles

void Store::Add(DeadRole& role) {
    database_.Run("INSERT INTO dead_roles DEFAULT VALUES");
    role.Task->ID = database_.LastInsertedID();
    Keep(role);
}

void Store::Keep(const DeadRole& role) {
    const HaterTaskInfo& task = *role.Task;
    const HaterRoleData& fallen = task.RoleInfo.RoleData;
    database_.Run("UPDATE dead_roles SET publisher = ?, invented = ?, scene = ?, floor = ?, map = ?, has_bounty = ?, "
                  "fee = ?, published = ?, hunter = ?, accepted = ?, kills = ?, record = ? WHERE id = ?",
                  task.PublisherID, role.IsInvented, fallen.curScene, fallen.curFloor, fallen.mapIdx, task.IsReward,
                  task.Fee, task.PublishTime, role.Hunter, task.AcceptTime, role.Kills, ToJson(role), task.ID);
}

void Store::Remove(const DeadRole& role) {
    database_.Run("DELETE FROM dead_roles WHERE id = ?", role.Task->ID);
    database_.Run("DELETE FROM victories WHERE dead_role = ?", role.Task->ID);
}

std::optional<DeadRole> Store::FindDeadRole(int taskID) {
    return First(database_.Rows(As<DeadRole>, "SELECT record FROM dead_roles WHERE id = ?", taskID));
}

std::vector<DeadRole> Store::DeadRolesOf(int publisherID) {
    return database_.Rows(As<DeadRole>, "SELECT record FROM dead_roles WHERE publisher = ?", publisherID);
}

std::vector<DeadRole> Store::HuntedBy(int hunterID) {
    return database_.Rows(As<DeadRole>, "SELECT record FROM dead_roles WHERE hunter = ? AND accepted > ?", hunterID,
                          Now() - kDay);
}

std::vector<DeadRole> Store::DeadRolesOn(const std::string& scene, int floor, int mapIdx, int visitorID, int count) {
    return database_.Rows(As<DeadRole>, R"(
        SELECT record FROM dead_roles WHERE id IN (
            SELECT * FROM (SELECT id FROM dead_roles WHERE scene = ?1 AND floor = ?2 AND invented = 0 AND map = ?3
                           ORDER BY id DESC LIMIT ?5)
            UNION SELECT id FROM dead_roles WHERE scene = ?1 AND floor = ?2 AND invented = 1
            UNION SELECT id FROM dead_roles WHERE (publisher = ?4 OR hunter = ?4) AND +scene = ?1 AND floor = ?2 AND map = ?3)
        ORDER BY id)",
                          scene, floor, mapIdx, visitorID, count);
}

std::vector<DeadRole> Store::OpenBounties(const BountyPage& page, int readerID) {
    using Word = std::string_view;
    const std::string sql = Format("SELECT record FROM dead_roles WHERE has_bounty AND scene = ? AND {0} {1} ? "
                                   "AND +floor <= ? AND accepted <= ? AND publisher != ? AND NOT EXISTS "
                                   "(SELECT 1 FROM victories WHERE dead_role = dead_roles.id AND winner = ? AND "
                                   "time > ?) ORDER BY {0} {2} LIMIT ?",
                                   Word(page.byFee ? "fee" : "published"), Word(page.ascending ? ">" : "<"),
                                   Word(page.ascending ? "ASC" : "DESC"));
    return database_.Rows(As<DeadRole>, sql.c_str(), page.scene, page.lastValue, page.highestFloor, Now() - kDay,
                          readerID, readerID, Now() - kDay, page.count);
}

std::vector<DeadRole> Store::DeadliestRoles(int count) {
    return database_.Rows(As<DeadRole>, "SELECT record FROM dead_roles WHERE kills > 0 ORDER BY kills DESC, id LIMIT ?",
                          count);
}

void Store::KeepVictory(const DeadRole& role, int winnerID) {
    database_.Run("INSERT OR REPLACE INTO victories VALUES (?, ?, ?)", role.Task->ID, winnerID, Now());
}

bool Store::WasBeatenToday(const DeadRole& role, int winnerID) {
    return !database_
                .Rows(AnyRow, "SELECT 1 FROM victories WHERE dead_role = ? AND winner = ? AND time > ?", role.Task->ID,
                      winnerID, Now() - kDay)
                .empty();
}

// Reports

void Store::KeepReport(const std::string& kind, const std::string& text, int latest) {
    database_.Run("INSERT INTO reports (kind, time, text) VALUES (?, ?, ?)", kind, Now(), text);
    database_.Run("DELETE FROM reports WHERE id IN "
                  "(SELECT id FROM reports WHERE kind = ? ORDER BY id DESC LIMIT -1 OFFSET ?)",
                  kind, latest);
}

} // namespace server
