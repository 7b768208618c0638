/*
 * Applies the rules for spending and refunding talent points directly to the saved game's role and
 * progress records. A node's state is worked out afresh from the talent's saved level, clamped to
 * the node's range. Awaken relies on CanAwaken for its checks, then changes points, level and role
 * together; Reset walks the same cost table to give the points back. Describe turns the same
 * levels and costs into text.
 */
#include "game/social/TalentTree.h"

#include "engine/base/Text.h"
#include "game/designdata/Localization.h"
#include "game/records/Utils.h"

#include <algorithm>

namespace game {

using enum TalentType;

const TalentData* FindTalentData(TalentType talent) {
    const auto& talents = TalentDataManager::Instance().TalentDataDict();
    const auto found = talents.find(int(talent));
    return found == talents.end() ? nullptr : &found->second;
}

/// Returns the points that leaving the level costs, or nothing beyond the table's last level.
static std::optional<int> Cost(TalentType talent, int level) {
    // The entry at index n pays for the step from level n to n + 1. With five entries, level 4 is
    // the last that has a cost, and level 5 gives nothing.
    const TalentData* data = FindTalentData(talent);
    if (!data || level < 0 || level >= int(data->TalentPointNum.size())) return std::nullopt;
    return data->TalentPointNum[level];
}

std::optional<RoleTalents> RoleTalents::OfCurrentRole() {
    GameProgressData* savedGame = GameProgressData::Instance();
    if (!savedGame) return std::nullopt;
    RoleData* role = savedGame->CurrentRole();
    TalentProgressData* progress = savedGame->FindTalents(savedGame->CurrentRoleIdx);
    if (!role || !progress) return std::nullopt;
    // The result holds references into the saved game, so it must not outlive these records, and
    // it stays with this role if another one becomes current.
    return RoleTalents(*role, *progress);
}

bool RoleTalents::Has(TalentType talent) const {
    return progress_.Progress.contains(talent) && FindTalentData(talent);
}

bool RoleTalents::AnyAwakened() const {
    return std::ranges::any_of(progress_.Progress, [](const auto& entry) { return entry.second > 0; });
}

int RoleTalents::Level(TalentType talent) const {
    const auto found = progress_.Progress.find(talent);
    return found == progress_.Progress.end() ? 0 : found->second;
}

int RoleTalents::Level(const TalentNode& node) const {
    // For a node of levels 1 to 3, a talent at level 0 reads as 1 (empty) and one at level 5 reads
    // as 3 (full).
    return std::clamp(Level(node.Type), node.MinLevel, node.MaxLevel);
}

int RoleTalents::Value(TalentType talent, int level) const {
    return TalentDataManager::Instance().GetValue(talent, role_.ID, level);
}

bool RoleTalents::CanPayFor(const TalentNode& node) const {
    const std::optional<int> cost = Cost(node.Type, Level(node));
    return cost && Points() >= *cost;
}

bool RoleTalents::MeetsRoleLevel(const TalentNode& node, int level) const {
    // For the gate talent the table's value is a required role level; other talents pass without a
    // check.
    return node.Type != TT_LEVEL_LIMIT || role_.curLevel >= Value(TT_LEVEL_LIMIT, level);
}

TalentIconStatus RoleTalents::Status(const TalentNode& node) const {
    using enum TalentIconStatus;
    // Recurses through the prerequisites, which ends because they form no cycle. A full
    // prerequisite isn't enough: it must be awakened itself, so a gap further back keeps the later
    // nodes unavailable.
    const auto isDone = [this](const TalentNode* other) { return IsFull(*other) && Status(*other) == TIS_AWAKEN; };
    if (!std::ranges::all_of(node.Prerequisites, isDone)) return TIS_UNAVAILABLE;
    if (!IsEmpty(node)) return TIS_AWAKEN;
    return CanPayFor(node) && MeetsRoleLevel(node, node.MaxLevel) ? TIS_AVAILABLE : TIS_UNAVAILABLE;
}

bool RoleTalents::CanAwaken(const TalentNode& node) const {
    const int level = Level(node);
    // The last test compares the real level with the clamped one. For a node of levels 3 to 5 and
    // a talent at level 1, they are 1 and 3: without the test, Awaken would charge for level 3 but
    // raise the talent to 2.
    if (!Has(node.Type) || IsFull(node) || Level(node.Type) != level) return false;
    const bool hasNextLevel = Value(node.Type, level + 1) >= 0;
    const bool isOpen = std::ranges::all_of(node.Prerequisites, [this](const auto* other) { return IsFull(*other); });
    return hasNextLevel && isOpen && CanPayFor(node) && MeetsRoleLevel(node, level + 1);
}

bool RoleTalents::Awaken(const TalentNode& node) {
    if (!CanAwaken(node)) return false;
    // The cost must be taken before the level goes up: from level 2 to 3 it is entry 2. CanAwaken
    // has already found that the entry exists and that the points cover it.
    progress_.TalentPoints -= *Cost(node.Type, Level(node));
    const int value = Value(node.Type, ++progress_.Progress[node.Type]);
    // These two values are also kept in the role's record, so they have to follow the level.
    // Hunger is set to the full new value, whatever it was before.
    if (node.Type == TT_ENERGY) role_.maxEnergyCnt = value;
    if (node.Type == TT_HUNGRY) role_.hunger = value;
    return true;
}

void RoleTalents::Reset() {
    for (auto& [talent, reached] : progress_.Progress) {
        // A talent at level 3 gives back entries 0, 1 and 2. The loop also ends where the table
        // does, so a saved level beyond it refunds just the levels that have a cost.
        for (int level = 0; level < reached && Cost(talent, level); ++level)
            progress_.TalentPoints = AddSaturated(progress_.TalentPoints, *Cost(talent, level));
        reached = 0;
    }
    role_.maxEnergyCnt = Value(TT_ENERGY, 0);
    // Hunger is only cut down to the value of level 0; a lower one stays, so a reset doesn't feed
    // the role.
    role_.hunger = std::min(role_.hunger, Value(TT_HUNGRY, 0));
}

std::string RoleTalents::DescribeValue(TalentType talent, int level) const {
    const TalentData& data = *FindTalentData(talent);
    return Format(data.UpDesc, ToText(Value(talent, level)) + (data.Percent ? "%" : ""));
}

std::string RoleTalents::Describe(const TalentNode& node) const {
    using Texts = Localization;
    const int level = Level(node);
    // A gate is described by role levels, the current and the required one, instead of talent
    // levels and their effect.
    const bool isGate = node.Type == TT_LEVEL_LIMIT;
    const std::string now =
        isGate ? Format("{0}:{1}", Texts::TEXT_CURROLELEVEL(), role_.curLevel)
               : Format("{0}:{1}\n{2}", Texts::TEXT_CURTALENTLEVEL(), level, DescribeValue(node.Type, level));
    if (IsFull(node)) return now + "\n" + Texts::UI_LEVELISFULL();
    const std::string next =
        isGate ? Format("{0}:{1}", Texts::TEXT_REQUIREDROLELEVEL(), Value(node.Type, level + 1))
               : Format("{0}:{1}\n{2}", Texts::TEXT_NEXTTALENTLEVEL(), level + 1, DescribeValue(node.Type, level + 1));
    return Format("{0}\n{1}\n{2}:{3}", now, next, Texts::TEXT_TALENTPTREQUIRED(), Cost(node.Type, level));
}

} // namespace game
