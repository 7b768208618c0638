/*
 * Turns map data into the objects of a floor and decides which of them are drawn while the player
 * moves between rooms. The map and the grid made from it are the shared ground: room and door IDs
 * serve as indexes into their lists, and saved positions are looked up in the grid. Spawned things
 * are filed under the row of their room, and walls and doors under a front line, so FadeRoomWall
 * can switch things at once while OnFrame carries on the fade of the fronts. ConstructLevel must
 * succeed before a spawner is called, since spawners use its nodes, rooms and grid.
 */
#include "game/exploration/scene/LevelAgent.h"

#include "engine/base/Log.h"
#include "engine/contacts/Collider.h"
#include "engine/scene/World.h"
#include "game/core/resources/ResManager.h"
#include "game/designdata/rows/MonsterRows.h"
#include "game/exploration/DoorKeys.h"
#include "game/exploration/scene/MonsterControl.h"
#include "game/exploration/scene/camera/Backdrop.h"
#include "game/exploration/scene/floor/DoorAgent.h"
#include "game/exploration/scene/floor/FloorModels.h"
#include "game/exploration/scene/floor/RoomAgent.h"
#include "game/exploration/scene/floor/Statues.h"
#include "game/exploration/scene/objects/HoloGraphicTrigger.h"
#include "game/exploration/scene/objects/LeadBuildingBox.h"
#include "game/exploration/scene/objects/RadomEventBox.h"
#include "game/records/GameProgressData.h"
#include "game/records/GlobalDefinition.h"

#include <algorithm>

// A floor is built in two steps. ConstructLevel creates the building and the grid that maps positions to rooms. Then
// BattleManager has the things in the rooms created, kind by kind: from the map on a fresh floor, and from the saved
// game on a resumed one.

namespace game {

REGISTER_COMPONENTS(LevelAgent)

using GlobalEnums::BoxType;
using GlobalEnums::BuildingType;

static constexpr float kStartHeight = 0.2f;

static bool IsPurifyAltar(const PlaceholderParam& placeholder) {
    return EnumType(placeholder.type) == EnumType::Building &&
           BuildingType(placeholder.subType) == BuildingType::PurifyAltar;
}

// A placeholder whose type and subtype have no ID gets 0, and the caller's lookup then decides
// what happens.
static int DesignID(const PlaceholderParam& placeholder) {
    return GetIDByType(EnumType(placeholder.type), int(placeholder.subType)).value_or(0);
}

// The building

bool LevelAgent::ConstructLevel(LevelData map, bool useSavedMonsters) {
    // The old floor goes before the models are checked, so a false result leaves no floor behind,
    // not the previous one.
    Clear();
    const FloorModels models(map.theme);
    if (!models.Complete()) return false;

    // The theme was read above, before the map is moved from.
    levelData = std::move(map);
    HandleLevelData();
    // The fade state and the row lists must be ready before lamps are created, because
    // HideWithRoom reads both.
    fading_.Begin(0);
    ObjectsToHide_.resize(levelData->cellSizeY);
    // Rows have one more boundary than their count: 3 rows get 3 lists of things but 4 of fronts.
    fronts_.resize(levelData->cellSizeY + 1);
    CreateNodes();
    CreateModels(models);
    CreateRoom();
    CreateDoor(models, useSavedMonsters);
    CreateLamps(models);
    // Needs both the rooms and the doors, since it links them by looking up room IDs in roomList.
    GenerateConnection();
    ShowGrid(false);
    PlacePlayerBornPoint(useSavedMonsters);
    GameProgressData::Instance()->AddAchievemntCount(AchievementFlag::AF_MAX_FLOOR);
    return true;
}

// Empties the lists along with the nodes, because they point at objects and components below those
// nodes.
void LevelAgent::Clear() {
    for (const auto& node : Owner()->Children()) node->Destroy();
    levelData.reset();
    roomList.clear();
    doorList.clear();
    roomTypes.clear();
    grid = {};
    ObjectsToHide_.clear();
    fronts_.clear();
    roomLights_.clear();
}

void LevelAgent::CreateNodes() {
    // The pairs hold references to the members, so the loop below fills the members themselves. A
    // spawner dereferences its node, so a new node has to be listed here before it can be used.
    const std::pair<Ref<Object>&, const char*> nodes[] = {
        {wallNode, "wallNode"},
        {doorNode, "doorNode"},
        {floorNode, "floorNode"},
        {roomNode, "roomNode"},
        {lightNode, "lightNode"},
        {exitNode, "exitNode"},
        {staticObjNode, "staticObjNode"},
        {obstacleNode, "obstacleNode"},
        {leadNode, "leadNode"},
        {radomEventNode, "radomEventNode"},
        {boxNode, "boxNode"},
        {propNode, "propNode"},
        {holographicNode, "holographicNode"},
        {monsterNode, "monsterNode"},
        {haterNode, "haterNode"},
        {nonRewardHaterNode, "nonRewardHaterNode"},
        {nonRewardSelfHaterNode, "nonRewardSelfHaterNode"},
        {rewardSelfHaterNode, "rewardSelfHaterNode"},
        {tombstoneNode, "tombstoneNode"},
        {gridNode, "gridNode"},
    };
    for (auto& [node, name] : nodes) node = &GetWorld()->Create(name, Owner());
}

// Names the kind of special room that a placeholder makes of its room, or nothing for an ordinary
// one. A monster counts only if its table row marks it as a boss.
static std::optional<SpecialRoomType> SpecialTypeFor(const PlaceholderParam& placeholder) {
    switch (EnumType(placeholder.type)) {
    case EnumType::Monster: {
        const Monster_Monster* monster = Monster_Monster::GetData(DesignID(placeholder));
        if (monster && monster->IsBoss == 1) return SpecialRoomType::SRT_BOSS;
        break;
    }
    case EnumType::Building:
        if (IsPurifyAltar(placeholder)) return SpecialRoomType::SRT_PURIFY;
        if (BuildingType(placeholder.subType) == BuildingType::Elevator) return SpecialRoomType::SRT_ELEVATOR;
        break;
    case EnumType::Box:
        if (BoxType(placeholder.subType) == BoxType::GoldenBox) return SpecialRoomType::SRT_GOLDENBOX;
        break;
    default:
        break;
    }
    return std::nullopt;
}

void LevelAgent::HandleLevelData() {
    // The grid comes first among the derived data, as the slab's size, the resumed start and the
    // saved things depend on it.
    grid = FloorGrid(*levelData);
    CreateMapDataStructure();
}

void LevelAgent::CreateMapDataStructure() {
    for (const PlaceholderParam& placeholder : levelData->placeholderParams) {
        const auto type = SpecialTypeFor(placeholder);
        if (!type) continue;
        // The entry is created only here, so rooms without a special placeholder don't appear in
        // roomTypes. Two bosses in one room still give a single SRT_BOSS.
        std::vector<SpecialRoomType>& types = roomTypes[int(placeholder.roomId)];
        if (std::ranges::find(types, *type) == types.end()) types.push_back(*type);
    }
}

void LevelAgent::CreateModels(const FloorModels& models) {
    for (const RoomParam& room : levelData->roomParams) models.AddPlate(room, *floorNode);
    for (const WallLine& line : WallsOf(*levelData)) FadeWithLine(line, models.AddWall(line, *wallNode));

    // A slab below the whole floor. It has no contacts, since they are found in the floor's plane.
    const glm::vec3 size(float(grid.Width()) / 2, FloorThick, float(grid.Depth()) / 2);
    Object& slab = GetWorld()->Create("FloorCollider", floorNode);
    // Half the thickness down puts the top of the slab at height 0. A grid 40 units wide gives a
    // size of 20 and a middle at 10, so the slab starts at the node's origin.
    slab.Place().SetLocalPosition({size.x / 2, -size.y / 2, size.z / 2});
    BoxCollider& box = slab.Add<BoxCollider>();
    box.size = size;
    box.touches = false;
}

// Files the renderers under the line's front index, where DrawFronts later sets their alpha. Doors
// pass through here as well, so a door fades together with the wall it stands in.
void LevelAgent::FadeWithLine(const WallLine& line, Object& object) {
    std::vector<Ref<Renderer>>& front = fronts_[line.Front()];
    for (Renderer* renderer : object.GetAllBelow<Renderer>(true)) front.push_back(renderer);
}

void LevelAgent::CreateRoom() {
    for (const RoomParam& room : levelData->roomParams) {
        Object& object = GetWorld()->Create(Format("Room_{0}", room.id), roomNode);
        // One wall thickness is taken off and the middle is shifted by it, so the wall on the low
        // side stays outside. A room at cell 2 with size 3 reaches from 2 cells plus a wall to
        // exactly 5 cells.
        const float width = float(room.size) * CellWidth - WallThick;
        object.Place().SetLocalPosition({float(room.cellX) * CellWidth + WallThick + width / 2, RoomHeight / 2.0f,
                                         float(room.cellY) * CellWidth + WallThick / 2 + CellWidth / 2});
        RoomAgent& agent = object.Add<RoomAgent>();
        agent.param = room;
        // Rooms are appended in map order but looked up by ID, here and in the spawners, so the
        // IDs must count up from 0 in that order.
        roomList.push_back(&agent);
    }
    for (const PlaceholderParam& placeholder : levelData->placeholderParams)
        roomList[placeholder.roomId]->placeholderParamList.push_back(placeholder);
}

void LevelAgent::CreateDoor(const FloorModels& models, bool useSavedMonsters) {
    const std::vector<DoorData>& saved = GameProgressData::Instance()->DoorDatas;
    // Saved door types are matched by ID and used only if the counts agree. With 5 doors and 4
    // saved entries, all 5 doors of a resumed floor become unlocked. A fresh floor keeps the types
    // from the map.
    const bool isSaved = saved.size() == levelData->doorParams.size();
    if (!models.HasExitMarker()) Log::Error("The exit template is missing, so no door gets a marker");
    for (const DoorParam& param : levelData->doorParams) {
        DoorAgent& door = models.AddDoor(param, *doorNode);
        if (useSavedMonsters) door.param.type = isSaved ? unsigned(saved[param.id].type) : unsigned(DoorType::Unlocked);
        // Comes after the type is settled, so that the lock is updated from the final type.
        door.UpdateLock();
        doorList.push_back(&door);
        FadeWithLine(LineOf(param), *door.Owner());
        if (param.isOpposite && models.HasExitMarker()) models.AddExitMarker(param, *exitNode);
    }
}

/// Lamps mark the exits. They hang on the back wall of each cell: on both sides of a door in it, or else beside the
/// doors to the left and right. Cells without a door get one lamp, alternately left and right.
void LevelAgent::CreateLamps(const FloorModels& models) {
    constexpr float aside = 2.1f;
    roomLights_.resize(roomList.size());
    // Compares the wall line of each door with the given line, so a door is found by where it
    // stands, whichever rooms it joins.
    const auto isDoor = [&](const WallLine& line) {
        return std::ranges::find(levelData->doorParams, line, LineOf) != levelData->doorParams.end();
    };
    for (const RoomParam& room : levelData->roomParams)
        for (int x = int(room.cellX); x < int(room.cellX + room.size); ++x) {
            const int y = int(room.cellY);
            const WallLine line{true, x, y + 1};
            const bool isBehind = isDoor(line), isLeft = isDoor({false, x, y}), isRight = isDoor({false, x + 1, y});
            const bool isNowhere = !isBehind && !isLeft && !isRight, isEven = (x + y) % 2 == 0;
            if (isBehind || isLeft || (isNowhere && isEven))
                AddRoomLight(room.id, models.AddLamp(line, -aside, *lightNode));
            if (isBehind || isRight || (isNowhere && !isEven))
                AddRoomLight(room.id, models.AddLamp(line, aside, *lightNode));
        }
}

void LevelAgent::AddRoomLight(unsigned roomID, Object& lamp) {
    HideWithRoom(lamp, int(roomID));
    for (Lamp* light : lamp.GetAllBelow<Lamp>(true)) {
        // Lamps start switched off and wait for TurnLights. This is separate from HideWithRoom,
        // which affects whether the lamp's model is drawn, not whether it shines.
        light->SetEnabled(false);
        roomLights_[roomID].push_back(light);
    }
}

void LevelAgent::GenerateConnection() {
    for (DoorAgent* door : doorList) {
        RoomAgent* rooms[] = {roomList[door->param.roomId1], roomList[door->param.roomId2]};
        door->ra1 = rooms[0];
        door->ra2 = rooms[1];
        // Runs once for each side of the door; 1 - i is the room across it, so both rooms learn of
        // the door and of each other.
        for (int i = 0; i < 2; ++i) {
            rooms[i]->neighborDoorIDSet.insert(door->param.id);
            rooms[i]->neighborDoorSet.insert(door);
            rooms[i]->neighborRoomIDSet.insert(rooms[1 - i]->param.id);
            rooms[i]->neighborRoomSet.insert(rooms[1 - i]);
        }
    }
}

// The player's start

void LevelAgent::PlacePlayerBornPoint(bool useSavedMonsters) {
    playerBornPoint = GetWorld()->Find("PlayerBornPoint");
    // If the saved place can't be used, the start from the map serves as the fallback.
    if (useSavedMonsters && ResumePlayerBornPoint()) return;
    const auto start =
        std::ranges::find(levelData->placeholderParams, unsigned(EnumType::Player), &PlaceholderParam::type);
    // Without a player placeholder, CurRoomId and the born point keep their earlier values.
    if (start == levelData->placeholderParams.end()) return;
    CurRoomId = int(start->roomId);
    if (playerBornPoint)
        playerBornPoint->Place().SetPosition(PlaceOf(*start, *levelData) + glm::vec3(0, kStartHeight, 0));
}

/// Returns false if the role was saved at a place that this floor doesn't have.
bool LevelAgent::ResumePlayerBornPoint() {
    const RoleData& role = *GameProgressData::Instance()->CurrentRole();
    const FloorGrid::Unit* unit = grid.Find(role.posX, role.posZ);
    // A unit that belongs to neither a room nor a door, such as one inside a wall, is no place to
    // stand.
    if (!unit || (!unit->RoomID() && !unit->DoorID())) return false;
    if (unit->RoomID()) {
        CurRoomId = *unit->RoomID();
    } else {
        // In a doorway: the room in front of the door or left of it.
        const DoorParam& door = levelData->doorParams[*unit->DoorID()];
        // An opposite door joins rooms along Y, other doors along X, and the room with the lower
        // cell is chosen. With room1CellY 2 and room2CellY 1 that is roomId2.
        const bool isFirst = door.isOpposite ? door.room1CellY < door.room2CellY : door.room1CellX < door.room2CellX;
        CurRoomId = int(isFirst ? door.roomId1 : door.roomId2);
    }
    // X and Z are kept exactly, so a player saved in a doorway resumes there and not in the middle
    // of the chosen room.
    if (playerBornPoint) playerBornPoint->Place().SetPosition({role.posX, kStartHeight, role.posZ});
    return true;
}

// Things in rooms

void LevelAgent::HideWithRoom(Object& thing, int roomID) {
    const int row = int(levelData->roomParams[roomID].cellY);
    ObjectsToHide_[row].push_back(&thing);
    // DrawThings runs only when the player changes rows, so a thing created in a hidden row has to
    // be hidden at once. In a drawn row its renderers are left as the template set them.
    if (!fading_.DrawsThingsOf(row)) Draw(thing, false);
}

/// Passes the design ID to the components that look up their table row by it.
static void AssignDesignID(Object& thing, int ID, int subType) {
    if (auto* holographic = thing.Get<HoloGraphicTrigger>()) {
        holographic->ID = ID;
        holographic->subType = subType;
    }
    if (auto* lead = thing.Get<LeadBuildingBox>()) lead->ID = ID;
    if (auto* event = thing.Get<RadomEventBox>()) event->ID = ID;
}

// Props get the layer on the root object only, boxes and holographics on their parts. Things under
// other nodes keep the layers of their template.
void LevelAgent::SetLayer(Object& thing, const Object& node) {
    if (&node == propNode) thing.layer = kThingLayer;
    if (&node == boxNode || &node == holographicNode) SetPartsLayer(thing, kThingLayer);
}

/// Instances the placeholders that `wanted` accepts, and skips those without a template.
template <class Wanted> void LevelAgent::CreatePlaceholders(Wanted wanted, Object& node) {
    for (const PlaceholderParam& placeholder : levelData->placeholderParams) {
        if (!wanted(placeholder)) continue;
        const int ID = DesignID(placeholder);
        const auto blueprint = ResManager::GetBlueprint(ID, false);
        if (!blueprint) continue;
        const Transform& place = blueprint->Root().Place();
        // The map supplies X and Z, while the height and the rotation come from the template's
        // root.
        const glm::vec3 middle = PlaceOf(placeholder, *levelData);
        Object& thing =
            GetWorld()->Instance(blueprint->Root(), {middle.x, place.Position().y, middle.z}, place.Rotation(), &node);
        SetLayer(thing, node);
        HideWithRoom(thing, int(placeholder.roomId));
        AssignDesignID(thing, ID, int(placeholder.subType));
    }
}

/// Returns null without a template, or for a position outside the floor.
Object* LevelAgent::CreateSaved(int ID, const glm::vec3& position, Object& node) {
    const auto blueprint = ResManager::GetBlueprint(ID, false);
    // The grid check also protects the room lookup below, whose result is used as an index into
    // roomParams.
    if (!blueprint || !grid.Find(position.x, position.z)) return nullptr;
    // The saved position is used in full, height included, but the rotation is reset instead of
    // taken from the template.
    Object& thing = GetWorld()->Instance(blueprint->Root(), position, glm::quat(1, 0, 0, 0), &node);
    SetLayer(thing, node);
    HideWithRoom(thing, RoomIdAt(position));
    return &thing;
}

static auto OfType(EnumType type) {
    return [type](const PlaceholderParam& placeholder) { return EnumType(placeholder.type) == type; };
}

/// Returns true for the placeholders that have no spawner of their own.
static bool IsStatic(const PlaceholderParam& placeholder) {
    // A type that gets a spawner of its own must be added here, or its placeholders would be
    // created a second time as static objects.
    constexpr EnumType others[] = {
        EnumType::Player, EnumType::Monster,     EnumType::Box,          EnumType::Obstacle,
        EnumType::Prop,   EnumType::HoloGraphic, EnumType::LeadBuilding, EnumType::RadomEventBuilding};
    return std::ranges::find(others, EnumType(placeholder.type)) == std::end(others) && !IsPurifyAltar(placeholder);
}

void LevelAgent::CreateStaticObjects(bool useSavedMonsters) {
    CreatePlaceholders(IsStatic, *staticObjNode);
    // Altars follow the save on a resumed floor, so one that the save doesn't list stays away. The
    // other static objects come from the map either way.
    if (!useSavedMonsters) return CreatePlaceholders(IsPurifyAltar, *staticObjNode);
    for (const PurifyAltarData& altar : GameProgressData::Instance()->PurifyAltarDatas)
        CreateSaved(EnumID::Building_PurifyAltar_ID, {altar.posX, altar.posY, altar.posZ}, *staticObjNode);
}

void LevelAgent::CreateClouds() {
    CloudPool::Instance().ShowClouds(false);
    CloudPool::Instance().PutAllCloudsIntoPool();
}

// Obstacles, like the lead objects below, come from the map on resumed floors too; no saved list
// is read for them.
void LevelAgent::CreateObstacles() {
    CreatePlaceholders(OfType(EnumType::Obstacle), *obstacleNode);
}

void LevelAgent::CreateLeadObjects() {
    CreatePlaceholders(OfType(EnumType::LeadBuilding), *leadNode);
}

void LevelAgent::CreateRadomEventObjects(bool useSavedMonsters) {
    if (!useSavedMonsters) return CreatePlaceholders(OfType(EnumType::RadomEventBuilding), *radomEventNode);
    for (const RadomEventData& saved : GameProgressData::Instance()->RandomEventDatas) {
        Object* thing = CreateSaved(saved.ID, {saved.X, saved.Y, saved.Z}, *radomEventNode);
        RadomEventBox* event = thing ? thing->Get<RadomEventBox>() : nullptr;
        // Skips entries that couldn't be created and templates without the component that holds
        // the saved state.
        if (!event) continue;
        event->ID = saved.ID;
        event->IsRead = saved.IsRead;
        event->RadomEventID = saved.EventID;
    }
}

void LevelAgent::CreateBoxes(bool useSavedMonsters) {
    // On a resumed floor the saved list replaces the map's boxes, so a box that is not in it does
    // not come back.
    if (!useSavedMonsters) return CreatePlaceholders(OfType(EnumType::Box), *boxNode);
    for (const BoxData& box : GameProgressData::Instance()->BoxDatas)
        CreateSaved(box.ID, {box.posX, box.posY, box.posZ}, *boxNode);
}

/// A fresh floor leaves out the one-time props that were already picked up.
void LevelAgent::CreateProps(bool useSavedMonsters) {
    const GameProgressData& savedGame = *GameProgressData::Instance();
    if (useSavedMonsters) {
        for (const PropData& prop : savedGame.PropDatas)
            CreateSaved(prop.ID, {prop.posX, prop.posY, prop.posZ}, *propNode);
        return;
    }
    const auto isNew = [&](const PlaceholderParam& placeholder) {
        return EnumType(placeholder.type) == EnumType::Prop &&
               std::ranges::find(savedGame.ViewedStoryIDs, DesignID(placeholder)) == savedGame.ViewedStoryIDs.end();
    };
    CreatePlaceholders(isNew, *propNode);
}

void LevelAgent::CreateHoloGraphics(bool useSavedMonsters) {
    if (!useSavedMonsters) return CreatePlaceholders(OfType(EnumType::HoloGraphic), *holographicNode);
    // CreateSaved doesn't hand the ID on, so it is assigned here; the component needs it to find
    // its table row.
    for (const HoloGraphicData& saved : GameProgressData::Instance()->HolographicDatas)
        if (Object* thing = CreateSaved(saved.ID, {saved.posX, saved.posY, saved.posZ}, *holographicNode))
            AssignDesignID(*thing, saved.ID, saved.subType);
}

void LevelAgent::CreateExhibitionRole_Rank() {
    // The list is refreshed first, because the statues are made from it.
    UpdateTopPlayers(TopPlayerDataList);
    CreateStatues(TopPlayerDataList, *staticObjNode);
}

// Monsters

void LevelAgent::CreateMonsters(bool useSavedMonsters) {
    if (useSavedMonsters) {
        for (const MonsterData& saved : GameProgressData::Instance()->MonsterDatas) {
            // The height is only a start value: CreateMonster replaces it if the template has a
            // box collider.
            const glm::vec3 position(saved.posX, 0, saved.posZ);
            if (!grid.Find(saved.posX, saved.posZ)) continue;
            if (MonsterControl* monster = CreateMonster(saved.ID, position, RoomIdAt(position))) {
                // The key is restored from the save and not drawn again, so a door's key stays
                // with the monster that carried it.
                monster->keyType = saved.keyType;
                monster->FieldsInited = true;
            }
        }
        return;
    }

    std::vector<MonsterControl*> monsters;
    for (const PlaceholderParam& placeholder : levelData->placeholderParams)
        if (EnumType(placeholder.type) == EnumType::Monster)
            monsters.push_back(
                CreateMonster(DesignID(placeholder), PlaceOf(placeholder, *levelData), int(placeholder.roomId)));
    // Must come before the draw, so that no key is dealt to a monster that couldn't be created.
    // With 6 placeholders and one failure, keys are drawn for 5.
    std::erase(monsters, nullptr);
    const std::vector<DoorType> keys = DrawKeys(monsters.size(), levelData->doorParams);
    for (std::size_t i = 0; i < monsters.size(); ++i) {
        monsters[i]->keyType = int(keys[i]);
        monsters[i]->FieldsInited = true;
    }
}

MonsterControl* LevelAgent::CreateMonster(int ID, glm::vec3 position, int roomID) {
    const auto blueprint = ResManager::GetBlueprint(ID, false);
    const Monster_Monster* row = Monster_Monster::GetData(ID);
    if (!blueprint || !row) return nullptr;
    // Half the box plus a small gap: a box 1.6 high puts the monster at 1.0. Without a box the
    // given height stays.
    if (const BoxCollider* box = blueprint->Root().Get<BoxCollider>()) position.y = box->size.y / 2 + 0.2f;

    Object& object = GetWorld()->Instance(blueprint->Root(), position, glm::quat(1, 0, 0, 0), monsterNode);
    object.tag = "Monster";
    object.layer = kMonsterLayer;
    SetPartsLayer(object, kMonsterLayer);
    // Tags the direct children only; deeper parts keep the tag of the template.
    for (const auto& child : object.Children()) child->tag = "Monster";
    MonsterControl& monster = object.GetOrAdd<MonsterControl>();
    monster.TakeAttributes(*row);
    roomList[roomID]->monsterList.push_back(&monster);
    HideWithRoom(object, roomID);
    return &monster;
}

// Lights and hidden rows

void LevelAgent::ShowGrid(bool isShow) {
    gridNode->SetActive(isShow);
}

void LevelAgent::TurnLights(int roomID, bool on) {
    // An ID outside the list is ignored, which also covers calls made before a floor exists, when
    // the list is empty.
    if (roomID < 0 || roomID >= int(roomLights_.size())) return;
    for (Lamp* light : roomLights_[roomID])
        if (light) light->SetEnabled(on);
}

void LevelAgent::FadeRoomWall(int lastRoomId, int currRoomId) {
    // Both IDs index the map's rooms unchecked, so the caller must pass rooms of the current
    // floor.
    const int lastRow = int(levelData->roomParams[lastRoomId].cellY),
              row = int(levelData->roomParams[currRoomId].cellY);
    Log::Info("FadeRoomWall, lastRoomId:{0}, currRoomId:{1}, lastRomSpaceY:{2}, currRomSpaceY:{3}", lastRoomId,
              currRoomId, lastRow, row);
    // Equal IDs mean an arrival, which sets the row afresh. Moving from row 1 to another room in
    // row 1 changes nothing, and moving from row 1 to row 2 enters row 2.
    if (lastRoomId == currRoomId)
        fading_.Begin(row);
    else if (lastRow == row)
        return;
    else
        fading_.Enter(row);
    // Things switch here in one go, while the fronts get their first alpha now and further ones
    // from OnFrame.
    DrawThings();
    DrawFronts();
}

// Builds a new material that shares the texture and leaves the old one untouched; other settings
// of the old one are not carried over.
std::shared_ptr<Material> LevelAgent::CreateTransprentMaterial(const Material& old) {
    auto material = std::make_shared<Material>();
    material->texture = old.texture;
    material->SetColor("_Color", {1, 1, 1, 0.2f});
    return material;
}

void LevelAgent::ChangeRenderMode(Material& material, bool transparent) {
    // Both modes write the same set of names, so switching back overwrites each value that the
    // other mode left. A name added for one mode needs a value for both.
    const std::pair<const char*, int> values[] = {
        {"_SrcBlend", 1},
        {"_DstBlend", transparent ? 10 : 0},
        {"_ZWrite", transparent ? 0 : 1},
        {"_ALPHATEST_ON", 0},
        {"_ALPHABLEND_ON", 0},
        {"_ALPHAPREMULTIPLY_ON", transparent},
        {"renderQueue", transparent ? 3000 : -1},
    };
    for (const auto& [name, value] : values) material.SetFloat(name, float(value));
}

void LevelAgent::OnFrame(float seconds) {
    // Checked before advancing, so the step that ends the fade is still drawn and the final alpha
    // reaches the renderers.
    if (!fading_.Fading()) return;
    fading_.Advance(seconds);
    DrawFronts();
}

// Switches the renderers and not the object, so a hidden thing remains active and its other
// components are not disabled.
void LevelAgent::Draw(Object& thing, bool isDrawn) {
    for (Renderer* renderer : thing.GetAllBelow<Renderer>(true)) renderer->SetEnabled(isDrawn);
}

void LevelAgent::DrawThings() {
    for (int row = 0; row < int(ObjectsToHide_.size()); ++row)
        for (Object* thing : ObjectsToHide_[row])
            if (thing) Draw(*thing, fading_.DrawsThingsOf(row));
}

void LevelAgent::DrawFronts() {
    for (int row = 0; row < int(fronts_.size()); ++row) {
        const float alpha = fading_.FrontAlpha(row);
        for (Renderer* renderer : fronts_[row]) {
            if (!renderer) continue;
            // At alpha 0 the renderer is switched off altogether; at 0.5 it is on and drawn with
            // that alpha. The alpha is overwritten, so a front can't keep one of its own.
            renderer->SetEnabled(alpha > 0);
            renderer->color.a = alpha;
        }
    }
}

} // namespace game
