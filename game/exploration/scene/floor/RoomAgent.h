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

    // The player comes and goes.
    void EnterRoom();
    void ExitRoom();
    /// Monsters and haters stand still.
    void IdleAll();
};

} // namespace game
