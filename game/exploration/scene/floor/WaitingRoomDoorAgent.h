#pragma once

#include "engine/scene/Component.h"
#include "game/records/Engine.h"

namespace game {

/// A door that opens for any player who comes near, and closes when he leaves. It needs no key and leads to
/// no other room.
///
/// Its object has a collider for each area in front of it, and the clips "Open" and "Close".
class WaitingRoomDoorAgent : public Component {
public:
    enum DoorStatus { Closed, Open };

    DoorStatus status = Closed;

    FIELDS(WaitingRoomDoorAgent)

    void OnContactBegin(Collider&, Collider& other) override { Turn(Open, other); }
    void OnContactEnd(Collider&, Collider& other) override { Turn(Closed, other); }

private:
    void Turn(DoorStatus wanted, const Collider& visitor);
};

} // namespace game
