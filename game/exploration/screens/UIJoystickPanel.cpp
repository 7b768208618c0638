#include "game/exploration/screens/UIJoystickPanel.h"

#include "engine/scene/World.h"
#include "engine/ui/Interface.h"
#include "game/characters/scene/AvatarControl.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"

namespace game {

REGISTER_COMPONENTS(UIJoystickPanel)

glm::vec2 UIJoystickPanel::Direction(glm::vec2 knob) {
    const glm::vec2 whole = glm::trunc(knob);
    return whole == glm::vec2(0) ? glm::vec2(0, -1) : glm::normalize(whole);
}

void UIJoystickPanel::OnCreated() {
    if (BackGroudImage) restingPlace_ = BackGroudImage->AnchoredPosition();
}

// Touch input

void UIJoystickPanel::Handle(PointerAction action, const PointerEvent& event) {
    switch (action) {
    case PointerAction::Down:
        BackGroudImage->SetAnchoredPosition(event.position - BackGroudImage->Size() / 2.0f);
        break;
    case PointerAction::BeginDrag:
        isDraging_ = isFirstDrag_ = true;
        Pull(event);
        break;
    case PointerAction::Drag:
        if (isDraging_) Pull(event);
        break;
    case PointerAction::Up:
        BackGroudImage->SetAnchoredPosition(restingPlace_);
        break;
    case PointerAction::EndDrag:
        Release();
        break;
    default:
        break;
    }
}

void UIJoystickPanel::Pull(const PointerEvent& event) {
    const glm::vec2 pull = event.position - event.start;
    const float length = glm::length(pull), most = BackGroudImage->Size().x / 2;
    const glm::vec2 place = length > most ? pull * (most / length) : pull;
    SilderImage->SetAnchoredPosition(place);
    direction_ = Direction(place);
}

void UIJoystickPanel::Release() {
    isDraging_ = false;
    SilderImage->SetAnchoredPosition(glm::vec2(0));
    direction_ = glm::vec2(0);
    // Idle would overwrite the status of a player whose walk has ended in a battle.
    PlayerControl* player = BattleManager::Instance().player;
    if (!player || player->status == CharacterStatus::Battle) return;
    BattleManager::Instance().StopPlayerSFX();
    player->Idle();
}

void UIJoystickPanel::OnEndDrag() {
    if (!isFirstDrag_) return;
    BackGroudImage->SetAnchoredPosition(restingPlace_);
    Release();
}

/// Tests a corner of the screen, which a window's shade covers and no popup reaches.
bool UIJoystickPanel::IsBehindWindow() const {
    const Object* hit = GetWorld()->Get<Interface>().HitAt({1, 1});
    return hit && !hit->GetInParents<UIJoystickPanel>();
}

// The player.

void UIJoystickPanel::Slowdown(float seconds, float scale) {
    slowSeconds_ = seconds;
    slowScale_ = scale;
}

void UIJoystickPanel::ResetBuffStatus() {
    slowSeconds_ = 0;
    dizzySeconds_ = 0;
}

void UIJoystickPanel::OnStep(float seconds) {
    PlayerControl* player = BattleManager::Instance().player;
    if (!isDraging_ || !player) return;
    // A second finger can open a window. The player must not walk into a fight, a guide or a station behind it.
    if (IsBehindWindow()) return OnEndDrag();
    const float speed = (IsSlowDown() ? slowScale_ : 1) * (IsDizzy() ? -1 : 1);
    slowSeconds_ -= seconds;
    dizzySeconds_ -= seconds;
    player->Run(direction_ * speed, player->CurSequence == "idle");
}

void UIJoystickPanel::OnFrame(float seconds) {
    constexpr glm::vec2 target(21.5f, 5.5f);
    constexpr float speed = 2.5f;
    PlayerControl* player = BattleManager::Instance().player;
    if (!isGuideMove_ || !player) return;
    // The station at its end may start a guide, which would point at a button below the window.
    if (IsBehindWindow()) return player->StopRunning();

    Transform& place = player->Owner()->Place();
    const glm::vec3 from = place.Position();
    const glm::vec2 way = target - glm::vec2(from.x, from.z);
    const float length = glm::length(way), step = speed * seconds;
    const glm::vec2 to = length <= step ? target : target - way * (1 - step / length);
    player->avatarControl->skeleton->FlipX = way.x >= 0;
    place.SetPosition({to.x, from.y, to.y});
    if (to != target) return player->BeginRunning();
    isGuideMove_ = false;
    player->StopRunning();
}

} // namespace game
