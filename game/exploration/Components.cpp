/*
 * Registers the component classes used on floors by passing lists of them to a template that calls
 * ComponentTypes::Add for each.
 */
#include "game/exploration/Components.h"

#include "engine/scene/ComponentType.h"
#include "game/LaterWindows.h"
#include "game/exploration/LevelAgent.h"
#include "game/exploration/MonsterControl.h"
#include "game/exploration/PlayerControl.h"
#include "game/exploration/RacastManager.h"
#include "game/exploration/floor/DoorAgent.h"
#include "game/exploration/floor/Elevator.h"
#include "game/exploration/floor/WaitingRoomDoorAgent.h"
#include "game/exploration/objects/Finds.h"
#include "game/exploration/objects/Station.h"
#include "game/exploration/objects/TreasureBox.h"
#include "game/exploration/player/CharacterShadow.h"
#include "game/social/HaterControl.h"

namespace game {

// The fold over the comma operator registers the classes one by one, from left to right.
template <class... Classes> static void Add() {
    (ComponentTypes::Add<Classes>(), ...);
}

// The four calls only group the names; a single list would do the same. A new floor component
// needs its name in one of them and its header included above.
void AddFloorComponents() {
    Add<LevelAgent, DoorAgent, WaitingRoomDoorAgent, Elevator, BattleControl, RacastManager>();
    Add<PlayerControl, MonsterControl, HaterControl, ExhibitionRoleBehavior, CharacterShadow>();
    Add<Trigger, TreasureBox, Station, PurifyAltar, Prop, TipTrigger>();
    Add<HoloGraphicTrigger, LeadBuildingBox, RadomEventBox>();
}

} // namespace game
