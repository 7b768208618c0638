#pragma once

#include "game/social/screens/GoalViews.h"
#include "game/social/screens/RecycledScrollList.h"

// The Task tab of the integrated window: a row for each of the player's three tasks, where it is claimed.

namespace game {

/// One row of the Task tab.
class TaskContent final : public GoalDetails {
public:
    void LoadData(const Goal& task);
    /// Claims the task and draws its successor.
    void FinishAchievement();

    void OnCreated() override;

    FIELDS_AFTER(GoalDetails, TaskContent)
};

class TaskScrollRect final : public RecycledScrollList {
public:
    /// Shows the current tasks. The first call also draws the missing ones.
    void InitAllData();
    void AddNewTask() { Tasks().AddNewTask(MaxSelectCount); }

    FIELDS_AFTER(RecycledScrollList, TaskScrollRect, allDoneHint)

private:
    void LoadRow(Object& row, int index) override { row.Get<TaskContent>()->LoadData(tasks_[index]); }

    /// Shown in place of an empty list.
    Ref<Object> allDoneHint;

    std::vector<Goal> tasks_;
    int MaxSelectCount = 0;
};

} // namespace game
