/*
 * Builds one toggle card for each entry of AllProfessions() and shows the text and pictures of the
 * one that is on. A card that turns on raises its index, the panel keeps it, and OK looks the
 * profession up again by that number to write it and its starting values into the role. A card's
 * index, its place in avatarDataList and its place in AllProfessions() must therefore stay the
 * same number. OK leads on to the avatar panel, Back gives up the role.
 */
#include "game/characters/screens/UIRoleCreationProfessionPanel.h"

#include "engine/scene/World.h"
#include "game/characters/screens/Professions.h"
#include "game/characters/screens/UIRegister.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/items/RoleStats.h"
#include "game/items/Talents.h"
#include "game/records/GameProgressData.h"
#include "game/records/GlobalDefinition.h"

namespace game {

REGISTER_COMPONENTS(AvatarData, UIRoleCreationProfessionPanel)

static std::shared_ptr<const Sprite> Picture(const std::string& name) {
    return Resources::Load<Sprite>(Path_Sprite_RegisterUI + name);
}

// A card

void AvatarData::LoadData(AvatarProfession profession, int index) {
    Index = index;
    const AvatarProperty* look = FindProfession(profession);
    if (!look) return;
    ChooseImage->sprite = WordOf(*look);
    NoChooseImage->sprite = WordOf(*look, false);
}

void AvatarData::OnCreated() {
    ChooseTog->changed.Add(*this, [this](bool isOn) {
        // Only the card that turns on reports itself. The one that turns off just swaps its
        // picture, so one change of cards doesn't choose twice.
        if (isOn) chooseAvatar.Raise(Index);
        ControChooseImage(isOn);
    });
}

void AvatarData::ControChooseImage(bool isChosen) {
    ChooseImage->Owner()->SetActive(isChosen);
    NoChooseImage->Owner()->SetActive(!isChosen);
}

// The panel

void UIRoleCreationProfessionPanel::OnCreated() {
    BackBtn->clicked.Add(*this, [this] { OnBackBtnClick(); });
    OKButton->clicked.Add(*this, [this] { OnOKButtonClick(); });
    for (const AvatarProperty& look : AllProfessions()) {
        // Taken before the push_back below, so the first card gets 0, the second 1, and so on.
        const int index = int(avatarDataList.size());
        AvatarData& card = GetWorld()->InstanceOf(*avatarData, parentTran);
        card.ChooseTog->SetGroup(AvatarDataToggleGroup);
        card.Owner()->name = look.badge;
        card.LoadData(look.Type, index);
        card.chooseAvatar.Add(*this, [this](int chosen) { ChooseAvatar(chosen); });
        card.Owner()->SetActive(true);
        avatarDataList.push_back(&card);
    }
}

/// The panel always opens on the first card.
void UIRoleCreationProfessionPanel::OnShown() {
    // The cards are switched one by one, so the group may have none on until the loop is done.
    // With no cards the loop body doesn't run, and front() isn't called on an empty list.
    AvatarDataToggleGroup->allowAllOff = true;
    for (const auto& card : avatarDataList) card->ChooseTog->Switch(card == avatarDataList.front());
    AvatarDataToggleGroup->allowAllOff = false;
}

void UIRoleCreationProfessionPanel::ChooseAvatar(int index) {
    // The index is kept for a closed profession too. The disabled OKButton is what keeps it from
    // being written into the role.
    CurrentProfessionIndex = index;
    const AvatarProperty& look = AllProfessions()[index];
    descText->text = LocalizationMgr::Get(look.Intro);
    avatarTypeImg->sprite = Picture(look.badge);
    avatarNameImg->sprite = WordOf(look);
    // These two professions are shown, but can't be chosen yet.
    const bool isClosed = look.Type == AvatarProfession::LUCKYDOG || look.Type == AvatarProfession::COLLECTOR;
    OKButton->interactable = !isClosed;
    CreateImg->color = isClosed ? Color{0.5f, 0.5f, 0.5f, 1} : Color{1, 1, 1, 1};
}

void UIRoleCreationProfessionPanel::OnOKButtonClick() {
    if (RoleData* role = GameProgressData::Instance()->FindRole(CurrentRoleIndex)) {
        const AvatarProperty& look = AllProfessions()[CurrentProfessionIndex];
        // The ID comes first, because the lookups of health, energy and hunger below use it.
        // Health is that of level 1, or 0 if there is no such entry.
        role->ID = int(look.ID);
        role->profession = look.Type;
        const auto info = GetPlayerInfo(role->ID, 1);
        role->curHP = info ? info->HP : 0;
        role->maxEnergyCnt = TalentDataManager::Instance().GetValue(TalentType::TT_ENERGY, role->ID, 0);
        role->hunger = TalentDataManager::Instance().GetValue(TalentType::TT_HUNGRY, role->ID, 0);
    }
    UIManager::Inst().RegisterUI->ShowRoleCreationAvatarPanel(CurrentRoleIndex, true);
    Owner()->SetActive(false);
}

void UIRoleCreationProfessionPanel::OnBackBtnClick() {
    UIRegister& screens = *UIManager::Inst().RegisterUI;
    // The role has been in its slot since before this panel opened. It goes before the role screen
    // is shown, since that screen reads the slots as it opens.
    screens.RemoveRole(CurrentRoleIndex);
    screens.ShowRoleManagementPanel(true, RoleManagementStatus::RMS_BACK);
    Owner()->SetActive(false);
}

} // namespace game
