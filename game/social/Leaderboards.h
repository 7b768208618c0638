#pragma once

#include "game/records/GameProgressData.h"

#include <optional>
#include <string>
#include <vector>

// The four rankings that the server keeps, as the lines that the player reads.

namespace game {

enum class RankType : int { FloorRank, PlayerKill, HateKill, BattlePower };
ENUM_NAMES(RankType, FloorRank, PlayerKill, HateKill, BattlePower)

struct RankingLine {
    std::string rank;
    /// As the server sent it: any length, any characters.
    std::string name;
    /// The number that the ranking is ordered by.
    std::string value;
    /// Where the hater waits; empty in the rankings of players.
    std::string floor;

    bool operator==(const RankingLine&) const = default;
};

struct Ranking {
    std::vector<RankingLine> lines;
    /// The first line with the player's name, or else one made from the saved game.
    RankingLine own;
};

/// Returns the highest value that any of the player's roles has in that field, dead ones included.
int BestOfRoles(const GameProgressData& savedGame, int RoleData::*number);

/// Asks the server. After a failure the player has been shown a tip, and nothing is returned.
std::optional<Ranking> FetchRanking(RankType type, const GameProgressData& savedGame);

} // namespace game
