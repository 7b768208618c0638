#pragma once

#include "game/records/Bags.h"
#include "game/records/GlobalDefinition.h"

// Dead roles that other players meet: as enemies ("haters"), as tombstones, as last words over a floor.

namespace game {

struct Position {
    float X = 0;
    float Y = 0;
    float Z = 0;

    FIELDS(Position, X, Y, Z)
};

/// The list that a hater on the floor was taken from.
enum class HaterType : int { HT_NONREWARD, HT_NONREWARDSELF, HT_REWARDSELF };

/// Who the dead role was and where it fell.
struct HaterRoleData {
    int ID = 0;
    AvatarGender gender = AvatarGender::FEMALE;
    AvatarProfession profession = AvatarProfession::BALANCER;
    AvatarAttachmentAttributes avatarData;
    std::string curScene = Scene_Main;
    int curFloor = 1;
    int mapIdx = 0;
    int curLevel = 1;
    int maxEnergyCnt = 4;
    float posX = 0;
    float posY = 0;
    float posZ = 0;
    float battlePower = 0;
    int gloveHurt = 0;
    int daggerHurt = 0;
    int katanaHurt = 0;
    int fireSkillHurt = 0;
    int windSkillHurt = 0;
    int iceSkillHurt = 0;
    int electricSkillHurt = 0;
    int fireBuffP = 0;
    int windBuffP = 0;
    int iceBuffP = 0;
    int electricBuffP = 0;

    FIELDS(HaterRoleData, ID, gender, profession, avatarData, curScene, curFloor, mapIdx, curLevel, maxEnergyCnt, posX,
           posY, posZ, battlePower, gloveHurt, daggerHurt, katanaHurt, fireSkillHurt, windSkillHurt, iceSkillHurt,
           electricSkillHurt, fireBuffP, windBuffP, iceBuffP, electricBuffP)
};

struct HaterRoleInfo {
    HaterRoleData RoleData;
    HaterEquipmentData EquipmentData;
    game::BattleBehaviour BattleBehaviour;
    int Coin = 0;
    int HaterCoin = 0;

    FIELDS(HaterRoleInfo, RoleData, EquipmentData, BattleBehaviour, Coin, HaterCoin)
};

/// One published dead role, as the server keeps it. Times are Unix seconds, or -1 if unset.
struct HaterTaskInfo {
    int ID = 0;
    HaterRoleInfo RoleInfo;
    int PublisherID = 0;
    int PublisherRoleIdx = 0;
    int PublishTime = -1;
    std::string PublisherName;
    bool IsReward = true;
    /// The bounty in coins.
    int Fee = 0;
    bool IsFake = true;
    std::string Status = "NEW";
    int CompleterID = 0;
    int AcceptTime = -1;
    int CompleteTime = -1;
    std::string Message;

    FIELDS(HaterTaskInfo, ID, RoleInfo, PublisherID, PublisherRoleIdx, PublishTime, PublisherName, IsReward, Fee,
           IsFake, Status, CompleterID, AcceptTime, CompleteTime, Message)
};

/// A hater on a floor keeps its record and changes it in place, so the lists share their entries.
using HaterTaskList = std::vector<std::shared_ptr<HaterTaskInfo>>;

/// How a publisher wants its dead role to fight.
struct HaterP {
    float NormalAttackP = 0;
    float SkillP = 0;
    float PropP = 0;

    FIELDS(HaterP, NormalAttackP, SkillP, PropP)
};

struct TombstoneInfo {
    int UserID = -1;
    std::string Name;
    int Level = 1;
    std::string Message;
    Position Pos;

    FIELDS(TombstoneInfo, UserID, Name, Level, Message, Pos)
};

/// Last words that float over the floor where a role died.
struct DeadMessageInfo {
    int UserID = -1;
    std::string Name;
    int Level = 1;
    std::string Message;
    Position Pos;

    FIELDS(DeadMessageInfo, UserID, Name, Level, Message, Pos)
};

} // namespace game
