#pragma once

#include "game/records/Engine.h"

// The player's progress: achievement counters, tasks and finished tutorials.

namespace game {

/// The kinds of events that are counted for achievements and tasks.
enum class AchievementFlag : int {
    AF_NONE,
    AF_MAX_FLOOR,
    AF_STRENGTHEN_TIME,
    AF_REFINE_TIME,
    AF_MAX_LEVEL,
    AF_BEATBACK_TIME,
    AF_MUSHROOM_USE_TIME,
    AF_REWARD_HATER_KILL_TIME,
    AF_HATER_KILL_TIME,
    AF_HOLOGRAPHIC_FRAGMENT_NUM,
    AF_MUTANT_KILL_TIME,
    AF_BONE_KILL_TIME,
    AF_ONEEYE_KILL_TIME,
    AF_SUFFERER_KILL_TIME,
};
ENUM_NAMES(AchievementFlag, AF_NONE, AF_MAX_FLOOR, AF_STRENGTHEN_TIME, AF_REFINE_TIME, AF_MAX_LEVEL, AF_BEATBACK_TIME,
           AF_MUSHROOM_USE_TIME, AF_REWARD_HATER_KILL_TIME, AF_HATER_KILL_TIME, AF_HOLOGRAPHIC_FRAGMENT_NUM,
           AF_MUTANT_KILL_TIME, AF_BONE_KILL_TIME, AF_ONEEYE_KILL_TIME, AF_SUFFERER_KILL_TIME)

/// Tutorials and first-time events. A flag counts as done once it is present and true.
enum class TutorialFlag : int {
    TF_NONE,
    TF_REFINE,
    TF_REWARD_HATER,
    TF_BATTLE_TUTORIAL_FINISHED,
    TF_OPEN_HALL_DOOR_FIRST_TIME,
    TF_OPEN_STRENGTHEN_UI_FIRST_TIME,
    TF_DIE_FIRST_TIME,
    TF_DIE_SECOND_TIME,
    TF_OPEN_XIFANRUO,
    TF_LEVELUP,
    TF_STRENGTHEN_TIP,
    TF_OPEN_HUNGRY,
    TF_GUIDE_NORMALATTACK,
    TF_GUIDE_DEFINE,
    TF_GUIDE_COMBOATTACK,
    TF_GUIDE_USEITEM,
    TF_GUIDE_BEATBACK,
    TF_GUIDE_OPENBAG,
    TF_GUIDE_PURIFYEQUPMENT,
    TF_GUIDE_INTENSIFYEQUPMENT,
    TF_GUIDE_REMOULDEQUPMENT,
    TF_GUIDE_ACHIEVEMNT,
    TF_GUIDE_TALENT,
    TF_GUIDE_BackToRoom,
    TF_FIRST_LEVELUP,
};
ENUM_NAMES(TutorialFlag, TF_NONE, TF_REFINE, TF_REWARD_HATER, TF_BATTLE_TUTORIAL_FINISHED, TF_OPEN_HALL_DOOR_FIRST_TIME,
           TF_OPEN_STRENGTHEN_UI_FIRST_TIME, TF_DIE_FIRST_TIME, TF_DIE_SECOND_TIME, TF_OPEN_XIFANRUO, TF_LEVELUP,
           TF_STRENGTHEN_TIP, TF_OPEN_HUNGRY, TF_GUIDE_NORMALATTACK, TF_GUIDE_DEFINE, TF_GUIDE_COMBOATTACK,
           TF_GUIDE_USEITEM, TF_GUIDE_BEATBACK, TF_GUIDE_OPENBAG, TF_GUIDE_PURIFYEQUPMENT, TF_GUIDE_INTENSIFYEQUPMENT,
           TF_GUIDE_REMOULDEQUPMENT, TF_GUIDE_ACHIEVEMNT, TF_GUIDE_TALENT, TF_GUIDE_BackToRoom, TF_FIRST_LEVELUP)

/// Orders the flags by name, which is the order in the save file.
struct ByName {
    bool operator()(AchievementFlag a, AchievementFlag b) const {
        return std::pair(EnumTableOf(a).Name(int(a)), a) < std::pair(EnumTableOf(b).Name(int(b)), b);
    }
};

/// A counter for each flag. All flags are present from the start.
using DeedCounts = std::map<AchievementFlag, int, ByName>;
DeedCounts NoDeeds();

struct AchievementData {
    DeedCounts AchievementCount = NoDeeds();
    /// Achievements whose reward was taken.
    std::vector<int> FinishedAchievements;
    /// Monster families met, by name: "Bones".
    std::map<std::string, bool> IllustrationRecord;
    /// Medicines and mushrooms that have entered the bag, by item ID.
    std::map<int, bool> MushroomIllustrationRecord;
    std::vector<int> ViewedDialogIDs;
    bool HasVisitedFirstMapOfFloor1 = false;
    int JigsawFinsihCount = 0;
    int JigsawNum = 0;
    bool IsFinishGame = false;
    /// Small games won, by the jigsaw parts that were complete at the time.
    std::map<int, bool> FinishCount;

    FIELDS(AchievementData, AchievementCount, FinishedAchievements, IllustrationRecord, MushroomIllustrationRecord,
           ViewedDialogIDs, HasVisitedFirstMapOfFloor1, JigsawFinsihCount, JigsawNum, IsFinishGame, FinishCount)
};

struct TaskData {
    /// The tasks on offer, and the flags that they count.
    std::vector<int> TaskIDs;
    std::vector<AchievementFlag> AchievementFlagList;
    DeedCounts CompleteProgress = NoDeeds();
    std::vector<int> FinshTaskID;

    FIELDS(TaskData, TaskIDs, AchievementFlagList, CompleteProgress, FinshTaskID)
};

} // namespace game
