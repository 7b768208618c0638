#pragma once

#include "engine/base/Color.h"

#include <cstdint>
#include <string_view>

// The constants that several subjects share, and the word that describes one unit of a floor's grid. The namespace is
// inline, so `UnitPerGrid` and `GlobalDefinition::UnitPerGrid` are the same name.

namespace game {
inline namespace GlobalDefinition {

// Geometry. Lengths are in world units unless their name ends in InGrid.

inline constexpr int GridsPerUnit = 2;
inline constexpr float UnitPerGrid = 1.0f / GridsPerUnit;
inline constexpr int RoomWidth = 8;
inline constexpr int RoomDepth = 8;
inline constexpr int RoomHeight = 3;
inline constexpr int RoomWidthInGrid = RoomWidth * GridsPerUnit;
inline constexpr int RoomDepthInGrid = RoomDepth * GridsPerUnit;
inline constexpr int RoomGapInGrid = 1;
inline constexpr float RoomGap = RoomGapInGrid * UnitPerGrid;
inline constexpr float WallThick = 0.5f;
inline constexpr float FloorThick = 0.5f;
inline constexpr int FloorThickInGrid = 1;
inline constexpr float DoorThick = 0.4f;
/// A map cell holds the smallest room and the gap for one wall.
inline constexpr int CellWidthInGrid = RoomWidthInGrid + RoomGapInGrid;
inline constexpr float CellWidth = RoomWidth + RoomGap;

/// Returns the size in the grid of that many map cells, with the walls on both ends.
constexpr int calcGridWidthByCellX(int cellX) {
    return cellX * (RoomWidthInGrid + RoomGapInGrid) + RoomGapInGrid;
}
constexpr int calcGridDepthByCellY(int cellY) {
    return cellY * (RoomDepthInGrid + RoomGapInGrid) + RoomGapInGrid;
}
/// Returns the first grid column or row of the room in that map cell.
constexpr int calcLeftGridByCellX(int cellX) {
    return calcGridWidthByCellX(cellX);
}
constexpr int calcUpGridByCellY(int cellY) {
    return calcGridDepthByCellY(cellY);
}

/// In degrees.
inline constexpr float BattleCameraXRotation = 28;
/// Seconds that an emptied box stays on the floor.
inline constexpr float BoxDisappearTime = 5;

// The cell word has a tag bit and a 16-bit ID for each of room, door and placeholder.

using CellWord = std::uint64_t;

inline constexpr CellWord ROOM_TAG = CellWord(1) << 63;
inline constexpr CellWord DOOR_TAG = CellWord(1) << 62;
inline constexpr CellWord PLACEHOLDER_TAG = CellWord(1) << 61;
inline constexpr int ROOM_SHIFT = 32;
inline constexpr int DOOR_SHIFT = 16;
inline constexpr int PLACEHOLDER_SHIFT = 0;
inline constexpr CellWord ROOM_MASK = CellWord(0xffff) << ROOM_SHIFT;
inline constexpr CellWord DOOR_MASK = CellWord(0xffff) << DOOR_SHIFT;
inline constexpr CellWord PLACEHOLDER_MASK = CellWord(0xffff) << PLACEHOLDER_SHIFT;

constexpr bool IsRoom(CellWord cell) {
    return cell & ROOM_TAG;
}
constexpr bool IsDoor(CellWord cell) {
    return cell & DOOR_TAG;
}
constexpr bool IsPlaceholder(CellWord cell) {
    return cell & PLACEHOLDER_TAG;
}
/// Returns the tag's ID field, whether or not the tag is set, or -1 for an unknown tag.
int GetID(CellWord cell, CellWord tag);
/// ORs the tag and an ID from 0 to 65535 into the word. To replace an ID, call ClearTag first.
void SetID(CellWord& cell, CellWord tag, int id);
/// Clears the tag and its ID. An unknown tag changes nothing.
void ClearTag(CellWord& cell, CellWord tag);

/// What stands on a unit of the grid. The two mask bits say whom it stops.
enum GridObstacle : unsigned {
    OT_EMPTY = 0,
    OT_PLAYER_MASK = 1u << 31,
    OT_MONSTER_MASK = 1u << 30,
    OT_PLAYER_AND_MONSTER_MASK = OT_PLAYER_MASK | OT_MONSTER_MASK,
    OT_WALL = OT_PLAYER_AND_MONSTER_MASK,
    OT_DOOR = OT_MONSTER_MASK,
    OT_OBSTACLE = OT_PLAYER_AND_MONSTER_MASK | 1,
    OT_PLAYER = OT_MONSTER_MASK | 1,
    OT_MONSTER = OT_PLAYER_AND_MONSTER_MASK,
};

// Paths in the package. A name follows a trailing "/"; the number of an art set follows the folders without one.

inline constexpr const char* Path_Blueprint_Root = "Blueprints/";
inline constexpr const char* Path_Blueprint_Hall = "Blueprints/Hall/";
inline constexpr const char* Path_Blueprint_Character = "Blueprints/Character/";
inline constexpr const char* Path_Blueprint_Character_Rigs = "Blueprints/Character/Rigs/";
inline constexpr const char* Path_Blueprint_Character_Rigs_SkillEffects = "Blueprints/Character/Rigs/SkillEffects/";
inline constexpr const char* Path_Blueprint_Character_Rigs_Players_Explore =
    "Blueprints/Character/Rigs/Players/Explore/";
inline constexpr const char* Path_Blueprint_Character_Rigs_Players_Battle = "Blueprints/Character/Rigs/Players/Battle/";
inline constexpr const char* Path_Blueprint_Character_Rigs_Players_Skeletons =
    "Blueprints/Character/Rigs/Players/Skeletons/";
inline constexpr const char* Path_Blueprint_Character_Rigs_Players_UISkeletons =
    "Blueprints/Character/Rigs/Players/UISkeletons/";
inline constexpr const char* Path_Blueprint_Character_Rigs_Haters_Explore = "Blueprints/Character/Rigs/Haters/Explore/";
inline constexpr const char* Path_Blueprint_Character_Rigs_Haters_Battle = "Blueprints/Character/Rigs/Haters/Battle/";
inline constexpr const char* Path_Blueprint_Character_ExhibitionRole = "Blueprints/Character/Rigs/ExhibitionRole/";
inline constexpr const char* Path_Blueprint_Obstacle = "Blueprints/Obstacle/";
inline constexpr const char* Path_Blueprint_Effect = "Blueprints/Effects/";
inline constexpr const char* Path_Blueprint_UI = "Blueprints/UI/";
inline constexpr const char* Path_Blueprint_UI_Map = "Blueprints/UI/Map/";
inline constexpr const char* Path_Blueprint_Weapon = "Blueprints/Weapon/";
inline constexpr const char* Path_Blueprint_Truth = "Blueprints/Truth/";
inline constexpr const char* Path_Blueprint_Default = "Blueprints/Default/";
inline constexpr const char* Path_Blueprint_Environment = "Blueprints/Environment/";
inline constexpr const char* Path_Blueprint_Prop = "Blueprints/Prop/";
inline constexpr const char* Path_Blueprint_Prop_Icon = "Blueprints/Prop/PropIcon";
inline constexpr const char* Path_Blueprint_Room = "Blueprints/Room/";
inline constexpr const char* Path_Blueprint_Wall = "Blueprints/Wall";
inline constexpr const char* Path_Blueprint_Door = "Blueprints/Door";
inline constexpr const char* Path_Blueprint_Ornaments = "Blueprints/Ornaments";
inline constexpr const char* Path_Blueprint_LoadingPage = "Blueprints/Loading/";
inline constexpr const char* Path_Blueprint_Guide = "Blueprints/Guide/";

inline constexpr const char* Path_Physic = "Physic/";
inline constexpr const char* Path_Material = "Material/";
inline constexpr const char* Path_Shader = "Shader/";
inline constexpr const char* Path_Material_Floor = "Material/Floor";
inline constexpr const char* Path_Material_Wall = "Material/Wall";
inline constexpr const char* Path_Texture = "Texture/";
inline constexpr const char* Path_Sprite = "Sprites/";
inline constexpr const char* Path_Sprite_PropIcon = "Sprites/prop/";
inline constexpr const char* Path_Sprite_Truth = "Sprites/Truth/";
inline constexpr const char* Path_Sprite_Holo = "Sprites/Truth/Holo/";
inline constexpr const char* Path_Sprite_BagUI = "Sprites/BagUI/";
inline constexpr const char* Path_Sprite_RegisterUI = "Sprites/RegisterUI/";
inline constexpr const char* Path_Sprite_Dialog = "Sprites/Dialog/";
inline constexpr const char* Path_Audio = "AudioSource/";
inline constexpr const char* Path_Audio_BGM = "AudioSource/BGM/";
inline constexpr const char* Path_Audio_SFX = "AudioSource/SFX/";
inline constexpr const char* Path_Map = "Map/";
inline constexpr const char* Path_Localization = "Localization";
inline constexpr const char* Path_AvailableFloors = "AvailableFloors";

inline constexpr const char* Path_Rigs = "Rigs/";
inline constexpr const char* Path_Rigs_Monsters = "Rigs/Monsters/";
inline constexpr const char* Path_Rigs_Players_PlayerHeadIcon = "PlayerHead/PlayerHead_";
inline constexpr const char* Path_Rigs_Players = "Rigs/Players/";
inline constexpr const char* Path_Rigs_Players_Skeletons = "Rigs/Players/Skeletons/";
inline constexpr const char* Path_Rigs_Players_Hairstyles = "Rigs/Players/Hairstyles/";
inline constexpr const char* Path_Rigs_Players_Hats = "Rigs/Players/Hats/";
inline constexpr const char* Path_Rigs_Players_Faces = "Rigs/Players/Faces/";
inline constexpr const char* Path_Rigs_Players_Clothes = "Rigs/Players/Clothes/";
inline constexpr const char* Path_Rigs_Players_Trousers = "Rigs/Players/Trousers/";
inline constexpr const char* Path_Rigs_Players_Weapons = "Rigs/Players/Weapons/";
/// The catalogue or list of slots inside a folder of parts.
inline constexpr const char* Path_Rigs_Resource_Config = "config";
inline constexpr const char* Path_Male = "Male";
inline constexpr const char* Path_Female = "Female";
inline constexpr const char* Path_White = "White";
inline constexpr const char* Path_Yellow = "Yellow";
inline constexpr const char* Path_Black = "Black";

// Files in the game's own folder.

inline constexpr const char* Path_Save = "Save";
/// {0} is the user's ID.
inline constexpr const char* Path_Save_Pattern = "Save_{0}";
inline constexpr const char* Path_Token = "Token";
inline constexpr const char* Path_UserData = "UserData";

/// The building that every role climbs, as `RoleData::curScene` names it.
inline constexpr const char* Scene_Main = "main";
/// A second building, which has no maps.
inline constexpr const char* Scene_Endless = "endless";
/// Role slots of an account.
inline constexpr int MAX_ROLE = 5;

// The markers of story scripts. StoryScript.h explains the grammar.

inline constexpr char Story_LR_Seperator = '$';
inline constexpr char Story_Text_Seperator = '|';
inline constexpr char Story_Flag_Seperator = ':';
inline constexpr std::string_view Story_Message = "MESSAGE";
inline constexpr std::string_view Story_Dialog = "DIALOG";
inline constexpr std::string_view Story_Left = "L";
inline constexpr std::string_view Story_Right = "R";
inline constexpr std::string_view Story_PlayerName = "[%PLAYERNAME]";
inline constexpr std::string_view Story_RoleName = "[%ROLENAME]";
inline constexpr std::string_view Story_ImageID = "IMAGEID:";
inline constexpr std::string_view Story_Fullscreen = "@IMAGEID";

// Tags of scene objects.

inline constexpr const char* Tag_MainCamera = "MainCamera";
inline constexpr const char* Tag_Level = "Level";
inline constexpr const char* Tag_BattleField = "BattleField";
inline constexpr const char* Tag_Player = "Player";

inline constexpr engine::Color Color_White{1, 1, 1, 1};
inline constexpr engine::Color Color_SemiTransparent{1, 1, 1, 0.5f};
inline constexpr engine::Color Color_Red{1, 0.3f, 0.3f, 1};
inline constexpr engine::Color Color_Blue{0.5f, 0.8f, 1, 1};
inline constexpr engine::Color Color_Green{0.2f, 1, 0.4f, 1};

// Time-outs of messages, in seconds.

inline constexpr float COMMON_TIMEOUT = 5;
inline constexpr float HEARTBEAT_TIMEOUT = 5;
/// The time between two heartbeats.
inline constexpr float HEARTBEAT_INTERVAL = 10;

} // namespace GlobalDefinition
} // namespace game
