#pragma once

#include "game/records/Haters.h"
#include "game/records/Messages.h"
#include "game/records/Notifications.h"
#include "game/records/Rankings.h"
#include "game/records/Stores.h"
#include "server/Database.h"

// The server's persistent data: the accounts with their saved games, and the dead roles. All of it is in the SQLite
// file "Server/Database" in the game's folder.
//
// Records are returned as copies, and a change counts once the record is passed to Keep. Each is stored as JSON, beside
// the columns by which it is looked up and ranked. Every call belongs inside Transact.

namespace server {

using namespace game;

constexpr int kDay = 24 * 60 * 60;
/// Unix seconds.
int Now();

struct GambleOffers {
    /// The local date of the offers, in days since 1970.
    int Day = 0;
    int LeftTimes = 0;
    std::vector<GambleItemRespData> Items;

    FIELDS(GambleOffers, Day, LeftTimes, Items)
};

/// A dead role that was handed back to its owner. It is remembered until the owner's saved game shows the role alive,
/// because the reply can get lost, and the game can be killed before it saves. The game revives a role and credits its
/// coins in one save, so a game in which the role is still dead has not been paid.
struct ReturnedRole {
    int RoleIdx = 0;
    int Coin = 0;
    int HaterCoin = 0;
    /// The notice that brings the role back, or 0.
    int NoticeID = 0;
    /// Whether a saved game has shown the role dead since the notice was last sent.
    bool IsStillDead = false;

    FIELDS(ReturnedRole, RoleIdx, Coin, HaterCoin, NoticeID, IsStillDead)
};

struct Account {
    int UserID = 0;
    std::string Name;
    bool IsInvented = false;

    // The credentials: the digest of the device that created the account, or a login and a password.
    std::string OwnDevice;
    std::string Login;
    std::string PasswordHash;

    // KeepSave takes these from the saved game.
    int HighestFloor = 0;
    int BattlePower = 0;
    int Coins = 0;

    int HatersKilled = 0;
    std::vector<NotificationData> Notices;
    /// At most one for each slot.
    std::vector<ReturnedRole> ReturnedRoles;
    /// When the running week of sign-ins began, and its signed days from 1.
    int BonusStart = 0;
    std::vector<int> SignedDays;
    GambleOffers Gamble;

    /// Returns the ID of the notice.
    int AddNotice(std::string text, const BaseNotificationInfo& info);
    /// Returns those that the player hasn't received yet.
    std::vector<NotificationData> OpenNotices(NotificationType type) const;
    /// Returns false if there is no such notice, or the player has received it.
    bool CloseNotice(int id);

    FIELDS(Account, UserID, Name, IsInvented, OwnDevice, Login, PasswordHash, HighestFloor, BattlePower, Coins,
           HatersKilled, Notices, ReturnedRoles, BonusStart, SignedDays, Gamble)
};

/// A published role, and what has become of it.
struct DeadRole {
    std::shared_ptr<HaterTaskInfo> Task = std::make_shared<HaterTaskInfo>();
    /// It belongs to an invented player, and lies on every map of its floor.
    bool IsInvented = false;
    /// Who took on its bounty last, or 0.
    int Hunter = 0;
    /// How many players it has killed.
    int Kills = 0;

    /// Returns who hunts it now, or 0: a hunter has one day.
    int CurrentHunter() const { return Now() < Task->AcceptTime + kDay ? Hunter : 0; }

    FIELDS(DeadRole, Task, IsInvented, Hunter, Kills)
};

/// A page of the bounty board: the next `count` bounties above or below `lastValue`.
struct BountyPage {
    std::string scene;
    int highestFloor = 0;
    bool byFee = true;
    bool ascending = true;
    int lastValue = 0;
    int count = 0;
};

enum class Ranking { HighestFloor, BattlePower, HatersKilled };

class Store {
public:
    Store();

    std::string Problem() const { return database_.Problem(); }
    void Transact(const std::function<bool()>& work) { database_.Transact(work); }

    // Accounts.

    bool HasAccounts();
    /// Returns an account with a user ID of its own.
    Account AddAccount();
    void Keep(const Account& account);
    std::optional<Account> FindAccount(int userID);
    std::optional<Account> FindByName(const std::string& name);
    std::optional<Account> FindByLogin(const std::string& login);
    std::optional<Account> FindByOwnDevice(const std::string& device);
    std::vector<Account> InventedAccounts();
    /// Returns the named accounts with a value above 0, the highest first.
    std::vector<Account> Ranked(Ranking ranking, int count);

    // Devices that have signed in. IDs and tokens are digests.

    void KeepSignIn(int userID, const std::string& device, const std::string& token);
    bool HasToken(int userID, const std::string& token);
    /// With user ID 0, returns the last account to sign in on the device.
    std::optional<Account> FindSignedIn(int userID, const std::string& device);

    // Saved games.

    /// Also keeps the account. Throws JsonError if the record is no saved game.
    void KeepSave(Account& account, const RegisterOrLoginResMessage& save);
    RegisterOrLoginResMessage SaveOf(const Account& account);
    /// Returns the looks and gear of the account's strongest role.
    TopPlayerDataItem PortraitOf(const Account& account);

    // Dead roles.

    /// Gives the role a task ID of its own.
    void Add(DeadRole& role);
    void Keep(const DeadRole& role);
    void Remove(const DeadRole& role);
    std::optional<DeadRole> FindDeadRole(int taskID);
    std::vector<DeadRole> DeadRolesOf(int publisherID);
    std::vector<DeadRole> HuntedBy(int hunterID);
    /// Returns the latest `count` roles on that map, and all that the visitor owns or hunts or that are invented.
    std::vector<DeadRole> DeadRolesOn(const std::string& scene, int floor, int mapIdx, int visitorID, int count);
    /// Returns the bounties that nobody hunts, except the reader's own and those that the reader has earned today.
    std::vector<DeadRole> OpenBounties(const BountyPage& page, int readerID);
    std::vector<DeadRole> DeadliestRoles(int count);

    void KeepVictory(const DeadRole& role, int winnerID);
    bool WasBeatenToday(const DeadRole& role, int winnerID);

    /// Keeps an error log or a player's feedback, and the `latest` - 1 of its kind before it.
    void KeepReport(const std::string& kind, const std::string& text, int latest);

private:
    Database database_;
};

} // namespace server
