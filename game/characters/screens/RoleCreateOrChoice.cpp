/*
 * Runs one slot of the role screen. Show switches between the toggle of an existing role and the
 * button for a new one, and a press on either is passed on as an event with the slot's number. The
 * details are filled in only when the toggle goes on.
 */
#include "game/characters/screens/RoleCreateOrChoice.h"

#include "engine/base/Text.h"
#include "engine/scene/Object.h"
#include "game/characters/screens/Professions.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(RoleCreateOrChoice)

void RoleCreateOrChoice::OnCreated() {
    ChooseRoleTog->changed.Add(*this, [this](bool value) { OnTogValueChanged(value); });
    // Reads index_ at the click, so LoadData may set it after this handler was added.
    CreateRoleBtn->clicked.Add(*this, [this] { createRole.Raise(index_); });
}

const RoleData* RoleCreateOrChoice::Role() const {
    return GameProgressData::Instance()->FindRole(index_);
}

void RoleCreateOrChoice::Show(const RoleData* role, std::shared_ptr<const Sprite> head) {
    CreateRoleBtn->Owner()->SetActive(!role);
    ChooseRoleTog->Owner()->SetActive(role);
    if (!role) return;
    // Without a head the picture stays as it was.
    if (head) PlayerHeadImage->sprite = std::move(head);
    ShowAlive(role->isAlive);
}

void RoleCreateOrChoice::ShowAlive(bool isAlive) {
    NormalChoose->SetActive(isAlive);
    DeathChoose->SetActive(!isAlive);
}

void RoleCreateOrChoice::ShowLevel(const RoleData& role) {
    // A living role of level 5 reads "(Lv.5)", a dead one "(Lv.5憎恨者)".
    IntroText->text = "(Lv." + ToText(role.curLevel) + (role.isAlive ? ")" : "憎恨者)");
}

void RoleCreateOrChoice::OnTogValueChanged(bool value) {
    IntroPanel->SetActive(value);
    if (!value) return;
    // The listeners run before the details are filled in, so ShowIntro shows the role as they
    // leave it.
    chooseRole.Raise(index_);
    ShowIntro();
}

void RoleCreateOrChoice::ShowIntro() {
    const RoleData* role = Role();
    if (!role) return;
    if (const AvatarProperty* look = FindProfession(role->profession)) professionImg->sprite = WordOf(*look);
    ShowLevel(*role);
    PowerText->text = ToText(role->battlePower);
}

} // namespace game
