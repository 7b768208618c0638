#include "server/DeadRoles.h"

#include "engine/base/Clock.h"
#include "game/net/HaterMessages.h"
#include "game/records/GameProgressData.h"
#include "server/Package.h"

#include <algorithm>

// A dead role lies where it fell. Whoever comes by on that map reads its last words, and meets it as an
// opponent or as a stone:
//
// - Without a bounty it fights everybody. Who has beaten it finds a stone in its place for a day.
// - With a bounty it fights only the hunter who has taken that on, and for a day. One hunts one at a time.
//   Once it is beaten, its owner is told and so gets the role back.
//
// Those of the invented players lie on every map of their floor, and their bounties are set again.

namespace server {
namespace {

constexpr int kDay = 24 * 60 * 60;

int Now() {
    return int(Clock::UnixTime());
}

int HunterOf(const DeadRole& role) {
    return Now() < role.Task->AcceptTime + kDay ? role.Hunter : 0;
}

bool HasPeaceFrom(const DeadRole& role, const Account& visitor) {
    const auto beaten = role.BeatenBy.find(visitor.UserID);
    return beaten != role.BeatenBy.end() && Now() < beaten->second + kDay;
}

HaterTaskList HuntedBy(Store& store, const Account& hunter) {
    HaterTaskList tasks;
    for (const DeadRole& role : store.DeadRoles())
        if (HunterOf(role) == hunter.UserID) tasks.push_back(role.Task);
    return tasks;
}

void AddCoins(int& purse, int coins) {
    constexpr std::int64_t fullPurse = 1'000'000'000;
    purse = int(std::clamp<std::int64_t>(std::int64_t(purse) + coins, 0, fullPurse));
}

// Meeting them.

/// The task as it stands on the visitor's map; none where the role doesn't lie there.
std::shared_ptr<HaterTaskInfo> FindOnFloor(const DeadRole& role, const GetHatersAndNotificationsReqMessage& floor) {
    const HaterRoleData& fallen = role.Task->RoleInfo.RoleData;
    if (fallen.curScene != floor.CurScene || fallen.curFloor != floor.CurFloor) return nullptr;
    if (!role.IsInvented) return fallen.mapIdx == floor.MapIdx ? role.Task : nullptr;

    const auto place = PlaceOnFloor(floor.CurFloor, floor.MapIdx, role.Task->ID);
    if (!place) return nullptr;
    auto task = std::make_shared<HaterTaskInfo>(*role.Task);
    task->RoleInfo.RoleData.mapIdx = floor.MapIdx;
    task->RoleInfo.RoleData.posX = place->X;
    task->RoleInfo.RoleData.posZ = place->Z;
    return task;
}

/// The list of opponents that it belongs to; none for a stone.
HaterTaskList* OpponentsLike(const DeadRole& role, const Account& visitor, GetHatersAndNotificationsResMessage& reply) {
    if (role.Task->IsReward) return HunterOf(role) == visitor.UserID ? &reply.RewardSelfHater : nullptr;
    if (role.Task->PublisherID == visitor.UserID) return &reply.NonRewardSelfHater;
    return HasPeaceFrom(role, visitor) ? nullptr : &reply.NonRewardHater;
}

/// A stone or last words: the two are alike but in name.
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
    GetHatersAndNotificationsResMessage reply;
    for (const DeadRole& role : store.DeadRoles()) {
        const auto task = FindOnFloor(role, floor);
        if (!task) continue;
        reply.DeadMessage.push_back(MemorialOf<DeadMessageInfo>(*task));
        if (HaterTaskList* opponents = OpponentsLike(role, visitor, reply))
            opponents->push_back(task);
        else
            reply.Tombstone.push_back(MemorialOf<TombstoneInfo>(*task));
    }
    // Told once, even if the reply gets lost: a role that came back twice would lose its things.
    reply.Notification = visitor.OpenNotices(NotificationType::NT_REWARDHATERFINISHED);
    for (const NotificationData& notice : reply.Notification) visitor.CloseNotice(notice.ID);
    if (!reply.Notification.empty()) store.Keep(visitor);
    return reply;
}

// Publishing them.

MessageWithType Remove(Store& store, const Account& publisher, int roleIdx) {
    std::erase_if(store.DeadRoles(), [&](const DeadRole& role) {
        return role.Task->PublisherID == publisher.UserID && role.Task->PublisherRoleIdx == roleIdx;
    });
    store.KeepDeadRoles();
    return Result(ERR_OK);
}

/// A slot has one dead role at a time.
template <class Request> MessageWithType Publish(Store& store, const Request& request, const Account& publisher) {
    if (request.CurrentRoleIdx < 0 || request.CurrentRoleIdx >= GameProgressData::kRoleSlots)
        return Result(ERR_DB_ERROR, "There is no such role");
    HaterRoleInfo roleInfo;
    FromJson(request.RoleInfo, roleInfo);

    Remove(store, publisher, request.CurrentRoleIdx);
    HaterTaskInfo& task = *store.AddDeadRole().Task;
    task.RoleInfo = std::move(roleInfo);
    task.PublisherID = publisher.UserID;
    task.PublisherRoleIdx = request.CurrentRoleIdx;
    task.PublishTime = Now();
    task.PublisherName = publisher.Name();
    task.IsFake = request.IsFake;
    task.Message = request.Message;
    task.IsReward = requires {
        request.Fee;
    };
    if constexpr (requires { request.Fee; }) task.Fee = std::max(request.Fee, 0);
    store.KeepDeadRoles();
    return Result(ERR_OK);
}

// Bounties.

MessageWithType ListBounties(Store& store, const GetHaterTaskListReqMessage& request, const Account& reader) {
    const auto value = [&](const auto& task) { return request.OrderByFee ? task->Fee : task->PublishTime; };
    GetHaterTaskListResMessage reply;
    reply.HasTask = request.CheckUserTaskStatus && !HuntedBy(store, reader).empty();
    const int highestFloor = reader.HighestFloor() + 1;
    for (const DeadRole& role : store.DeadRoles()) {
        const HaterRoleData& fallen = role.Task->RoleInfo.RoleData;
        const bool isOpen = role.Task->IsReward && HunterOf(role) == 0 && role.Task->PublisherID != reader.UserID;
        const bool isInReach = fallen.curScene == request.CurScene && fallen.curFloor <= highestFloor;
        const bool isNext = request.Up ? value(role.Task) > request.LastValue : value(role.Task) < request.LastValue;
        if (isOpen && isInReach && isNext) reply.List.push_back(role.Task);
    }
    std::ranges::stable_sort(
        reply.List, [&](int a, int b) { return request.Up ? a < b : a > b; }, value);
    constexpr int longestList = 100;
    const std::size_t count = std::clamp(request.Num, 0, longestList);
    if (reply.List.size() > count) reply.List.resize(count);
    return reply;
}

MessageWithType TakeOn(Store& store, int taskID, const Account& hunter) {
    DeadRole* role = store.FindDeadRole(taskID);
    const bool isOpen =
        role && role->Task->IsReward && HunterOf(*role) == 0 && role->Task->PublisherID != hunter.UserID;
    if (!isOpen || !HuntedBy(store, hunter).empty()) return Result(ERR_DB_ERROR, "The bounty can't be taken on");
    role->Hunter = hunter.UserID;
    role->Task->AcceptTime = Now();
    role->Task->Status = "ACCEPTED";
    store.KeepDeadRoles();
    return Result(ERR_OK);
}

void PutBack(DeadRole& role) {
    role.Hunter = 0;
    role.Task->AcceptTime = -1;
    role.Task->Status = "NEW";
}

void TellPublisher(Store& store, const DeadRole& role, const Account& winner, int coinsTaken) {
    Account* publisher = store.FindAccount(role.Task->PublisherID);
    if (!publisher || role.Task->IsFake) return;
    RewardHaterFinishedNotificationInfo news;
    news.CompleterID = winner.UserID;
    news.CompleterName = winner.Name();
    news.CompleteTime = Now();
    news.RoleIdx = role.Task->PublisherRoleIdx;
    news.Coin = role.Task->RoleInfo.Coin;
    news.HaterCoin = role.Task->RoleInfo.HaterCoin;
    AddCoins(news.Coin, -std::max(coinsTaken, 0));
    publisher->AddNotice("", news);
    store.Keep(*publisher);
}

// How fights end. A dead role may be gone by then.

template <class Change> MessageWithType ChangeRole(Store& store, int taskID, Change change) {
    DeadRole* role = store.FindDeadRole(taskID);
    if (!role) return Result(ERR_DB_ERROR, "The dead role is gone");
    change(*role);
    store.KeepDeadRoles();
    return Result(ERR_OK);
}

void CountKill(Store& store, Account& winner) {
    ++winner.HatersKilled;
    store.Keep(winner);
}

MessageWithType CollectBounty(Store& store, int taskID, int coinsTaken, Account& winner) {
    DeadRole* role = store.FindDeadRole(taskID);
    if (!role || HunterOf(*role) != winner.UserID) return Result(ERR_DB_ERROR, "This bounty isn't taken on");
    CountKill(store, winner);
    if (role->IsInvented) return ChangeRole(store, taskID, PutBack);
    TellPublisher(store, *role, winner, coinsTaken);
    std::erase_if(store.DeadRoles(), [&](const DeadRole& each) { return each.Task->ID == taskID; });
    store.KeepDeadRoles();
    return Result(ERR_OK);
}

template <class Request> void CountVictory(DeadRole& role, const Request& request) {
    ++role.Kills;
    HaterRoleInfo& winner = role.Task->RoleInfo;
    for (const int coins : {request.CoinToHater, request.CoinFromMe}) AddCoins(winner.Coin, std::max(coins, 0));
    AddCoins(winner.HaterCoin, std::max(request.HaterCoinToHater, 0));
}

} // namespace

void AnswerDeadRoles(Requests& requests, Store& store) {
    requests.On<GetHatersAndNotificationsReqMessage>(
        [&](const auto& request, Account& sender) { return MeetOnFloor(store, request, sender); });

    requests.On<AddHaterTaskReqMessage>(
        [&](const auto& request, Account& sender) { return Publish(store, request, sender); });
    requests.On<AddRewardHaterTaskReqMessage>(
        [&](const auto& request, Account& sender) { return Publish(store, request, sender); });
    requests.On<RemoveHaterTaskReqMessage>(
        [&](const auto& request, Account& sender) { return Remove(store, sender, request.CurrentRoleIdx); });
    requests.On<GetRoleHaterTaskReqMessage>([&](const auto& request, Account& sender) {
        GetRoleHaterTaskResMessage reply;
        for (const DeadRole& role : store.DeadRoles())
            if (role.Task->PublisherID == sender.UserID && role.Task->PublisherRoleIdx == request.RoleIdx)
                reply.List.push_back(role.Task);
        return reply;
    });

    requests.On<GetHaterTaskListReqMessage>(
        [&](const auto& request, Account& sender) { return ListBounties(store, request, sender); });
    requests.On<AcceptRewardHaterTaskReqMessage>(
        [&](const auto& request, Account& sender) { return TakeOn(store, request.TaskID, sender); });
    requests.On<GetRewardHaterTaskReqMessage>([&](const auto&, Account& sender) {
        GetRewardHaterTaskResMessage reply;
        reply.List = HuntedBy(store, sender);
        return reply;
    });
    requests.On<IsRewardHaterTaskInValidTimeReqMessage>([&](const auto& request, Account& sender) {
        const DeadRole* role = store.FindDeadRole(request.TaskID);
        return Result(role && HunterOf(*role) == sender.UserID ? ERR_OK : ERR_DB_ERROR);
    });

    requests.On<FinishHaterTaskReqMessage>([&](const auto& request, Account& sender) {
        const DeadRole* role = store.FindDeadRole(request.TaskID);
        if (!role || role->Task->PublisherID != sender.UserID)
            return MessageWithType(Result(ERR_DB_ERROR, "This is no dead role of yours"));
        return Remove(store, sender, role->Task->PublisherRoleIdx);
    });
    requests.On<DecreaseHaterCoinAndAddHaterBattleRecordReq>([&](const auto& request, Account& sender) {
        return ChangeRole(store, request.TaskID, [&](DeadRole& role) {
            AddCoins(role.Task->RoleInfo.Coin, -std::max(request.Coin, 0));
            role.BeatenBy[sender.UserID] = Now();
            CountKill(store, sender);
        });
    });
    requests.On<FinishRewardHaterTaskAfterSucceededAndAddNotificationReqMessage>(
        [&](const auto& request, Account& sender) {
            return CollectBounty(store, request.TaskID, request.CoinFromHater, sender);
        });
    requests.On<PutbackRewardHaterTaskAfterFailReqMessage>([&](const auto& request, Account& sender) {
        return ChangeRole(store, request.TaskID, [&](DeadRole& role) {
            CountVictory(role, request);
            if (HunterOf(role) == sender.UserID) PutBack(role);
        });
    });
    requests.On<FinishHaterTaskAfterFailReqMessage>([&](const auto& request, Account&) {
        return ChangeRole(store, request.TaskID, [&](DeadRole& role) { CountVictory(role, request); });
    });
}

} // namespace server
