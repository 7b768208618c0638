#pragma once

#include "game/records/Bags.h"

// The records of a floor's map file and of its saved state.

namespace game {

// The map file. Sizes and places are counted in map cells, those of placeholders in grid units.

/// `Count` is how many kinds there are.
enum class DoorType : unsigned { Unlocked, Elevator, Gold, Puzzle, Count };

struct RoomParam {
    unsigned id = 0;
    unsigned size = 0;
    unsigned cellX = 0;
    unsigned cellY = 0;

    std::string ToString() const;

    FIELDS(RoomParam, id, size, cellX, cellY)
};

struct DoorParam {
    unsigned id = 0;
    /// Whether the door stands between two rooms one above the other.
    bool isOpposite = false;
    unsigned roomId1 = 0;
    unsigned roomId2 = 0;
    unsigned room1CellX = 0;
    unsigned room1CellY = 0;
    unsigned room2CellX = 0;
    unsigned room2CellY = 0;
    unsigned type = 0;

    std::string ToString() const;

    FIELDS(DoorParam, id, isOpposite, roomId1, roomId2, room1CellX, room1CellY, room2CellX, room2CellY, type)
};

/// An object to place in a room. `type` is an `EnumType`, `subType` a kind of it.
struct PlaceholderParam {
    unsigned id = 0;
    unsigned roomId = 0;
    unsigned x = 0;
    unsigned y = 0;
    unsigned borderLength = 0;
    unsigned type = 0;
    unsigned subType = 0;

    std::string ToString() const;

    FIELDS(PlaceholderParam, id, roomId, x, y, borderLength, type, subType)
};

struct LevelData {
    unsigned cellSizeX = 0;
    unsigned cellSizeY = 0;
    /// The number of the art set.
    unsigned theme = 0;
    std::vector<RoomParam> roomParams;
    std::vector<DoorParam> doorParams;
    std::vector<PlaceholderParam> placeholderParams;

    std::string ToString() const;

    FIELDS(LevelData, cellSizeX, cellSizeY, theme, roomParams, doorParams, placeholderParams)
};

/// The floors that the hall's floor panel offers.
struct Floors {
    std::vector<int> AvailableFloors;

    FIELDS(Floors, AvailableFloors)
};

// The saved state of the floor that the role stands on.

struct MonsterData {
    int ID = 0;
    GlobalEnums::MonsterType monsterType{};
    /// The door key that it carries, 0 for none.
    int keyType = 0;
    float curHP = 0;
    float posX = 0;
    float posY = 0;
    float posZ = 0;

    FIELDS(MonsterData, ID, monsterType, keyType, curHP, posX, posY, posZ)
};

struct DoorData {
    int IDX = 0;
    /// A `DoorType`. An opened door is saved as Unlocked.
    int type = 0;

    FIELDS(DoorData, IDX, type)
};

struct BoxData {
    int ID = 0;
    GlobalEnums::BoxType boxType{};
    float posX = 0;
    float posY = 0;
    float posZ = 0;

    FIELDS(BoxData, ID, boxType, posX, posY, posZ)
};

struct PropData {
    int ID = 0;
    GlobalEnums::PropType propType{};
    int storyID = 0;
    float posX = 0;
    float posY = 0;
    float posZ = 0;

    FIELDS(PropData, ID, propType, storyID, posX, posY, posZ)
};

struct HoloGraphicData {
    int ID = 0;
    int subType = 0;
    float posX = 0;
    float posY = 0;
    float posZ = 0;

    FIELDS(HoloGraphicData, ID, subType, posX, posY, posZ)
};

struct PurifyAltarData {
    float posX = 0;
    float posY = 0;
    float posZ = 0;

    FIELDS(PurifyAltarData, posX, posY, posZ)
};

/// A random event that nobody has read yet.
struct RadomEventData {
    int ID = 0;
    bool IsRead = false;
    int EventID = 0;
    float X = 0;
    float Y = 0;
    float Z = 0;

    FIELDS(RadomEventData, ID, IsRead, EventID, X, Y, Z)
};

/// A hater that stood on the floor. Written only: haters come back from the hater task lists.
struct HaterData {
    AvatarProfession haterProfession = AvatarProfession::BALANCER;
    int UserID = 0;
    std::string Name;
    int CurrentRoleIdx = 0;
    int ProfessionID = 20000;
    AvatarGender Gender = AvatarGender::FEMALE;
    AvatarAttachmentAttributes AvatarData;
    int CurLevel = 1;
    int MaxEnergyCnt = 4;
    float PosX = 0;
    float PosY = 0;
    float PosZ = 0;
    std::shared_ptr<HatData> Hat = std::make_shared<HatData>();
    std::shared_ptr<NecklaceData> Necklace = std::make_shared<NecklaceData>();
    std::shared_ptr<RingData> Ring = std::make_shared<RingData>();
    std::shared_ptr<ClothesData> Clothes = std::make_shared<ClothesData>();
    std::shared_ptr<HandGuardData> HandGuard = std::make_shared<HandGuardData>();
    std::shared_ptr<LegGuardData> LegGuard = std::make_shared<LegGuardData>();
    std::shared_ptr<WeaponData> Weapon = std::make_shared<WeaponData>();
    std::shared_ptr<ShoesData> Shoes = std::make_shared<ShoesData>();
    float curHP = 0;

    FIELDS(HaterData, haterProfession, UserID, Name, CurrentRoleIdx, ProfessionID, Gender, AvatarData, CurLevel,
           MaxEnergyCnt, PosX, PosY, PosZ, Hat, Necklace, Ring, Clothes, HandGuard, LegGuard, Weapon, Shoes, curHP)
};

} // namespace game
