/*
 * Joins design rows into goals and measures them against the deed counts in the saved game, for
 * lifetime achievements and for drawn tasks. State and progress are worked out anew on each call;
 * the saved game stores only the counts, the drawn kinds and the lists of current and claimed IDs.
 * Both claims test everything first, then record the goal as claimed, and pay last through Pay. A
 * claimed task leaves its place empty until AddNewTask runs again.
 */
#include "game/social/Achievements.h"

#include "engine/base/Random.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/items/Prices.h"
#include "game/items/Rewards.h"
#include "game/social/Leaderboards.h"

#include <algorithm>

namespace game {

template <class T> static bool Contains(const std::vector<T>& list, T value) {
    return std::ranges::find(list, value) != list.end();
}

static int CountOf(const DeedCounts& counts, AchievementFlag kind) {
    const auto found = counts.find(kind);
    return found == counts.end() ? 0 : found->second;
}

// Goals

std::optional<Goal> Goal::Find(int id) {
    const auto* achievement = Achievement_Achievement::GetData(id);
    const auto* condition = achievement ? Condition_AchievementCondition::GetData(achievement->ConditionID) : nullptr;
    // One test covers both missing rows, because a missing achievement leaves the condition null
    // too. A missing result row is no failure and leaves the reward null.
    if (!condition) return std::nullopt;
    return Goal{id, achievement, condition, Result_ResultData::GetData(condition->ResultID)};
}

std::vector<Goal> Goal::All() {
    std::vector<Goal> goals;
    Achievement_Achievement::ForeachKey([&](int id) {
        if (const auto goal = Find(id)) goals.push_back(*goal);
    });
    return goals;
}

bool Goal::CheckRoom(bool isTwice) const {
    const ItemPointer item = RewardsItem() ? GenerateBagItemDataWithID(reward->RAndP) : nullptr;
    return !item || HasRoom(FindMissingRoom(*item, isTwice ? 2 : 1));
}

// Callers check the room and record the claim first. RAndP is an amount for coins but an item ID
// for items: 50 with multiplier 2 adds 100 coins, while an item gets a num of 2.
static PaidReward Pay(GameProgressData& savedGame, const Goal& goal, int multiplier) {
    if (goal.RewardsCoins()) AddBalance(CurrencyType::CT_COIN, goal.reward->RAndP * multiplier);
    const ItemPointer item = goal.RewardsItem() ? GenerateBagItemDataWithID(goal.reward->RAndP) : nullptr;
    if (!item) return {};
    item->num = multiplier;
    Inventory(savedGame).PutRewardBagItemsIntoBagWithCheck(item, multiplier);
    return {item};
}

/// Returns the field of a role whose highest value the kind keeps, or null for a kind that counts deeds.
static int RoleData::*RecordOf(AchievementFlag kind) {
    // The result serves twice: Count reads the field through it, and Progress and Tasks::Claim
    // only test it for null to tell records from counted deeds.
    if (kind == AchievementFlag::AF_MAX_FLOOR) return &RoleData::maxFloor;
    if (kind == AchievementFlag::AF_MAX_LEVEL) return &RoleData::curLevel;
    return nullptr;
}

// Achievements

int Achievements::Count(const Goal& goal) const {
    const int counted = CountOf(savedGame_.AchievementFlagData.AchievementCount, goal.Kind());
    const auto record = RecordOf(goal.Kind());
    return record ? std::max(counted, BestOfRoles(savedGame_, record)) : counted;
}

AchievementState Achievements::State(const Goal& goal) const {
    // Tested before the count, which usually still meets the threshold after the claim.
    if (Contains(savedGame_.AchievementFlagData.FinishedAchievements, goal.ID)) return AchievementState::Claimed;
    return Count(goal) >= goal.condition->Count ? AchievementState::Claimable : AchievementState::Locked;
}

bool Achievements::AnyClaimable() const {
    return std::ranges::any_of(Goal::All(),
                               [this](const Goal& goal) { return State(goal) == AchievementState::Claimable; });
}

std::optional<PaidReward> Achievements::Claim(const Goal& goal, bool isShare) {
    // CheckRoom comes last because it can show a tip, which a locked or claimed goal must not
    // cause.
    if (!goal.reward || State(goal) != AchievementState::Claimable || !goal.CheckRoom(isShare)) return std::nullopt;
    savedGame_.AchievementFlagData.FinishedAchievements.push_back(goal.ID);
    return Pay(savedGame_, goal, isShare ? 2 : 1);
}

// Tasks

std::vector<Goal> Tasks::Current() const {
    std::vector<Goal> tasks;
    for (const int id : savedGame_.TaskDatas.TaskIDs)
        if (const auto task = Goal::Find(id)) tasks.push_back(*task);
    return tasks;
}

int Tasks::Progress(const Goal& task) const {
    const int counted = CountOf(savedGame_.TaskDatas.CompleteProgress, task.Kind());
    // Deeds count since the last claim of their kind, or else since its first draw. A record holds whenever it was set.
    return RecordOf(task.Kind()) ? std::max(counted, Achievements(savedGame_).Count(task)) : counted;
}

/// Of equal thresholds the first in the pool wins.
static const Goal& EasiestOfKind(const std::vector<Goal>& pool, AchievementFlag kind) {
    // False sorts before true, so goals of the wanted kind come first and the lowest threshold
    // wins among them. With thresholds 50 and 10 of this kind and 5 of another, the 10 is chosen.
    const auto rank = [kind](const Goal& goal) { return std::pair(goal.Kind() != kind, goal.condition->Count); };
    // The pool must not be empty. The result refers into it, so the pool must outlive the
    // reference.
    return *std::ranges::min_element(pool, {}, rank);
}

void Tasks::AddNewTask(int& MaxSelectCount) {
    constexpr int kMaxDraws = 100;
    TaskData& data = savedGame_.TaskDatas;
    // A task that the tables no longer have could never be claimed, and would block its place for good.
    std::erase_if(data.TaskIDs, [](int id) { return !Goal::Find(id); });
    std::vector<Goal> pool = Goal::All();
    // Finished tasks leave the pool, so a kind moves on to its next higher threshold. Current
    // tasks stay in it, and drawing their kind again uses up a draw without adding anything.
    std::erase_if(pool, [&](const Goal& goal) { return Contains(data.FinshTaskID, goal.ID); });

    while (!pool.empty() && int(data.TaskIDs.size()) < kTaskCount) {
        // The draw picks a goal, not a kind, so kinds with more unfinished goals come up more
        // often.
        const AchievementFlag kind = pool[Random::Int(0, int(pool.size()))].Kind();
        const int id = EasiestOfKind(pool, kind).ID;
        if (!Contains(data.AchievementFlagList, kind)) data.AchievementFlagList.push_back(kind);
        if (!Contains(data.TaskIDs, id)) data.TaskIDs.push_back(id);
        // A counter that comes in at 98 allows two more draws. If the third task is found earlier,
        // the counter keeps its value for the next call.
        if (++MaxSelectCount < kMaxDraws) continue;
        MaxSelectCount = 0;
        return;
    }
}

std::optional<PaidReward> Tasks::Claim(const Goal& task) {
    TaskData& data = savedGame_.TaskDatas;
    if (!task.reward || !Contains(data.TaskIDs, task.ID) || !IsComplete(task)) return std::nullopt;
    if (!task.CheckRoom(false)) return std::nullopt;
    // The next task of this kind starts from zero: after a threshold of 10, one of 20 takes 20 new
    // deeds. Records are not reset, since Progress would still take the best of the roles.
    if (!RecordOf(task.Kind())) data.CompleteProgress[task.Kind()] = 0;
    std::erase(data.TaskIDs, task.ID);
    data.FinshTaskID.push_back(task.ID);
    return Pay(savedGame_, task, 1);
}

} // namespace game
