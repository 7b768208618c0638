#include "server/Rankings.h"

#include "game/net/RankingMessages.h"

#include <algorithm>

// Everybody with a name is ranked by what the last upload of the saved game says.

namespace server {
namespace {

constexpr std::size_t kLongestList = 100;

const RoleData* StrongestOf(const std::vector<std::optional<RoleData>>& roles) {
    const RoleData* strongest = nullptr;
    for (const auto& role : roles)
        if (role && (!strongest || role->battlePower > strongest->battlePower)) strongest = &*role;
    return strongest;
}

/// The rows with a value above 0, the highest first.
template <class Row, class Value> std::vector<Row> Ranked(std::vector<Row> rows, Value Row::*value) {
    std::erase_if(rows, [&](const Row& row) { return row.*value <= 0; });
    std::ranges::stable_sort(rows, std::greater(), value);
    if (rows.size() > kLongestList) rows.resize(kLongestList);
    return rows;
}

template <class Row, class Value, class Measure>
std::vector<Row> RankPlayers(Store& store, Value Row::*value, Measure measure) {
    std::vector<Row> rows;
    for (const auto& [id, account] : store.Accounts()) {
        if (account.Name().empty()) continue;
        Row& row = rows.emplace_back();
        row.ID = id;
        row.Name = account.Name();
        row.*value = measure(account);
    }
    return Ranked(std::move(rows), value);
}

float PowerOf(const Account& account) {
    const auto roles = account.Roles();
    const RoleData* strongest = StrongestOf(roles);
    return strongest ? strongest->battlePower : 0;
}

std::vector<HaterKillCountItem> RankDeadRoles(Store& store) {
    std::vector<HaterKillCountItem> rows;
    for (const DeadRole& role : store.DeadRoles()) {
        const HaterTaskInfo& task = *role.Task;
        rows.push_back({task.ID, task.PublisherName, role.Kills, task.RoleInfo.RoleData.curScene,
                        task.RoleInfo.RoleData.curFloor});
    }
    return Ranked(std::move(rows), &HaterKillCountItem::Count);
}

/// Looks and gear of the strongest role.
TopPlayerDataItem Portray(const Account& account) {
    TopPlayerDataItem portrait;
    portrait.ID = account.UserID;
    portrait.Name = account.Name();
    const auto roles = account.Roles();
    const RoleData* role = StrongestOf(roles);
    if (!role) return portrait;
    portrait.BattlePower = role->battlePower;
    portrait.gender = role->gender;
    portrait.profession = role->profession;
    portrait.avatarData = role->avatarData;
    portrait.curFloor = role->curFloor;
    portrait.curLevel = role->curLevel;

    std::vector<std::optional<BagData>> bags;
    try {
        FromJson(account.Save.BagItems.value_or("[]"), bags);
    } catch (const JsonError&) {
        return portrait;
    }
    const std::size_t slot =
        std::ranges::find_if(roles, [&](const auto& each) { return each && &*each == role; }) - roles.begin();
    if (slot >= bags.size() || !bags[slot]) return portrait;
    const BagData& worn = *bags[slot];
    portrait.hat = worn.hat;
    portrait.ring = worn.ring;
    portrait.shoes = worn.shoes;
    portrait.weapon = worn.weapon;
    portrait.clothes = worn.clothes;
    portrait.legGuard = worn.legGuard;
    portrait.necklace = worn.necklace;
    portrait.handGuard = worn.handGuard;
    return portrait;
}

} // namespace

void AnswerRankings(Requests& requests, Store& store) {
    requests.OnAnybodys<GetFloorRankingListReqMessage>([&](const auto&) {
        GetFloorRankingListResMessage reply;
        reply.List =
            RankPlayers(store, &FloorRankingListItem::MaxFloor, [](const Account& a) { return a.HighestFloor(); });
        return reply;
    });
    requests.OnAnybodys<GetPlayerKillCountListReqMessage>([&](const auto&) {
        GetPlayerKillCountListResMessage reply;
        reply.List = RankPlayers(store, &PlayerKillCountItem::Count, [](const Account& a) { return a.HatersKilled; });
        return reply;
    });
    requests.OnAnybodys<GetHaterKillCountListReqMessage>([&](const auto&) {
        GetHaterKillCountListResMessage reply;
        reply.List = RankDeadRoles(store);
        return reply;
    });
    requests.OnAnybodys<GetPlayerBattlePowerRankingListReqMessage>([&](const auto&) {
        GetPlayerBattlePowerRankingListResMessage reply;
        reply.List = RankPlayers(store, &PlayerBattlePowerRankingListItem::BattlePower, PowerOf);
        return reply;
    });
    requests.OnAnybodys<GetTopPlayerDataReqMessage>([&](const auto& request) {
        GetTopPlayerDataResMessage reply;
        const auto ranking = RankPlayers(store, &PlayerBattlePowerRankingListItem::BattlePower, PowerOf);
        for (const auto& row : ranking) {
            if (int(reply.List.size()) >= request.Num) break;
            reply.List.push_back(Portray(*store.FindAccount(row.ID)));
        }
        return reply;
    });
}

} // namespace server
