#pragma once

#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "game/records/Roles.h"

namespace game {

/// One role slot on the role screen: a role to choose, or a button that makes one.
class RoleCreateOrChoice final : public Component {
public:
    Ref<Toggle> ChooseRoleTog;
    /// Both are raised with the number of the slot.
    Event<int> createRole;
    Event<int> chooseRole;

    void LoadData(int index) { index_ = index; }
    /// Passing a null role shows an empty slot.
    void Show(const RoleData* role, std::shared_ptr<const Sprite> head);
    void ShowAlive(bool isAlive);
    void ShowLevel(const RoleData& role);

    void OnCreated() override;

    FIELDS(RoleCreateOrChoice, ChooseRoleTog, PlayerHeadImage, NormalChoose, DeathChoose, CreateRoleBtn, professionImg,
           IntroText, PowerText, IntroPanel)

private:
    void OnTogValueChanged(bool value);
    void ShowIntro();
    const RoleData* Role() const;

    Ref<Image> PlayerHeadImage;
    /// The selection frames for a living and for a dead role.
    Ref<Object> NormalChoose, DeathChoose;
    Ref<Button> CreateRoleBtn;
    Ref<Image> professionImg;
    Ref<Text> IntroText, PowerText;
    /// Shown while the slot is selected.
    Ref<Object> IntroPanel;
    int index_ = 0;
};

} // namespace game
