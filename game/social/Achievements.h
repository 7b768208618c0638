#pragma once

#include "game/designdata/rows/FloorRows.h"
#include "game/designdata/rows/StoryRows.h"
#include "game/records/GameProgressData.h"

#include <optional>

// Achievements and tasks. Both are goals from one table: count a kind of deed up to a threshold, then claim a reward.
// An achievement measures the account's lifetime count and can be claimed once. A task is one of three goals drawn
// at random, measures the count since the last task of its kind was claimed, and is replaced when claimed. Goals for a
// floor or a level measure the best of all roles instead, so a task can be complete when it is drawn.
// An achievement and the task with the same ID are claimed separately.

namespace game {

/// An achievement's rows, put together.
struct Goal {
    int ID = 0;
    const Achievement_Achievement* achievement = nullptr;
    const Condition_AchievementCondition* condition = nullptr;
    /// Null for a goal without reward, which can't be claimed.
    const Result_ResultData* reward = nullptr;

    /// Returns nothing if the achievement or its condition has no row.
    static std::optional<Goal> Find(int id);
    /// Returns all goals in sheet order.
    static std::vector<Goal> All();

    AchievementFlag Kind() const { return AchievementFlag(condition->CountType); }
    bool RewardsItem() const { return reward && reward->ResultEnumType == 0; }
    bool RewardsCoins() const { return reward && reward->ResultEnumType == 2; }
    /// Returns whether the reward, or twice the reward, finds room. If not, a tip says where it is missing.
    bool CheckRoom(bool isTwice) const;
};

/// What a successful claim has paid.
struct PaidReward {
    /// Null unless the reward was an item.
    ItemPointer item;
};

enum class AchievementState { Locked, Claimable, Claimed };

class Achievements {
public:
    explicit Achievements(GameProgressData& savedGame = *GameProgressData::Instance()) : savedGame_(savedGame) {}

    int Count(const Goal& goal) const;
    AchievementState State(const Goal& goal) const;
    bool AnyClaimable() const;

    /// Pays the reward, twice if the achievement was shared. Returns nothing and changes nothing unless it is
    /// claimable and the reward finds room.
    std::optional<PaidReward> Claim(const Goal& goal, bool isShare);

private:
    GameProgressData& savedGame_;
};

class Tasks {
public:
    static constexpr int kTaskCount = 3;

    explicit Tasks(GameProgressData& savedGame = *GameProgressData::Instance()) : savedGame_(savedGame) {}

    /// Returns the current tasks in the order in which they were drawn.
    std::vector<Goal> Current() const;
    int Progress(const Goal& task) const;
    bool IsComplete(const Goal& task) const { return Progress(task) >= task.condition->Count; }

    /// Draws tasks until there are three. Each draw counts in `MaxSelectCount`, which the caller keeps between calls;
    /// when it reaches 100 it returns to 0 and the drawing stops, because fewer than three kinds may be left.
    void AddNewTask(int& MaxSelectCount);
    /// Pays the reward and retires the task. Returns nothing and changes nothing unless it is current and complete and
    /// the reward finds room.
    std::optional<PaidReward> Claim(const Goal& task);

private:
    GameProgressData& savedGame_;
};

} // namespace game
