#include "server/DeadRoles.h"

#include "game/net/HaterMessages.h"
#include "game/records/GameProgressData.h"
#include "game/records/GlobalDefinition.h"
#include "server/Package.h"

#include <algorithm>

// A dead role stays where it fell. Each visitor of that map gets its last words, and meets it as an opponent or as a
// tombstone:
//
// - Without a bounty it fights everybody. A player who has beaten it sees a tombstone instead for a day.
// - With a bounty it fights only the hunter who has accepted that, for one day. A player hunts one role at a time.
//   Once it is beaten, its owner is notified and gets the role back.
//
// The dead roles of invented players appear on every map of their floor. Whoever has earned one of their bounties can
// accept it again after a day. Invented players also collect a real player's bounty that nobody has accepted for a
// while, so that somebody who plays alone gets the role back.

namespace server {
namespace {

/// Seconds after which an invented player collects a bounty.
constexpr int kInventedHunterDelay = 15 * 60;
/// How many dead roles of strangers one map shows.
constexpr int kMostOnOneMap = 6;
/// In bytes of JSON. Whoever meets a dead role saves and uploads it, so a huge one would block that player's uploads.
constexpr std::size_t kLongestDeadRole = 24 << 10;

HaterTaskList TasksOf(const std::vector<DeadRole>& roles) {
    HaterTaskList tasks;
    for (const DeadRole& role : roles) tasks.push_back(role.Task);
    return tasks;
}

void AddCoins(int& purse, int coins) {
    constexpr std::int64_t fullPurse = 1'000'000'000;
    purse = int(std::clamp<std::int64_t>(std::int64_t(purse) + coins, 0, fullPurse));
}

/// The winner of a fight takes a tenth of the loser's coins. A report can't claim more.
int AtMostATenth(int claimed, int purse) {
    return std::clamp(claimed, 0, std::max(purse, 0) / 10);
}

/// Removes a role whose bounty was earned, and adds a notice to its publisher. The caller must store the publisher.
void ReturnToPublisher(Store& store, const DeadRole& role, const Account& winner, int coinsTaken, Account& publisher) {
    store.Remove(role);
    if (role.Task->IsFake) return;
    RewardHaterFinishedNotificationInfo news;
    news.CompleterID = winner.UserID;
    news.CompleterName = winner.Name;
    news.CompleteTime = Now();
    news.RoleIdx = role.Task->PublisherRoleIdx;
    news.Coin = role.Task->RoleInfo.Coin - AtMostATenth(coinsTaken, role.Task->RoleInfo.Coin);
    news.HaterCoin = role.Task->RoleInfo.HaterCoin;
    publisher.ReturnedRoles.push_back({news.RoleIdx, news.Coin, news.HaterCoin, publisher.AddNotice("", news)});
}

/// Removes a role that its publisher has bought back or beaten. The caller keeps the publisher.
void ReturnWithoutNotice(Store& store, const DeadRole& role, Account& publisher) {
    store.Remove(role);
    const HaterTaskInfo& task = *role.Task;
    publisher.ReturnedRoles.push_back({task.PublisherRoleIdx, task.RoleInfo.Coin, task.RoleInfo.HaterCoin});
}

/// Returns the new notices, and those that have evidently not reached the saved game. A repeated one has `Sent` set.
std::vector<NotificationData> HandOutNotices(Account& account) {
    std::vector<NotificationData> notices = account.OpenNotices(NotificationType::NT_REWARDHATERFINISHED);
    for (ReturnedRole& returned : account.ReturnedRoles) {
        const bool isStillDead = std::exchange(returned.IsStillDead, false);
        const auto notice = std::ranges::find(account.Notices, returned.NoticeID, &NotificationData::ID);
        if (isStillDead && notice != account.Notices.end() && notice->Sent) notices.push_back(*notice);
    }
    for (const NotificationData& notice : notices) account.CloseNotice(notice.ID);
    return notices;
}

void LetInventedPlayersHunt(Store& store, Account& publisher) {
    for (const DeadRole& role : store.DeadRolesOf(publisher.UserID)) {
        const HaterTaskInfo& task = *role.Task;
        if (!task.IsReward || role.CurrentHunter() != 0 || Now() < task.PublishTime + kInventedHunterDelay) continue;
        const std::vector<Account> hunters = store.InventedAccounts();
        ReturnToPublisher(store, role, hunters.at(task.ID % hunters.size()), task.RoleInfo.Coin, publisher);
    }
}

// Meeting dead roles

/// Gives an invented role a place on the visitor's map. Returns false if there is none.
bool PlaceInvented(HaterTaskInfo& task, const GetHatersAndNotificationsReqMessage& floor) {
    const auto place = PlaceOnFloor(floor.CurFloor, floor.MapIdx, task.ID);
    if (!place) return false;
    HaterRoleData& fallen = task.RoleInfo.RoleData;
    fallen.mapIdx = floor.MapIdx;
    fallen.posX = place->X;
    fallen.posZ = place->Z;
    return true;
}

/// Returns the reply's list of opponents that the role belongs in, or null if the visitor sees a tombstone.
HaterTaskList* OpponentListFor(Store& store, const DeadRole& role, int visitorID,
                               GetHatersAndNotificationsResMessage& reply) {
    if (role.Task->IsReward) return role.CurrentHunter() == visitorID ? &reply.RewardSelfHater : nullptr;
    if (role.Task->PublisherID == visitorID) return &reply.NonRewardSelfHater;
    return store.WasBeatenToday(role, visitorID) ? nullptr : &reply.NonRewardHater;
}

/// Fills the record of a tombstone or of last words, which have the same fields.
template <class Memorial> Memorial MemorialOf(const HaterTaskInfo& task) {
    const HaterRoleData& fallen = task.RoleInfo.RoleData;
    Memorial memorial;
    memorial.UserID = task.PublisherID;
    memorial.Name = task.PublisherName;
    memorial.Level = fallen.curLevel;
    memorial.Message = task.Message;
    memorial.Pos.X = fallen.posX;
    memorial.Pos.Y = fallen.posY;
    memorial.Pos.Z = fallen.posZ;
    return memorial;
}

MessageWithType MeetOnFloor(Store& store, const GetHatersAndNotificationsReqMessage& floor, Account& visitor) {
    LetInventedPlayersHunt(store, visitor);
    GetHatersAndNotificationsResMessage reply;
    for (const DeadRole& role :
         store.DeadRolesOn(floor.CurScene, floor.CurFloor, floor.MapIdx, visitor.UserID, kMostOnOneMap)) {
        // A stranger on a training floor would stand in the way of its lessons.
        if (floor.CurFloor < 1 && role.Task->PublisherID != visitor.UserID) continue;
        if (role.IsInvented && !PlaceInvented(*role.Task, floor)) continue;
        reply.DeadMessage.push_back(MemorialOf<DeadMessageInfo>(*role.Task));
        if (HaterTaskList* opponents = OpponentListFor(store, role, visitor.UserID, reply))
            opponents->push_back(role.Task);
        else
            reply.Tombstone.push_back(MemorialOf<TombstoneInfo>(*role.Task));
    }
    reply.Notification = HandOutNotices(visitor);
    if (!reply.Notification.empty()) store.Keep(visitor);
    return reply;
}

// Publishing dead roles

std::vector<DeadRole> InSlot(Store& store, const Account& publisher, int roleIdx) {
    std::vector<DeadRole> roles = store.DeadRolesOf(publisher.UserID);
    std::erase_if(roles, [&](const DeadRole& role) { return role.Task->PublisherRoleIdx != roleIdx; });
    return roles;
}

/// The reply carries the coins and hater coins that the role held. The game asks only for a role that it holds to be
/// dead, so a repeated request gets the same reply.
BaseResMessage Withdraw(Store& store, Account& publisher, int roleIdx) {
    for (const DeadRole& role : InSlot(store, publisher, roleIdx)) ReturnWithoutNotice(store, role, publisher);
    BaseResMessage reply = Result(ERR_OK);
    const auto returned = std::ranges::find(publisher.ReturnedRoles, roleIdx, &ReturnedRole::RoleIdx);
    if (returned == publisher.ReturnedRoles.end()) return reply;
    AddCoins(reply.IntArg, returned->Coin);
    AddCoins(reply.IntArg2, returned->HaterCoin);
    // The notice would pay the same coins again.
    publisher.CloseNotice(std::exchange(returned->NoticeID, 0));
    store.Keep(publisher);
    return reply;
}

/// A slot has one dead role at a time.
template <class Request> MessageWithType Publish(Store& store, const Request& request, Account& publisher) {
    if (request.CurrentRoleIdx < 0 || request.CurrentRoleIdx >= MAX_ROLE)
        return Result(ERR_DB_ERROR, "There is no such role");
    DeadRole role;
    HaterTaskInfo& task = *role.Task;
    FromJson(request.RoleInfo, task.RoleInfo);
    if (task.RoleInfo.Coin < 0 || task.RoleInfo.HaterCoin < 0) return Result(ERR_DB_ERROR, "The role has debts");
    task.PublisherID = publisher.UserID;
    task.PublisherRoleIdx = request.CurrentRoleIdx;
    task.PublishTime = Now();
    task.PublisherName = publisher.Name;
    task.IsFake = request.IsFake;
    task.Message = request.Message;
    task.IsReward = std::is_same_v<Request, AddRewardHaterTaskReqMessage>;
    if constexpr (requires { request.Fee; }) AddCoins(task.Fee, request.Fee);
    if (ToJson(task).size() > kLongestDeadRole) return Result(ERR_DB_ERROR, "The role is too large");

    for (const DeadRole& earlier : InSlot(store, publisher, request.CurrentRoleIdx)) store.Remove(earlier);
    std::erase_if(publisher.ReturnedRoles,
                  [&](const ReturnedRole& earlier) { return earlier.RoleIdx == request.CurrentRoleIdx; });
    store.Keep(publisher);
    store.Add(role);
    return Result(ERR_OK);
}

// Bounties

MessageWithType ListBounties(Store& store, const GetHaterTaskListReqMessage& request, const Account& reader) {
    constexpr int longestList = 100, highestReach = 1000;
    const BountyPage page{.scene = request.CurScene,
                          .highestFloor = std::min(reader.HighestFloor, highestReach) + 1,
                          .byFee = request.OrderByFee,
                          .ascending = request.Up,
                          .lastValue = request.LastValue,
                          .count = std::clamp(request.Num, 0, longestList)};
    GetHaterTaskListResMessage reply;
    reply.HasTask = request.CheckUserTaskStatus && !store.HuntedBy(reader.UserID).empty();
    reply.List = TasksOf(store.OpenBounties(page, reader.UserID));
    return reply;
}

MessageWithType AcceptBounty(Store& store, DeadRole& role, const Account& hunter) {
    const bool isOpen = role.Task->IsReward && role.CurrentHunter() == 0 && role.Task->PublisherID != hunter.UserID;
    if (!isOpen || store.WasBeatenToday(role, hunter.UserID) || !store.HuntedBy(hunter.UserID).empty())
        return Result(ERR_DB_ERROR, "The bounty can't be taken on");
    role.Hunter = hunter.UserID;
    role.Task->AcceptTime = Now();
    role.Task->Status = "ACCEPTED";
    store.Keep(role);
    return Result(ERR_OK);
}

void ReopenBounty(DeadRole& role) {
    role.Hunter = 0;
    role.Task->AcceptTime = -1;
    role.Task->Status = "NEW";
}

// Results of fights

/// Counts a victory once. A beaten role is a tombstone for a day, so a second report within that day is a duplicate.
void CountVictory(Store& store, const DeadRole& role, Account& winner) {
    if (store.WasBeatenToday(role, winner.UserID)) return;
    store.KeepVictory(role, winner.UserID);
    ++winner.HatersKilled;
    store.Keep(winner);
}

MessageWithType BeatStranger(Store& store, DeadRole& role, int coinsTaken, Account& winner) {
    if (role.Task->IsReward || role.Task->PublisherID == winner.UserID)
        return Result(ERR_DB_ERROR, "This role doesn't fight you");
    if (store.WasBeatenToday(role, winner.UserID)) return Result(ERR_OK);
    role.Task->RoleInfo.Coin -= AtMostATenth(coinsTaken, role.Task->RoleInfo.Coin);
    store.Keep(role);
    CountVictory(store, role, winner);
    return Result(ERR_OK);
}

MessageWithType CollectBounty(Store& store, DeadRole& role, int coinsTaken, Account& winner) {
    if (role.CurrentHunter() != winner.UserID) return Result(ERR_DB_ERROR, "This bounty isn't taken on");
    CountVictory(store, role, winner);
    if (role.IsInvented) {
        ReopenBounty(role);
        store.Keep(role);
        return Result(ERR_OK);
    }
    Account publisher = store.FindAccount(role.Task->PublisherID).value();
    ReturnToPublisher(store, role, winner, coinsTaken, publisher);
    store.Keep(publisher);
    return Result(ERR_OK);
}

/// The role earns a tenth of the loser's coins, and a prize by the battle power of both.
template <class Request>
MessageWithType LoseTo(Store& store, DeadRole& role, const Request& report, const Account& loser) {
    if (role.Task->IsReward && role.CurrentHunter() != loser.UserID)
        return Result(ERR_DB_ERROR, "This bounty isn't taken on");
    HaterRoleInfo& winner = role.Task->RoleInfo;
    const double power = std::max(double(winner.RoleData.battlePower), 0.0) + loser.BattlePower;
    AddCoins(winner.Coin, AtMostATenth(report.CoinFromMe, loser.Coins));
    AddCoins(winner.Coin, int(std::clamp<double>(report.CoinToHater, 0, power / 2)));
    AddCoins(winner.HaterCoin, int(std::clamp<double>(report.HaterCoinToHater, 0, power / 200)));
    ++role.Kills;
    ReopenBounty(role);
    store.Keep(role);
    return Result(ERR_OK);
}

/// Answers a request that names a dead role, which may be gone by then.
template <class Request, class Handler> void OnDeadRole(Requests& requests, Store& store, Handler handler) {
    requests.On<Request>([&store, handler](const Request& request, Account& sender) -> MessageWithType {
        std::optional<DeadRole> role = store.FindDeadRole(request.TaskID);
        if (!role) return Result(ERR_DB_ERROR, "The dead role is gone");
        return handler(request, *role, sender);
    });
}

void AddPublishingHandlers(Requests& requests, Store& store) {
    const auto publish = [&](const auto& request, Account& sender) { return Publish(store, request, sender); };
    requests.On<AddHaterTaskReqMessage>(publish);
    requests.On<AddRewardHaterTaskReqMessage>(publish);
    requests.On<RemoveHaterTaskReqMessage>(
        [&](const auto& request, Account& sender) { return Withdraw(store, sender, request.CurrentRoleIdx); });
    requests.On<GetRoleHaterTaskReqMessage>([&](const auto& request, Account& sender) {
        GetRoleHaterTaskResMessage reply;
        reply.List = TasksOf(InSlot(store, sender, request.RoleIdx));
        return reply;
    });
}

void AddBountyHandlers(Requests& requests, Store& store) {
    requests.On<GetHaterTaskListReqMessage>(
        [&](const auto& request, Account& sender) { return ListBounties(store, request, sender); });
    requests.On<GetRewardHaterTaskReqMessage>([&](const auto&, Account& sender) {
        GetRewardHaterTaskResMessage reply;
        reply.List = TasksOf(store.HuntedBy(sender.UserID));
        return reply;
    });
    OnDeadRole<AcceptRewardHaterTaskReqMessage>(requests, store, [&](const auto&, DeadRole& role, Account& sender) {
        return AcceptBounty(store, role, sender);
    });
    OnDeadRole<IsRewardHaterTaskInValidTimeReqMessage>(
        requests, store, [](const auto&, DeadRole& role, Account& sender) {
            return Result(role.CurrentHunter() == sender.UserID ? ERR_OK : ERR_DB_ERROR);
        });
}

void AddFightHandlers(Requests& requests, Store& store) {
    OnDeadRole<FinishHaterTaskReqMessage>(requests, store, [&](const auto&, DeadRole& role, Account& sender) {
        if (role.Task->PublisherID != sender.UserID) return Result(ERR_DB_ERROR, "This is no dead role of yours");
        ReturnWithoutNotice(store, role, sender);
        store.Keep(sender);
        return Result(ERR_OK);
    });
    OnDeadRole<DecreaseHaterCoinAndAddHaterBattleRecordReq>(requests, store,
                                                            [&](const auto& report, DeadRole& role, Account& sender) {
                                                                return BeatStranger(store, role, report.Coin, sender);
                                                            });
    OnDeadRole<FinishRewardHaterTaskAfterSucceededAndAddNotificationReqMessage>(
        requests, store, [&](const auto& report, DeadRole& role, Account& sender) {
            return CollectBounty(store, role, report.CoinFromHater, sender);
        });
    const auto lose = [&](const auto& report, DeadRole& role, Account& sender) {
        return LoseTo(store, role, report, sender);
    };
    OnDeadRole<PutbackRewardHaterTaskAfterFailReqMessage>(requests, store, lose);
    OnDeadRole<FinishHaterTaskAfterFailReqMessage>(requests, store, lose);
}

} // namespace

void AddDeadRoleHandlers(Requests& requests, Store& store) {
    requests.On<GetHatersAndNotificationsReqMessage>(
        [&](const auto& request, Account& sender) { return MeetOnFloor(store, request, sender); });
    AddPublishingHandlers(requests, store);
    AddBountyHandlers(requests, store);
    AddFightHandlers(requests, store);
}

} // namespace server
