#pragma once

#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "game/records/Avatar.h"

// The first step of making a role: which profession it has.

namespace game {

/// The card of one profession.
class AvatarData final : public Component {
public:
    Ref<Toggle> ChooseTog;
    /// Raised with the card's index.
    Event<int> chooseAvatar;

    void LoadData(AvatarProfession profession, int index);
    void OnCreated() override;

    FIELDS(AvatarData, ChooseTog, ChooseImage, NoChooseImage)

private:
    void ControChooseImage(bool isChosen);

    Ref<Image> ChooseImage, NoChooseImage;
    int Index = 0;
};

class UIRoleCreationProfessionPanel final : public Component {
public:
    /// The slot of the role, which exists already.
    int CurrentRoleIndex = -1;

    void OnCreated() override;
    void OnShown() override;

    FIELDS(UIRoleCreationProfessionPanel, BackBtn, OKButton, CreateImg, avatarTypeImg, avatarNameImg, descText,
           parentTran, AvatarDataToggleGroup, avatarData)

private:
    void ChooseAvatar(int index);
    void OnOKButtonClick();
    void OnBackBtnClick();

    Ref<Button> BackBtn, OKButton;
    Ref<Image> CreateImg, avatarTypeImg, avatarNameImg;
    Ref<Text> descText;
    Ref<Object> parentTran;
    Ref<ToggleGroup> AvatarDataToggleGroup;
    /// The prototype of the cards.
    Ref<AvatarData> avatarData;
    std::vector<Ref<AvatarData>> avatarDataList;
    int CurrentProfessionIndex = 0;
};

} // namespace game
