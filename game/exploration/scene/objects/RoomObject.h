#pragma once

#include "engine/scene/Component.h"
#include "game/core/screens/Callback.h"
#include "game/records/Engine.h"

#include <functional>

// Things on a floor that react when the player walks up to them.

namespace game {

bool IsPlayer(const Collider& collider);

/// Relays the contacts of its object's collider to callbacks.
class Trigger : public Component {
public:
    using TriggerCallback = std::function<void(Collider& other)>;

    TriggerCallback enterCallback, stayCallback, exitCallback;

    FIELDS(Trigger)

    /// Switches the collider on this object.
    void SetColliderActive(bool active);

    void OnContactBegin(Collider& own, Collider& other) override;
    void OnContactStay(Collider& own, Collider& other) override;
    void OnContactEnd(Collider& own, Collider& other) override;
};

/// The relay on a solid part of a room object.
class WaitingRoomCollider final : public Trigger {
public:
    FIELDS(WaitingRoomCollider)
};

/// The relay on an area of a room object that the player walks into.
class WaitingRoomTrigger final : public Trigger {
public:
    FIELDS(WaitingRoomTrigger)

    /// Switches the callbacks, and leaves the collider as it is.
    void SetTriggerActive(bool active) { SetEnabled(active); }
};

/// Counts the player's contacts with all the Triggers below it, so that several colliders act as one.
class RoomObject : public Component {
public:
    void OnStarted() override;

protected:
    virtual void Init() {}
    /// Called when the player's first contact begins.
    virtual void Do() {}
    /// Called when the player's last contact ends.
    virtual void DoExit() {}

private:
    void Enter(const Collider& other);
    void Exit(const Collider& other);

    bool touched_ = false;
    int touches_ = 0;
};

/// Whether a room object stops the player or is walked through is up to its colliders.
using WaitingRoomCollidableObj = RoomObject;
using WaitingRoomTriggerableObj = RoomObject;

/// The single interact button. The object that the player touched last sets its action, and leaving any object clears
/// it.
struct InteractButton {
    static void Give(Callback action);
    static void TakeAway();
};

} // namespace game
