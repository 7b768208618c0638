/*
 * Plain records that hold data and have no logic of their own. Each lists its members in FIELDS,
 * whose names are also the keys in the JSON, so renaming a member changes the format. Names are
 * optional and must be checked before use.
 */
#pragma once

#include "game/records/Items.h"

// The rows of the leaderboards, and the best players, whose statues stand in the hall.

namespace game {

struct FloorRankingListItem {
    int ID = 0;
    std::optional<std::string> Name;
    int MaxFloor = 0;

    FIELDS(FloorRankingListItem, ID, Name, MaxFloor)
};

/// How many haters a player has killed.
struct PlayerKillCountItem {
    int ID = 0;
    std::optional<std::string> Name;
    int Count = 0;

    FIELDS(PlayerKillCountItem, ID, Name, Count)
};

/// How many players a hater has killed.
struct HaterKillCountItem {
    // This row is identified by a task, unlike the others, which have an ID.
    int TaskID = 0;
    std::optional<std::string> Name;
    int Count = 0;
    std::optional<std::string> CurScene;
    int CurFloor = 0;

    FIELDS(HaterKillCountItem, TaskID, Name, Count, CurScene, CurFloor)
};

struct PlayerBattlePowerRankingListItem {
    int ID = 0;
    std::optional<std::string> Name;
    // A float here, while RoleData keeps its battle power as an int.
    float BattlePower = 0;

    FIELDS(PlayerBattlePowerRankingListItem, ID, Name, BattlePower)
};

// One player's look, progress and equipment in a single record.
struct TopPlayerDataItem {
    int ID = 0;
    std::optional<std::string> Name;
    float BattlePower = 0;
    // The empty braces start both enums at the value 0, so neither is left undefined.
    AvatarGender gender{};
    AvatarProfession profession{};
    std::optional<AvatarAttachmentAttributes> avatarData;
    int curFloor = 0;
    int curLevel = 0;
    // This and the seven pointers below start out null, so test each piece of equipment before
    // using it.
    std::shared_ptr<HatData> hat;
    std::shared_ptr<RingData> ring;
    std::shared_ptr<ShoesData> shoes;
    std::shared_ptr<WeaponData> weapon;
    std::shared_ptr<ClothesData> clothes;
    std::shared_ptr<LegGuardData> legGuard;
    std::shared_ptr<NecklaceData> necklace;
    std::shared_ptr<HandGuardData> handGuard;

    FIELDS(TopPlayerDataItem, ID, Name, BattlePower, gender, profession, avatarData, curFloor, curLevel, hat, ring,
           shoes, weapon, clothes, legGuard, necklace, handGuard)
};

} // namespace game
