#pragma once

#include "engine/graphics/Lamp.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Object.h"
#include "game/exploration/FloorGrid.h"
#include "game/exploration/WallFading.h"
#include "game/records/Rankings.h"

#include <map>

// Builds a floor from its map: rooms, walls, doors, and all that stands in them. It owns the floor until it
// builds the next one.

namespace game {

class DoorAgent;
class FloorModels;
class MonsterControl;
class RoomAgent;
struct WallLine;

/// Selects a room's icon on the map.
enum class SpecialRoomType { SRT_BOSS, SRT_GOLDENBOX, SRT_ELEVATOR, SRT_PURIFY, SRT_UNKNOWN };

class LevelAgent : public Component {
public:
    /// Empty while no floor is built.
    std::optional<LevelData> levelData;
    /// By room id.
    std::vector<RoomAgent*> roomList;
    /// By door id.
    std::vector<DoorAgent*> doorList;
    FloorGrid grid;
    /// The marks of each special room, in the order of the placeholders. Other rooms have no entry.
    std::map<int, std::vector<SpecialRoomType>> roomTypes;
    /// The room that the player is in; -1 before there is a floor.
    int CurRoomId = -1;
    /// Shown in the hall, the strongest first.
    std::vector<TopPlayerDataItem> TopPlayerDataList;

    // Everything on the floor hangs below one of these, by kind.
    Ref<Object> wallNode, doorNode, floorNode, roomNode, lightNode, exitNode;
    Ref<Object> staticObjNode, obstacleNode, leadNode, radomEventNode, boxNode, propNode, holographicNode;
    Ref<Object> monsterNode, haterNode, nonRewardHaterNode, nonRewardSelfHaterNode, rewardSelfHaterNode, tombstoneNode;
    /// Holds the developer's grid markers, if CreateGrid has made any.
    Ref<Object> gridNode;
    Ref<Object> playerBornPoint;

    FIELDS(LevelAgent)

    /// Replaces the floor by that of a validated map, and places the player's start. `useSavedMonsters` resumes
    /// the saved floor. False when the package lacks the art set of the map; then there is no floor.
    bool ConstructLevel(LevelData map, bool useSavedMonsters);

    // What stands in the rooms. With `useSavedMonsters` whatever can change during play comes from the save.

    void CreateStaticObjects(bool useSavedMonsters);
    void CreateObstacles();
    void CreateLeadObjects();
    void CreateRadomEventObjects(bool useSavedMonsters);
    void CreateMonsters(bool useSavedMonsters);
    /// Creates nothing: haters are placed by CreateHaterRelatedStuffs.
    void CreateHaters(bool) {}
    void CreateBoxes(bool useSavedMonsters);
    void CreateProps(bool useSavedMonsters);
    void CreateHoloGraphics(bool useSavedMonsters);
    /// Statues of the strongest players.
    void CreateExhibitionRole_Rank();
    /// Hides all clouds and returns them to their pool. Building a floor does not call it.
    void CreateClouds();

    /// Returns the room at a position; 0 in walls and doors.
    int RoomIdAt(const glm::vec3& position) const { return grid.RoomIdAt(position.x, position.z); }
    /// From now on the thing is drawn only while its room isn't between the camera and the player.
    void HideWithRoom(Object& thing, int roomID);

    /// Shows or hides `gridNode`, which every new floor has hidden.
    void ShowGrid(bool isShow);
    void TurnLights(int roomID, bool on);
    /// Hides what stands between the camera and the player, with a fade if the player came from another room.
    void FadeRoomWall(int lastRoomId, int currRoomId);

    /// Returns a material that shows the texture of `old` at a fifth of its opacity. The fade does not use it.
    static std::shared_ptr<Material> CreateTransprentMaterial(const Material& old);
    /// Sets the values that describe how a material is blended. The fade does not use it either: our renderer blends
    /// whatever has an alpha below 1.
    static void ChangeRenderMode(Material& material, bool transparent);

    void OnFrame(float seconds) override;

    /// Returns null if the tables have no such monster.
    MonsterControl* CreateMonster(int ID, glm::vec3 position, int roomID);

private:
    void Clear();
    void CreateNodes();
    /// Fills `grid` and `roomTypes` from the map.
    void HandleLevelData();
    void CreateMapDataStructure();
    void CreateModels(const FloorModels& models);
    void CreateRoom();
    void CreateDoor(const FloorModels& models, bool useSavedMonsters);
    void CreateLamps(const FloorModels& models);
    void AddRoomLight(unsigned roomID, Object& lamp);
    void GenerateConnection();
    void PlacePlayerBornPoint(bool useSavedMonsters);
    bool ResumePlayerBornPoint();
    void FadeWithLine(const WallLine& line, Object& object);

    template <class Wanted> void CreatePlaceholders(Wanted wanted, Object& node);
    /// Puts a thing, or its parts, on the layer for its kind, which the node tells.
    void SetLayer(Object& thing, const Object& node);
    Object* CreateSaved(int ID, const glm::vec3& position, Object& node);

    static void Draw(Object& thing, bool isDrawn);
    void DrawThings();
    void DrawFronts();

    WallFading fading_;
    /// By row of cells, what is hidden with it.
    std::vector<std::vector<Ref<Object>>> ObjectsToHide_;
    /// By row of cells, the walls and doors that close it toward the camera.
    std::vector<std::vector<Ref<Renderer>>> fronts_;
    /// By room id.
    std::vector<std::vector<Ref<Lamp>>> roomLights_;
};

} // namespace game
