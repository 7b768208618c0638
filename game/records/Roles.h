#pragma once

#include "game/records/Avatar.h"
#include "game/records/GlobalDefinition.h"
#include "game/records/Vocabulary.h"

// The roles of an account, and the stats of a profession at a level.

namespace game {

/// One role slot.
struct RoleData {
    /// The value of `maxEnergyCnt` and `hunger` until the talent table is read, or if it has no row.
    static constexpr int kNoTalentValue = -1;
    /// The largest `maxEnergyCnt`.
    static constexpr int kMostEnergy = 10;

    /// The design ID of the profession, 20000 to 20005.
    int ID = 0;
    bool isAlive = true;
    AvatarGender gender = AvatarGender::FEMALE;
    AvatarProfession profession = AvatarProfession::BALANCER;
    AvatarAttachmentAttributes avatarData;
    std::string curScene = Scene_Main;
    /// -1 to -3 are tutorial floors, 0 is the hall.
    int curFloor = -1;
    int maxFloor = 0;
    int curLevel = 1;
    int curExp = 0;
    int curHP = 0;
    int maxEnergyCnt = kNoTalentValue;
    float posX = 0;
    float posY = 0;
    float posZ = 0;
    int battlePower = 0;
    int hunger = kNoTalentValue;
    /// Which of the floor's map files it was built from.
    int mapIdx = 0;

    FIELDS(RoleData, ID, isAlive, gender, profession, avatarData, curScene, curFloor, maxFloor, curLevel, curExp, curHP,
           maxEnergyCnt, posX, posY, posZ, battlePower, hunger, mapIdx)
};

/// The stats of a profession at a level, or of the role in play.
struct PlayerInfo {
    int ID = 0;
    std::string showName;
    GlobalEnums::PlayerType playerType = GlobalEnums::PlayerType::Balancer;
    int level = 0;
    /// The experience needed for the next level.
    int exp = 0;
    int curExp = 0;
    float speed = 0;
    int HP = 0;
    int curHP = 0;
    /// What the equipment adds to `HP`.
    int deltaHP = 0;
    float attack = 0;
    float armor = 0;
    float critical = 0;
    float antiCritical = 0;
    float criticalTime = 0;
    float armorPenetration = 0;
    int maxEnergyCnt = 0;
    float battleSpeed = 0;
};

} // namespace game
