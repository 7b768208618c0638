/*
 * Opens and closes the screens between login and game. Each method hands its panel the status or
 * slot number before activating it, because a panel may read that as soon as it is shown.
 */
#include "game/characters/screens/UIRegister.h"

#include "engine/scene/ComponentType.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"

namespace game {

REGISTER_COMPONENTS(UIRegister)

void UIRegister::ShowNamePanel(bool isShow) {
    namePanel->Owner()->SetActive(isShow);
}

void UIRegister::ShowRoleManagementPanel(bool isShow, RoleManagementStatus rms) {
    // Hiding ignores rms and leaves the panel's status as it was.
    if (!isShow) return roleManagementPanel->Owner()->SetActive(false);
    roleManagementPanel->Status = rms;
    // For these two statuses the state is saved first, and then the open windows and panels are
    // closed to make room. The other statuses skip this.
    if (rms == RoleManagementStatus::RMS_DIE || rms == RoleManagementStatus::RMS_ROLEMANAGEMENT) {
        GlobalInstance::Instance()->SaveStatus();
        UIManager::Inst().CloseWindows();
        UIManager::Inst().HideAllUIPanels();
    }
    roleManagementPanel->Owner()->SetActive(true);
    if (PlayerControl* player = BattleManager::Instance().player) player->EnableHungerTimer(false);
}

void UIRegister::ShowRoleCreationProfessionPanel(int Index, bool isShow) {
    roleCreationProfessionalPanel->CurrentRoleIndex = Index;
    roleCreationProfessionalPanel->Owner()->SetActive(isShow);
}

void UIRegister::ShowRoleCreationAvatarPanel(int Index, bool isShow) {
    // Must be set before the activation: the panel's OnShown finds its role by this number.
    roleCreationAvatarPanel->CurrentRoleIndex = Index;
    roleCreationAvatarPanel->Owner()->SetActive(isShow);
}

} // namespace game
