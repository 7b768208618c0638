#pragma once

#include "engine/graphics/MeshRenderer.h"
#include "engine/scene/Template.h"
#include "game/exploration/WallLine.h"

#include <array>
#include <memory>

namespace game {

class DoorAgent;

/// The layers of what stands on a floor. They are only stored: our cameras and rays select by tag.
enum FloorLayer { kMonsterLayer = 9, kThingLayer = 10, kPlateLayer = 12, kSideWallLayer = 13, kOppositeWallLayer = 14 };

/// Sets the layer of the object's children, but not its own.
void SetPartsLayer(Object& object, FloorLayer layer);

/// Makes what a floor itself is built of, in the look of an art set: plates, walls, doors and lamps.
class FloorModels {
public:
    explicit FloorModels(unsigned theme);
    /// Returns false if the package lacks the art set, or any part of it but the exit marker.
    bool Complete() const;

    /// The floor of a room, and half of the wall around it.
    void AddPlate(const RoomParam& room, Object& parent) const;
    Object& AddWall(const WallLine& line, Object& parent) const;
    DoorAgent& AddDoor(const DoorParam& door, Object& parent) const;
    bool HasExitMarker() const { return exit_ != nullptr; }
    /// Lies in a doorway that leads away from the camera, and stays when the door is hidden.
    void AddExitMarker(const DoorParam& door, Object& parent) const;
    /// On the back wall, at the given distance from its middle.
    Object& AddLamp(const WallLine& line, float aside, Object& parent) const;

private:
    using MaterialPointer = std::shared_ptr<const Material>;
    using TemplatePointer = std::shared_ptr<const Template>;

    unsigned theme_;
    MaterialPointer floor_;
    MaterialPointer sideWall_;
    /// Neighbouring wall pieces cycle through these.
    std::array<MaterialPointer, 4> oppositeWalls_;
    TemplatePointer oppositeDoor_;
    TemplatePointer sideDoor_;
    TemplatePointer exit_;
    TemplatePointer lamp_;
};

} // namespace game
