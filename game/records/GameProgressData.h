#pragma once

#include "game/records/Floor.h"
#include "game/records/GlobalDefinition.h"
#include "game/records/Haters.h"
#include "game/records/Notifications.h"
#include "game/records/Progress.h"
#include "game/records/Roles.h"
#include "game/records/Talents.h"

// The whole saved game of the signed-in player: five roles with a bag each, what they share, the floor
// that the current role stands on, and what was done and seen. One is installed at a time, and all of
// the game reads and changes it in place. game/core/save turns it into the save file and back.

namespace game {

struct GameProgressData {
    /// Unix seconds of the last write.
    int TimeStamp = 0;
    int UserID = 0;
    std::optional<std::string> Name;
    int CoinNum = 0;
    int DiamondNum = 0;
    int HaterCoinNum = 0;
    int CurrentRoleIdx = 0;

    // One entry for each role slot, empty for an empty slot.
    std::vector<std::optional<RoleData>> Roles{MAX_ROLE};
    std::vector<std::optional<BagData>> BagItems{MAX_ROLE};

    // Shared by all roles.
    BagTabData StoryBagItems;
    StorageData StorageItems;

    // The floor that the current role stands on.
    std::vector<MonsterData> MonsterDatas;
    std::vector<HaterData> HaterDatas;
    /// In the order of the doors' ids.
    std::vector<DoorData> DoorDatas;
    std::vector<BoxData> BoxDatas;
    std::vector<PropData> PropDatas;
    std::vector<HoloGraphicData> HolographicDatas;
    std::optional<BattleData> BattleDatas;

    /// The quick-use bar; an empty entry is an empty slot.
    std::vector<std::optional<PropBarData>> PropBarDatas{PROP_BAR_NUM};
    /// The IDs of once-only props that have been picked up.
    std::vector<int> ViewedStoryIDs;

    std::vector<RadomEventData> RandomEventDatas;
    std::vector<PurifyAltarData> PurifyAltarDatas;

    // The lists that were last fetched from the server for this floor.
    std::vector<TombstoneInfo> TombstoneDatas;
    std::vector<DeadMessageInfo> DeadMessageDatas;
    std::vector<NotificationData> NotificationDatas;
    HaterTaskList NonRewardHaterDatas;
    HaterTaskList NonRewardSelfHaterDatas;
    HaterTaskList RewardSelfHaterDatas;

    std::map<TutorialFlag, bool> TutorialFlagData;
    AchievementData AchievementFlagData;
    TaskData TaskDatas;
    std::vector<int> VisitedRoomIDs;
    /// One entry for each role slot.
    std::vector<std::optional<TalentProgressData>> TalentProgress{MAX_ROLE};
    std::vector<int> ViewedHolographicIDs;

    /// Units of each item in the current role's bag, by item ID. It is counted when a role enters play and
    /// then kept up to date for medicines and mushrooms only. Not saved.
    std::map<int, int> bagItemCountDict;

    /// Returns null before login.
    static GameProgressData* Instance();
    static void Install(std::unique_ptr<GameProgressData> savedGame);

    /// Returns null if the slot is empty or there is no such slot.
    RoleData* FindRole(int roleIdx);
    BagData* FindBag(int roleIdx);
    TalentProgressData* FindTalents(int roleIdx);
    RoleData* CurrentRole() { return FindRole(CurrentRoleIdx); }
    BagData* CurrentBag() { return FindBag(CurrentRoleIdx); }

    // Counts an event for achievements and tasks.

    void AddAchievemntCount(AchievementFlag flag);
    /// Marks the monster's family in the illustration book: "Bones" for `Monster3Bones`.
    void AddIllustrationRecord(GlobalEnums::MonsterType monster);
    void AddMushroomIllustrationRecord(int itemID);
    void AddViewedDialogID(int dialogID);
    bool DialogIDIsViewed(int dialogID) const;
    /// Returns false before login.
    static bool TutorialFinished(TutorialFlag flag);

    // Recounts bagItemCountDict from the current role's bag.

    void UpdateItemCountDict();
    /// To be called whenever medicines or mushrooms entered the current role's bag or, with a negative
    /// number, left it. A new kind takes the first empty slot of the bar; one that is used up leaves it.
    void UpdatePropBarDataForMedicineAndMushroom(int itemID, int delta);

    FIELDS(GameProgressData, TimeStamp, UserID, Name, CoinNum, DiamondNum, HaterCoinNum, CurrentRoleIdx, Roles,
           BagItems, StoryBagItems, StorageItems, MonsterDatas, HaterDatas, DoorDatas, BoxDatas, PropDatas,
           HolographicDatas, BattleDatas, PropBarDatas, ViewedStoryIDs, RandomEventDatas, PurifyAltarDatas,
           TombstoneDatas, DeadMessageDatas, NotificationDatas, NonRewardHaterDatas, NonRewardSelfHaterDatas,
           RewardSelfHaterDatas, TutorialFlagData, AchievementFlagData, TaskDatas, VisitedRoomIDs, TalentProgress,
           ViewedHolographicIDs)
};

} // namespace game
