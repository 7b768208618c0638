#pragma once

#include "engine/scene/Component.h"
#include "game/exploration/floor/FloorGrid.h"
#include "game/exploration/floor/WallFading.h"
#include "game/records/Floor.h"
#include "game/records/Rankings.h"

#include <map>
#include <string_view>
#include <vector>

// Builds a floor from its map: rooms, walls, doors, and all that stands in them. It owns the floor until
// it builds the next one.

namespace game {

class DoorAgent;
class MonsterControl;
class RoomAgent;

/// What the map shows a room with.
enum class SpecialRoomType { SRT_BOSS, SRT_GOLDENBOX, SRT_ELEVATOR, SRT_PURIFY, SRT_UNKNOWN };

class LevelAgent : public Component {
public:
    /// None between two floors.
    std::optional<LevelData> levelData;
    /// By room id.
    std::vector<RoomAgent*> roomList;
    /// By door id.
    std::vector<DoorAgent*> doorList;
    FloorGrid grid;
    /// In the order in which the map first gives reason for them. Other rooms have no entry.
    std::map<int, std::vector<SpecialRoomType>> roomTypes;
    /// The room that the player is in; -1 before there is a floor.
    int CurRoomId = -1;
    /// Shown in the hall, the strongest first.
    std::vector<TopPlayerDataItem> TopPlayerDataList;

    // Everything on the floor hangs below one of these, by kind.
    Ref<Object> wallNode, doorNode, floorNode, roomNode, gridNode, lightNode;
    Ref<Object> haterNode, monsterNode, nonRewardHaterNode, nonRewardSelfHaterNode, rewardSelfHaterNode;
    Ref<Object> boxNode, staticObjNode, obstacleNode, leadNode, radomEventNode, holographicNode, exitNode, propNode,
        tombstoneNode;
    Ref<Object> playerBornPoint;

    FIELDS(LevelAgent)

    /// Replaces the floor and places the player's start. `useSavedMonsters` resumes the saved floor.
    void ConstructLevel(LevelData map, bool useSavedMonsters);

    // What stands in the rooms. With `useSavedMonsters` whatever can change during play comes from the save.

    void CreateStaticObjects(bool useSavedMonsters);
    void CreateObstacles();
    void CreateLeadObjects();
    void CreateRadomEventObjects(bool useSavedMonsters);
    void CreateMonsters(bool useSavedMonsters);
    void CreateBoxes(bool useSavedMonsters);
    void CreateProps(bool useSavedMonsters);
    void CreateHoloGraphics(bool useSavedMonsters);
    /// Statues of the strongest players.
    void CreateExhibitionRole_Rank();

    /// The room with that id below a place; 0 in walls and doors.
    int RoomIdAt(const glm::vec3& position) const { return grid.RoomIdAt(position.x, position.z); }
    void TurnLights(int roomID, bool on);
    /// Hides what stands between the camera and the player. Equal rooms: at once.
    void FadeRoomWall(int lastRoomId, int currRoomId);

    void OnFrame(float seconds) override;
};

} // namespace game
