#pragma once

#include "game/exploration/scene/objects/RoomObject.h"
#include "game/records/Vocabulary.h"

// What lies on a floor and acts when the player walks over it.

namespace game {

/// Something to pick up.
class Prop : public Component {
public:
    /// The thing that lies there, a row of Item_Item.
    int ID = 0;
    /// The item that the player gets; 0 for none.
    int storyID = 0;

    FIELDS(Prop, ID, storyID)

    GlobalEnums::PropType propType() const;

    /// Lies there as the picture of its item.
    void OnCreated() override;
};

/// A prop whose dialog waits for the interact button, and that stays when it has been read.
class TombStone final : public WaitingRoomTriggerableObj {
public:
    FIELDS(TombStone)

private:
    void Do() override;
    void DoExit() override;
};

/// Stands in the way, and has no other function.
class IronStick final : public WaitingRoomCollidableObj {
public:
    FIELDS(IronStick)

private:
    void Do() override;
};

} // namespace game
