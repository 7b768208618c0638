#pragma once

#include "engine/ui/Toggle.h"
#include "game/core/screens/UISwitchBar.h"
#include "game/records/Roles.h"

namespace game {

/// The second step of making a role: how it looks. Every change shows on the figure at once.
class UIRoleCreationAvatarPanel final : public Component {
public:
    /// The slot of the role.
    int CurrentRoleIndex = -1;

    void OnCreated() override;
    void OnShown() override;

    FIELDS(UIRoleCreationAvatarPanel, OKButton, BackBtn, maleToggle, femaleToggle, skinSwitchBar, hairstyleSwitchBar,
           faceSwitchBar)

private:
    RoleData* Role() const;
    void FillSwitchBars();
    void ChooseGender(AvatarGender gender);
    void UpdateAvatar();
    void OnOKButtonClick();
    void OnBackBtnClick();

    Ref<Button> OKButton, BackBtn;
    Ref<Toggle> maleToggle, femaleToggle;
    Ref<UISwitchBar> skinSwitchBar, hairstyleSwitchBar, faceSwitchBar;
    /// The gender that the bars were last filled for, if any.
    std::optional<AvatarGender> Sex;
};

} // namespace game
