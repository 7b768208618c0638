/*
 * Switches and dresses the preview figure that GlobalVariables holds. Figure and camera are
 * switched separately, so ShowPreview alone doesn't turn the camera on. Each function does nothing
 * while its object is missing.
 */
#include "game/characters/screens/Preview.h"

#include "engine/graphics/Camera.h"
#include "engine/scene/Object.h"
#include "game/characters/scene/AvatarControl.h"
#include "game/core/scene/GlobalVariables.h"

namespace game {

void ShowPreview(const RoleData& role, int roleIdx, bool hideInvisibleSlots) {
    GlobalVariables& variables = GlobalVariables::Instance();
    AvatarControl* figure = variables.projectionAvatarControl;
    if (!figure) return;
    // HidePreview may have left the figure inactive, so it is switched on before it is dressed and
    // animated.
    figure->Owner()->SetActive(true);
    variables.ResetProjectionAvatar(role.avatarData, roleIdx, hideInvisibleSlots);
    figure->StopAnimation();
    figure->SetAnimation(0, "idle", true, true);
}

void HidePreview() {
    if (AvatarControl* figure = GlobalVariables::Instance().projectionAvatarControl) figure->Owner()->SetActive(false);
}

void EnablePreviewCamera(bool on) {
    if (Camera* camera = GlobalVariables::Instance().projectionCamera) camera->Owner()->SetActive(on);
}

} // namespace game
