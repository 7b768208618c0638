#pragma once

#include "game/characters/screens/UINamePanel.h"
#include "game/characters/screens/UIRoleCreationAvatarPanel.h"
#include "game/characters/screens/UIRoleCreationProfessionPanel.h"
#include "game/characters/screens/UIRoleManagementPanel.h"

namespace game {

/// Owns the screens between the login and the game: naming the account, choosing a role, and the two steps of creating
/// one. Other code opens them through this class.
class UIRegister final : public Component {
public:
    void ShowNamePanel(bool isShow);
    void ShowRoleManagementPanel(bool isShow, RoleManagementStatus rms);
    bool IsRoleManagementShown() const { return roleManagementPanel->Owner()->ActiveInHierarchy(); }
    /// Both make the role in the slot.
    void ShowRoleCreationProfessionPanel(int Index, bool isShow);
    void ShowRoleCreationAvatarPanel(int Index, bool isShow);
    void RemoveRole(int Index) { roleManagementPanel->RemoveRole(Index); }

    FIELDS(UIRegister, namePanel, roleManagementPanel, roleCreationProfessionalPanel, roleCreationAvatarPanel)

private:
    Ref<UINamePanel> namePanel;
    Ref<UIRoleManagementPanel> roleManagementPanel;
    Ref<UIRoleCreationProfessionPanel> roleCreationProfessionalPanel;
    Ref<UIRoleCreationAvatarPanel> roleCreationAvatarPanel;
};

} // namespace game
