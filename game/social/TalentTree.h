#pragma once

#include "game/items/Talents.h"
#include "game/records/GameProgressData.h"

#include <optional>
#include <vector>

// The rules of spending talent points. A tree is made of nodes; several nodes may stand for one talent, each for its
// own range of levels, and a node opens when all its prerequisites are full:
//
//     Energy 0..1 --- Energy 1..3 --- Level gate 0..1 --- Energy 3..5
//
// Nodes hold no state. All that is shown of them follows from the levels and points in the saved game.

namespace game {

enum class TalentIconStatus : int { TIS_UNAVAILABLE, TIS_AVAILABLE, TIS_AWAKEN };

struct TalentNode {
    TalentType Type = TalentType::TT_ENERGY;
    int MinLevel = 0;
    int MaxLevel = 5;
    /// They form no cycle.
    std::vector<const TalentNode*> Prerequisites;
};

/// One role's talents.
class RoleTalents {
public:
    RoleTalents(RoleData& role, TalentProgressData& progress) : role_(role), progress_(progress) {}
    /// Returns nothing before login or without a role in play.
    static std::optional<RoleTalents> OfCurrentRole();

    const RoleData& Role() const { return role_; }
    int Points() const { return progress_.TalentPoints; }
    /// Returns whether both the saved game and the talent table know the talent.
    bool Has(TalentType talent) const;
    bool AnyAwakened() const;

    /// Returns the role's level in the node's talent, clamped to the node's range.
    int Level(const TalentNode& node) const;
    bool IsFull(const TalentNode& node) const { return Level(node) == node.MaxLevel; }
    bool IsEmpty(const TalentNode& node) const { return Level(node) == node.MinLevel; }
    TalentIconStatus Status(const TalentNode& node) const;
    bool CanAwaken(const TalentNode& node) const;

    /// Raises the node's talent by one level and pays for it. Returns false and changes nothing if that isn't allowed.
    bool Awaken(const TalentNode& node);
    /// Sets every talent back to level 0 and refunds what it cost.
    void Reset();

    /// Returns the lines that tell the player what the node does now, what comes next and what that costs.
    std::string Describe(const TalentNode& node) const;

private:
    int Level(TalentType talent) const;
    int Value(TalentType talent, int level) const;
    bool CanPayFor(const TalentNode& node) const;
    bool MeetsRoleLevel(const TalentNode& node, int level) const;
    std::string DescribeValue(TalentType talent, int level) const;

    RoleData& role_;
    TalentProgressData& progress_;
};

/// Returns null for a talent without a row.
const TalentData* FindTalentData(TalentType talent);

} // namespace game
