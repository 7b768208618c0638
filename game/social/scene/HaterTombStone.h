#pragma once

#include "game/exploration/scene/objects/RoomObject.h"
#include "game/records/Haters.h"

namespace game {

/// Stands where another player's role died. The interact button reads it, once for each time the player comes near.
class HaterTombStone final : public WaitingRoomTriggerableObj {
public:
    TombstoneInfo tombstoneInfo;

    FIELDS(HaterTombStone)

private:
    void Do() override;
    void DoExit() override;
    void OnInteractButtonClick();
};

/// Returns the story script of a tombstone. "|" and "$" in the last words start a new line and a new page, always
/// under the dead player's name. Nothing else that the player typed has a meaning to the script or as markup.
std::string TombstoneScript(const TombstoneInfo& info);

} // namespace game
