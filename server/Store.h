#pragma once

#include "game/records/Haters.h"
#include "game/records/Messages.h"
#include "game/records/Notifications.h"
#include "game/records/Roles.h"
#include "game/records/Stores.h"
#include "server/Scribe.h"

#include <map>
#include <memory>

// What the server remembers: the accounts with their saved games, and the dead roles that players left
// behind. Each account has a file, the invented ones share one, and so do the dead roles. All lie below
// "Server" in the game's folder, and nobody else may read them.

namespace server {

using namespace game;

/// A device that has signed in to an account. Its ID and its token are kept as digests.
struct KnownDevice {
    std::string ID;
    std::string Token;
    /// Counts up with every sign-in to the server.
    int LastSignIn = 0;

    FIELDS(KnownDevice, ID, Token, LastSignIn)
};

struct GambleOffers {
    /// The day that they are for, in days since 1970.
    int Day = 0;
    int LeftTimes = 0;
    std::vector<GambleItemRespData> Items;

    FIELDS(GambleOffers, Day, LeftTimes, Items)
};

struct Account {
    int UserID = 0;

    // How it opens: by the device that made it, or by name and password.
    std::string OwnDevice;
    std::string Login;
    std::string PasswordHash;

    std::vector<KnownDevice> Devices;
    /// The account as a login brings it, without its token.
    RegisterOrLoginResMessage Save;

    std::vector<NotificationData> Notices;
    int HatersKilled = 0;
    /// When the running week of sign-ins began, and its signed days from 1.
    int BonusStart = 0;
    std::vector<int> SignedDays;
    GambleOffers Gamble;

    std::string Name() const { return Save.Name.value_or(""); }
    /// One entry a slot, some of them empty. No entries where the last upload is no saved game.
    std::vector<std::optional<RoleData>> Roles() const;
    int HighestFloor() const;

    void AddNotice(std::string text, const BaseNotificationInfo& info);
    /// Those that the player hasn't got yet.
    std::vector<NotificationData> OpenNotices(NotificationType type) const;
    /// False where there is no such notice, or the player has it.
    bool CloseNotice(int id);

    FIELDS(Account, UserID, OwnDevice, Login, PasswordHash, Devices, Save, Notices, HatersKilled, BonusStart,
           SignedDays, Gamble)
};

/// A published role, and what has become of it.
struct DeadRole {
    std::shared_ptr<HaterTaskInfo> Task = std::make_shared<HaterTaskInfo>();
    /// It belongs to an invented player.
    bool IsInvented = false;
    /// Who has taken on its bounty, or 0.
    int Hunter = 0;
    /// How many players it has killed.
    int Kills = 0;
    /// Who has beaten it, and when.
    std::map<int, int> BeatenBy;

    FIELDS(DeadRole, Task, IsInvented, Hunter, Kills, BeatenBy)
};

struct Graveyard {
    int LastTaskID = 0;
    std::vector<DeadRole> DeadRoles;

    FIELDS(Graveyard, LastTaskID, DeadRoles)
};

class Store {
public:
    Store();

    std::map<int, Account>& Accounts() { return accounts_; }
    /// None for an unknown user.
    Account* FindAccount(int userID);
    Account& AddAccount();
    void Keep(const Account& account);
    /// The accounts so far, which nobody plays.
    void KeepStrangers();

    std::vector<DeadRole>& DeadRoles() { return graveyard_.DeadRoles; }
    DeadRole* FindDeadRole(int taskID);
    /// With a task ID of its own.
    DeadRole& AddDeadRole();
    void KeepDeadRoles();

    /// Whether what is kept reaches the disk.
    bool Works() const { return scribe_.Works(); }

private:
    void ReadAccount(int userID);

    std::map<int, Account> accounts_;
    int lastUserID_ = 0;
    Graveyard graveyard_;
    Scribe scribe_;
};

} // namespace server
