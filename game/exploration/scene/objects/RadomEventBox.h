#pragma once

#include "engine/scene/Component.h"
#include "game/records/Engine.h"

namespace game {

/// The object of a random event on a floor. Touching it opens the event's dialog, and settling the event removes it.
/// Templates make one with the part `RandomEvent`.
class RadomEventBox final : public Component {
public:
    /// Its row of Item_Item, set by the floor builder. With 0 it ignores the player.
    int ID = 0;
    bool IsRead = false;
    /// The row of RadomEvent_RadomEventData, known after the first touch.
    int RadomEventID = 0;
    /// Makes a touch offer the interact button instead of opening the dialog.
    bool waitsForButton = false;

    FIELDS(RadomEventBox, ID, IsRead, RadomEventID, waitsForButton)

    /// Marks the event as read and removes its object.
    void Settle();

    void OnContactBegin(Collider& own, Collider& other) override;
    void OnContactEnd(Collider& own, Collider& other) override;

private:
    void OpenDialog();
};

} // namespace game
