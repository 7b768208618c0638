/*
 * Plays a door's clip only when a player's contact changes its status, so a repeated contact
 * doesn't restart the clip. The object must have a ClipPlayer.
 */
#include "game/exploration/scene/floor/WaitingRoomDoorAgent.h"

#include "engine/contacts/Collider.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Object.h"
#include "game/records/GlobalDefinition.h"

namespace game {

REGISTER_COMPONENTS(WaitingRoomDoorAgent)

void WaitingRoomDoorAgent::Turn(DoorStatus wanted, const Collider& visitor) {
    if (status == wanted || visitor.Owner()->tag != Tag_Player) return;
    status = wanted;
    Owner()->Get<ClipPlayer>()->Play(wanted == Open ? "Open" : "Close");
}

} // namespace game
