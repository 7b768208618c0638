/*
 * Answers five public requests for leaderboards and portraits by asking the store for a list and
 * copying it row by row into the reply. Nothing here sorts, so the order is the store's. Three
 * lists of players share one template, while dead roles are read through a function of their own.
 * The handlers keep a reference to the store, which must outlive them.
 */
#include "server/Rankings.h"

#include "game/net/RankingMessages.h"

#include <algorithm>

// Every named account is ranked by its last uploaded save.

namespace server {
namespace {

constexpr int kLongestList = 100;

// The member pointers choose which number of the account goes into which field of the row.
// `ranking` and `measure` must belong together, or the numbers shown wouldn't match the order.
template <class Row, class Value>
std::vector<Row> RankPlayers(Store& store, Ranking ranking, int Account::*measure, Value Row::*value) {
    std::vector<Row> rows;
    for (const Account& account : store.Ranked(ranking, kLongestList)) {
        Row& row = rows.emplace_back();
        row.ID = account.UserID;
        row.Name = account.Name;
        row.*value = Value(account.*measure);
    }
    return rows;
}

std::vector<HaterKillCountItem> RankDeadRoles(Store& store) {
    std::vector<HaterKillCountItem> rows;
    for (const DeadRole& role : store.DeadliestRoles(kLongestList)) {
        const HaterTaskInfo& task = *role.Task;
        // The row is filled by position, so this order must match HaterKillCountItem.
        rows.push_back({task.ID, task.PublisherName, role.Kills, task.RoleInfo.RoleData.curScene,
                        task.RoleInfo.RoleData.curFloor});
    }
    return rows;
}

} // namespace

void AddRankingHandlers(Requests& requests, Store& store) {
    requests.OnPublic<GetFloorRankingListReqMessage>([&](const auto&) {
        GetFloorRankingListResMessage reply;
        reply.List = RankPlayers(store, Ranking::HighestFloor, &Account::HighestFloor, &FloorRankingListItem::MaxFloor);
        return reply;
    });
    requests.OnPublic<GetPlayerKillCountListReqMessage>([&](const auto&) {
        GetPlayerKillCountListResMessage reply;
        reply.List = RankPlayers(store, Ranking::HatersKilled, &Account::HatersKilled, &PlayerKillCountItem::Count);
        return reply;
    });
    requests.OnPublic<GetHaterKillCountListReqMessage>([&](const auto&) {
        GetHaterKillCountListResMessage reply;
        reply.List = RankDeadRoles(store);
        return reply;
    });
    requests.OnPublic<GetPlayerBattlePowerRankingListReqMessage>([&](const auto&) {
        GetPlayerBattlePowerRankingListResMessage reply;
        reply.List = RankPlayers(store, Ranking::BattlePower, &Account::BattlePower,
                                 &PlayerBattlePowerRankingListItem::BattlePower);
        return reply;
    });
    requests.OnPublic<GetTopPlayerDataReqMessage>([&](const auto& request) {
        GetTopPlayerDataResMessage reply;
        // The client chooses the length: -5 becomes 0 and 5000 becomes 100.
        for (const Account& account : store.Ranked(Ranking::BattlePower, std::clamp(request.Num, 0, kLongestList)))
            reply.List.push_back(store.PortraitOf(account));
        return reply;
    });
}

} // namespace server
