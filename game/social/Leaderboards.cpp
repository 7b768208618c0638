/*
 * Fetches one of the four rankings and turns it into lines of text. FetchRanking picks the message
 * types and prepares the player's own line in case the list lacks it. Fetch then asks the server,
 * numbers the entries and looks for the player, while the ValuesOf overloads level out the
 * different entry types.
 */
#include "game/social/Leaderboards.h"

#include "engine/base/Log.h"
#include "game/designdata/Localization.h"
#include "game/net/RankingMessages.h"
#include "game/net/ServerReply.h"

#include <algorithm>

namespace game {

// The overloads leave rank and name empty, because only Fetch knows the place and has checked the
// name.
static RankingLine ValuesOf(const FloorRankingListItem& entry) {
    return {.value = ToText(entry.MaxFloor)};
}
static RankingLine ValuesOf(const PlayerKillCountItem& entry) {
    return {.value = ToText(entry.Count)};
}
static RankingLine ValuesOf(const HaterKillCountItem& entry) {
    return {.value = ToText(entry.Count), .floor = ToText(entry.CurFloor)};
}
static RankingLine ValuesOf(const PlayerBattlePowerRankingListItem& entry) {
    return {.value = ToText(entry.BattlePower)};
}

template <class Request, class Reply> static std::optional<Ranking> Fetch(RankingLine unranked) {
    const auto reply = AskServer<Reply>(Request());
    if (!reply) {
        reply.ShowFailure(Localization::TEXT_CHECKNETWORK());
        return std::nullopt;
    }
    Ranking ranking;
    int rank = 0;
    for (const auto& entry : reply->List) {
        // Counted before the check for a name, so that later places stay right: if the second of
        // three entries has no name, the lines show 1 and 3.
        ++rank;
        if (!entry.Name) {
            Log::Warning("Place {0} of a ranking names no player and is left out", rank);
            continue;
        }
        RankingLine& line = ranking.lines.emplace_back(ValuesOf(entry));
        line.rank = ToText(rank);
        line.name = *entry.Name;
    }
    const auto own = std::ranges::find(ranking.lines, unranked.name, &RankingLine::name);
    // The search has finished with the name in `unranked`, so it can be moved from here.
    ranking.own = own == ranking.lines.end() ? std::move(unranked) : *own;
    return ranking;
}

int BestOfRoles(const GameProgressData& savedGame, int RoleData::*number) {
    // Starting from 0 also makes 0 the answer when there are no roles.
    int best = 0;
    for (const auto& role : savedGame.Roles)
        if (role) best = std::max(best, (*role).*number);
    return best;
}

std::optional<Ranking> FetchRanking(RankType type, const GameProgressData& savedGame) {
    const std::string name = savedGame.Name.value_or("");
    switch (type) {
    case RankType::FloorRank:
        // The braces hold rank, name, value and floor in that order. The two kill rankings put a
        // prompt to the player where the value would stand.
        return Fetch<GetFloorRankingListReqMessage, GetFloorRankingListResMessage>(
            {"100+", name, ToText(BestOfRoles(savedGame, &RoleData::maxFloor)), ""});
    case RankType::PlayerKill:
        return Fetch<GetPlayerKillCountListReqMessage, GetPlayerKillCountListResMessage>(
            {"未上榜", name, "去寻找憎恨者吧！", ""});
    case RankType::HateKill:
        return Fetch<GetHaterKillCountListReqMessage, GetHaterKillCountListResMessage>(
            {"未上榜", name, "去布置憎恨者吧！", "------"});
    case RankType::BattlePower:
        return Fetch<GetPlayerBattlePowerRankingListReqMessage, GetPlayerBattlePowerRankingListResMessage>(
            {"100+", name, ToText(BestOfRoles(savedGame, &RoleData::battlePower)), ""});
    }
    return std::nullopt;
}

} // namespace game
