/*
 * Lets the player choose gender, skin, hairstyle and face for the role in a slot. Every change
 * goes through UpdateAvatar, which reads the switch bars, writes the paths straight into the
 * role's record and dresses the preview from it. OnShown fills the bars and starts the first
 * update; the OK button saves the game and returns to the role screen.
 */
#include "game/characters/screens/UIRoleCreationAvatarPanel.h"

#include "engine/scene/Object.h"
#include "game/characters/AvatarResources.h"
#include "game/characters/screens/Preview.h"
#include "game/characters/screens/UIRegister.h"
#include "game/core/save/SaveFile.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/records/GameProgressData.h"
#include "game/records/GlobalDefinition.h"

namespace game {

REGISTER_COMPONENTS(UIRoleCreationAvatarPanel)

RoleData* UIRoleCreationAvatarPanel::Role() const {
    return GameProgressData::Instance()->FindRole(CurrentRoleIndex);
}

void UIRoleCreationAvatarPanel::OnCreated() {
    BackBtn->clicked.Add(*this, [this] { OnBackBtnClick(); });
    OKButton->clicked.Add(*this, [this] { OnOKButtonClick(); });
    for (const auto& bar : {skinSwitchBar, hairstyleSwitchBar, faceSwitchBar})
        bar->OnValueChanged.Add(*this, [this](int) { UpdateAvatar(); });
    // Switching one toggle can also turn the other off, so only the one that goes on chooses a
    // gender.
    maleToggle->changed.Add(*this, [this](bool isOn) {
        if (isOn) ChooseGender(AvatarGender::MALE);
    });
    femaleToggle->changed.Add(*this, [this](bool isOn) {
        if (isOn) ChooseGender(AvatarGender::FEMALE);
    });
}

/// Fills a switch bar from a catalogue. Unisex entries are offered to men only.
static void Fill(UISwitchBar& bar, const AvatarResourceAttributes& catalogue) {
    for (const AvatarResourceAttribute& part : catalogue.Dict) {
        bar.items[part.Gender == AvatarGender::FEMALE ? RoleSex::Women : RoleSex::Man].push_back(part.ID);
        // The bar steps through IDs, which later become part of the paths; the name is kept beside
        // them as the text for an ID.
        bar.words[part.ID] = part.Name;
    }
}

void UIRoleCreationAvatarPanel::FillSwitchBars() {
    // The men's skins show whether the bars are filled already. Without this check, each opening
    // would append all hairstyles and faces once more.
    if (!skinSwitchBar->items[RoleSex::Man].empty()) return;
    const AvatarResourceConfigs& catalogues = *GlobalVariables::Instance().avatarConfigs;
    for (const RoleSex sex : {RoleSex::Man, RoleSex::Women})
        skinSwitchBar->items[sex] = {Path_Yellow, Path_White, Path_Black};
    Fill(*hairstyleSwitchBar, catalogues.Hairstyles);
    Fill(*faceSwitchBar, catalogues.Faces);
}

void UIRoleCreationAvatarPanel::OnShown() {
    if (!GlobalVariables::Instance().avatarConfigs || !GameProgressData::Instance()) return;
    const RoleData* role = Role();
    if (!role) return;
    FillSwitchBars();
    // Copied before the switch, because the toggle handlers write role->gender.
    const AvatarGender gender = role->gender;
    (gender == AvatarGender::MALE ? maleToggle : femaleToggle)->Switch(true);
    // Called directly too, so the look is built even if the toggle was on already and reports no
    // change.
    ChooseGender(gender);
}

void UIRoleCreationAvatarPanel::ChooseGender(AvatarGender gender) {
    if (RoleData* role = Role()) role->gender = gender;
    UpdateAvatar();
}

void UIRoleCreationAvatarPanel::UpdateAvatar() {
    RoleData* role = Role();
    if (!role) return;
    const bool isMale = role->gender == AvatarGender::MALE;
    // Sex holds the gender that the bars are set up for. They are reset only when it differs from
    // the role's; a reset on every update would undo the choice just made.
    if (Sex != role->gender) {
        for (const auto& bar : {skinSwitchBar, hairstyleSwitchBar, faceSwitchBar})
            bar->Reset(isMale ? RoleSex::Man : RoleSex::Women);
        Sex = role->gender;
    }
    AvatarAttachmentAttributes& look = role->avatarData;
    // A man with yellow skin gets the skeletons folder, then Path_Male, "/", Path_Yellow and
    // "/skeleton". The dressing code finds the gender and skin words in this path again to pick
    // the list of slots.
    look.Skeleton.Path = std::string(Path_Rigs_Players_Skeletons) + (isMale ? Path_Male : Path_Female) + "/" +
                         skinSwitchBar->Current() + "/skeleton";
    // The final slash is needed here and for the face, as the dressing code appends the name of
    // the atlas directly.
    look.Hairstyle.Path = Path_Rigs_Players_Hairstyles + hairstyleSwitchBar->Current() + "/";
    look.Face.Path = Path_Rigs_Players_Faces + faceSwitchBar->Current() + "/";
    // A role being created wears nothing, so that body, hair and face can be seen.
    for (AvatarAttachmentAttribute* part : {&look.Clothes, &look.Trousers, &look.Weapon, &look.Hat}) part->Path.clear();
    // Passes false to keep the legs, since no trousers cover them here.
    ShowPreview(*role, CurrentRoleIndex, false);
}

void UIRoleCreationAvatarPanel::OnOKButtonClick() {
    // The choices are in the record already, so saving is all that is left to do. UserID names the
    // save file.
    SaveToUserSaveFile(GameProgressData::Instance()->UserID);
    UIRegister& screens = *UIManager::Inst().RegisterUI;
    screens.ShowRoleCreationAvatarPanel(CurrentRoleIndex, false);
    // RMS_BACK skips the saving and closing that ShowRoleManagementPanel does for some other
    // statuses.
    screens.ShowRoleManagementPanel(true, RoleManagementStatus::RMS_BACK);
}

void UIRoleCreationAvatarPanel::OnBackBtnClick() {
    // Goes back one step for the same slot. The look chosen so far stays in the record, as nothing
    // here undoes it.
    UIManager::Inst().RegisterUI->ShowRoleCreationProfessionPanel(CurrentRoleIndex, true);
    Owner()->SetActive(false);
}

} // namespace game
