#pragma once

#include "game/records/Roles.h"

// The preview figure of the role screens. It stands outside the scene, and the projection camera renders it into a
// texture that the screens show.

namespace game {

/// Dresses the preview as the role in that slot, and plays its idle animation.
void ShowPreview(const RoleData& role, int roleIdx, bool hideInvisibleSlots);
void HidePreview();
/// Turns the projection camera on or off.
void EnablePreviewCamera(bool on);

} // namespace game
