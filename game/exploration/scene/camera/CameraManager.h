#pragma once

#include "engine/scene/Component.h"
#include "game/records/Engine.h"

namespace game {

/// Holds the main camera over the exploring player, looking down into the room, within bounds that belong
/// to the room.
class CameraManager : public Component {
public:
    // How far the camera follows, set for each room. It stands 8 to 10 units in front of minZ and maxZ.
    float minX = 0, maxX = 0;
    float minZ = 0, maxZ = 0;

    FIELDS(CameraManager)

    /// Makes the camera glide into the new bounds instead of jumping.
    void GlideToRoom();

    void OnCreated() override;
    void OnLateFrame(float seconds) override;

private:
    bool isSwitchingRoom_ = false;
    bool isSwitchingRoom1_ = false;
    float velocityx_ = 1;
    float velocityz_ = 1;
};

} // namespace game
