#pragma once

#include "game/exploration/scene/objects/RoomObject.h"
#include "game/records/Vocabulary.h"

// Props that the player picks up by walking over them, and two small objects that stay: tombstones and the iron stick.

namespace game {

/// Marks an object as a prop. PlayerControl does the picking up.
class Prop : public Component {
public:
    /// The prop's row of Item_Item.
    int ID = 0;
    /// The item that the player gets; 0 for none.
    int storyID = 0;

    FIELDS(Prop, ID, storyID)

    GlobalEnums::PropType propType() const;

    /// Gives the child "PropSprite" the picture of the item.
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
