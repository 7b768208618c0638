/*
 * Builds the fixed parts of a floor from one numbered art set. The constructor loads the materials
 * and blueprints once, and the Add methods make objects from them under the parent that the caller
 * gives. Walls, doors, lamps and exit markers take their place from a WallLine, so a door fits the
 * line of the wall it stands in. The door and lamp blueprints are used without a check, so ask
 * Complete() before adding anything, and HasExitMarker() before AddExitMarker().
 */
#include "game/exploration/scene/floor/FloorModels.h"

#include "engine/base/Text.h"
#include "engine/contacts/Collider.h"
#include "engine/scene/World.h"
#include "game/core/resources/ResManager.h"
#include "game/exploration/scene/floor/DoorAgent.h"
#include "game/records/GlobalDefinition.h"

#include <algorithm>

// Walls and doors along x are unrotated; those along z are turned by 90 degrees. WallContacts identifies walls by their
// object names.

namespace game {

// Half the floor's thickness below zero, where the centre of a slab with its top at height 0 would
// be.
static constexpr float kPlateHeight = -FloorThick / 2;
static constexpr float kMarkerHeight = 0.1f;
static constexpr float kLampHeight = 2.1f;
/// The fraction of a wall's texture that covers its top face.
static constexpr float kTopOfWall = 0.14f;

FloorModels::FloorModels(unsigned theme) : theme_(theme) {
    const std::string number = std::to_string(theme);
    floor_ = Resources::Load<Material>(Path_Material_Floor + number + "/floor");
    sideWall_ = Resources::Load<Material>(Path_Material_Wall + number + "/sideWall");
    // The file names count from 1 and the array from 0, so index 0 holds littleWall_1 and index 3
    // holds littleWall_4.
    for (std::size_t i = 0; i < oppositeWalls_.size(); ++i)
        oppositeWalls_[i] =
            Resources::Load<Material>(Format("{0}{1}/Random/littleWall_{2}", Path_Material_Wall, theme, i + 1));
    oppositeDoor_ = ResManager::GetLevelBlueprint(Path_Blueprint_Door + number + "/OppositeDoor");
    sideDoor_ = ResManager::GetLevelBlueprint(Path_Blueprint_Door + number + "/SideDoor");
    exit_ = ResManager::GetLevelBlueprint(Path_Blueprint_Root + std::string("Exit"));
    lamp_ = Resources::Load<Template>(Path_Blueprint_Ornaments + number + "/WallLamp");
}

bool FloorModels::Complete() const {
    return floor_ && sideWall_ && std::ranges::all_of(oppositeWalls_, [](const auto& wall) { return bool(wall); }) &&
           oppositeDoor_ && sideDoor_ && lamp_;
}

void SetPartsLayer(Object& object, FloorLayer layer) {
    for (const auto& part : object.Children()) part->layer = layer;
}

// Leaves layer, position and scale to the caller.
static Object& AddMesh(std::string name, Object& parent, MeshShape shape, std::shared_ptr<const Material> material) {
    Object& object = World::Current().Create(std::move(name), &parent);
    MeshRenderer& mesh = object.Add<MeshRenderer>();
    mesh.shape = shape;
    mesh.material = std::move(material);
    return object;
}

/// Returns the rotation of a wall or door on that line. Those along z face right.
static glm::vec3 AnglesOf(const WallLine& line) {
    return {0, line.isOpposite ? 0 : 90, 0};
}

void FloorModels::AddPlate(const RoomParam& room, Object& parent) const {
    const float width = float(room.size) * CellWidth;
    Object& plate = AddMesh(Format("Floor_{0}", room.id), parent, MeshShape::Quad, floor_);
    plate.layer = kPlateLayer;
    // A room is `size` cells wide along x and one cell deep along z, and Position is its centre.
    // For cellX 2 and size 3, x is 2 + 1.5 = 3.5 cells, plus half a wall.
    plate.Place().SetLocalPosition({float(room.cellX) * CellWidth + WallThick / 2 + width / 2, kPlateHeight,
                                    float(room.cellY) * CellWidth + WallThick / 2 + CellWidth / 2});
    plate.Place().SetLocalScale({width, CellWidth, 1});
    // The quad is turned about x to lie flat, so its local y, scaled to one cell above, becomes
    // the depth along z.
    plate.Place().SetLocalAngles({90, 0, 0});
    // One repeat per cell of width, so a room of three cells shows the texture three times instead
    // of stretching it.
    plate.Get<MeshRenderer>()->repeat = {float(room.size), 1.62f};
}

Object& FloorModels::AddWall(const WallLine& line, Object& parent) const {
    const std::string name = Format(line.isOpposite ? "OppositeWall_{0}_{1}" : "SideWall_{0}_{1}", line.x, line.y);
    // The remainder keeps the index within 0 to 3. The wall at x 2, y 3 gets 5 % 4 = 1, the second
    // material, and its neighbour at x 3 gets the third.
    const auto& material = line.isOpposite ? oppositeWalls_[std::size_t(line.x + line.y) % 4] : sideWall_;
    Object& wall = AddMesh(name, parent, MeshShape::Box, material);
    wall.layer = line.isOpposite ? kOppositeWallLayer : kSideWallLayer;
    wall.Place().SetLocalPosition(line.Middle());
    wall.Place().SetLocalAngles(AnglesOf(line));
    // The length lies on the local x axis for both directions; the rotation above is what makes a
    // side wall run along z.
    wall.Place().SetLocalScale({line.Length(), RoomHeight, WallThick});
    MeshRenderer& mesh = *wall.Get<MeshRenderer>();
    mesh.cap = kTopOfWall;
    mesh.joined = line.isOpposite;
    wall.Add<BoxCollider>();
    return wall;
}

DoorAgent& FloorModels::AddDoor(const DoorParam& door, Object& parent) const {
    const WallLine line = LineOf(door);
    Object& object = World::Current().Instance((line.isOpposite ? oppositeDoor_ : sideDoor_)->Root(), &parent);
    object.name = Format(line.isOpposite ? "OppositeDoor_{0}_{1}_{2}" : "SideDoor_{0}_{1}_{2}", door.id, door.roomId1,
                         door.roomId2);
    object.layer = kSideWallLayer;
    SetPartsLayer(object, line.isOpposite ? kOppositeWallLayer : kSideWallLayer);
    object.Place().SetLocalPosition(line.Middle());
    object.Place().SetLocalAngles(AnglesOf(line));
    // Works whether or not the blueprint brings its own DoorAgent.
    DoorAgent& agent = object.GetOrAdd<DoorAgent>();
    agent.param = door;
    agent.doorType = DoorType(door.type);
    // LoadMateral is given only the theme, so whatever else it needs to know of the door must be
    // in the agent before this call.
    agent.LoadMateral(theme_);
    agent.UpdateMaterial();
    return agent;
}

// Takes only x and z from the door's line, since the marker has its own height. The parent must
// not be the door's object, or hiding the door would hide the marker too.
void FloorModels::AddExitMarker(const DoorParam& door, Object& parent) const {
    const glm::vec3 middle = LineOf(door).Middle();
    SetPartsLayer(
        World::Current().Instance(exit_->Root(), {middle.x, kMarkerHeight, middle.z}, glm::quat(1, 0, 0, 0), &parent),
        kThingLayer);
}

// The lamp is not rotated, and `aside` moves it along x, so the line must be one that runs along
// x. Half a wall is taken from z to bring the lamp from the wall's middle to its face.
Object& FloorModels::AddLamp(const WallLine& line, float aside, Object& parent) const {
    const glm::vec3 middle = line.Middle();
    return World::Current().Instance(lamp_->Root(), {middle.x + aside, kLampHeight, middle.z - WallThick / 2},
                                     glm::quat(1, 0, 0, 0), &parent);
}

} // namespace game
