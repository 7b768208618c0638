#pragma once

#include "game/exploration/scene/objects/RoomObject.h"

namespace game {

/// The angel in the hall. It offers its game (screens/UISmallGame.h) once for each finished part of the jigsaw.
class SGAngel final : public WaitingRoomTriggerableObj {
public:
    FIELDS(SGAngel)

private:
    void Init() override;
    void Do() override;
    void DoExit() override;
};

} // namespace game
