/*
 * Places the camera after the frame's movement, at a fixed height and tilt, with x and z taken
 * from the player and clamped to the room's bounds. Normally it sits exactly on that target; after
 * GlideToRoom it eases towards it first.
 */
#include "game/exploration/scene/camera/CameraManager.h"

#include "engine/base/Smooth.h"
#include "engine/scene/Object.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"

#include <algorithm>
#include <cmath>

namespace game {

static constexpr float kHeight = 11.4f;
static constexpr float kPitch = 48;
static constexpr float kGlide = 0.1f;

void CameraManager::OnCreated() {
    Transform& place = Owner()->Place();
    const glm::vec3 start = place.Position();
    place.SetPosition({start.x, kHeight, start.z});
    place.SetLocalAngles({kPitch, 0, 0});
    minX = maxX = start.x;
    minZ = maxZ = start.z;
}

void CameraManager::GlideToRoom() {
    // Each axis has its own flag, because one can arrive before the other.
    isSwitchingRoom_ = isSwitchingRoom1_ = true;
}

/// Returns the next coordinate. The glide ends within `near` of the target; after that it returns the target itself.
static float Follow(float current, float target, bool& isGliding, float& velocity, float near, float seconds) {
    if (!isGliding) return target;
    const float next = Smooth(current, target, velocity, kGlide, seconds);
    // Once this turns false, the next frame snaps to the target, a jump smaller than `near`.
    isGliding = std::abs(next - target) >= near;
    return next;
}

void CameraManager::OnLateFrame(float seconds) {
    const PlayerControl* player = BattleManager::Instance().player;
    if (!player) return;
    const glm::vec3 followed = player->Owner()->Place().Position();
    const float targetX = std::clamp(followed.x, minX, maxX);
    // The camera stays 10 units behind the player in z. With minZ 0 and maxZ 20 it keeps between
    // -8 and 10, so a player at 15 puts it at 5.
    const float targetZ = std::clamp(followed.z - 10, minZ - 8, maxZ - 10);

    Transform& place = Owner()->Place();
    const glm::vec3 now = place.Position();
    place.SetPosition({Follow(now.x, targetX, isSwitchingRoom_, velocityx_, 0.01f, seconds), now.y,
                       Follow(now.z, targetZ, isSwitchingRoom1_, velocityz_, 0.1f, seconds)});
}

} // namespace game
