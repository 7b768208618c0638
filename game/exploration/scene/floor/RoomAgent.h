#pragma once

#include "engine/scene/Component.h"
#include "game/records/Floor.h"

#include <set>
#include <vector>

namespace game {

class DoorAgent;
class HaterControl;
class MonsterControl;

/// A room of the floor, and who stands in it.
class RoomAgent : public Component {
public:
    RoomParam param;
    /// What the map places in it.
    std::vector<PlaceholderParam> placeholderParamList;
    std::vector<Ref<MonsterControl>> monsterList;
    std::vector<Ref<HaterControl>> haterList;

    std::set<unsigned> neighborDoorIDSet;
    std::set<unsigned> neighborRoomIDSet;
    std::set<DoorAgent*> neighborDoorSet;
    std::set<RoomAgent*> neighborRoomSet;

    FIELDS(RoomAgent)

    // Switch the room's lights on and off. ExitRoom also calls IdleAll.
    void EnterRoom();
    void ExitRoom();
    /// Idles the room's monsters and haters.
    void IdleAll();
};

} // namespace game
