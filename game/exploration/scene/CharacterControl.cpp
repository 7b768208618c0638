/*
 * Gives floor characters their shared behaviour: it drives their looping animation, idling and
 * death, and converts their world position into a room or a grid cell. Init caches the body and
 * the figure from the owning object, and the later methods work with whichever of the two exists.
 */
#include "game/exploration/scene/CharacterControl.h"

#include "engine/contacts/Collider.h"
#include "engine/scene/Object.h"
#include "game/characters/scene/AvatarControl.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/player/CharacterShadow.h"
#include "game/records/GlobalDefinition.h"

namespace game {

void CharacterControl::Init() {
    rigibody = Owner()->Get<Body>();
    avatarControl = Owner()->Get<AvatarControl>();
    RunDirection = glm::vec2(0);
    status = CharacterStatus::Idle;
    CurSequence = "idle";
}

// Without a body this returns early, so the status and the animation stay as they were too.
void CharacterControl::Idle() {
    if (!rigibody) return;
    rigibody->velocity = glm::vec3(0);
    status = CharacterStatus::Idle;
    UpdateAnimation("idle");
}

void CharacterControl::Die() {
    if (dieCallback) dieCallback();
    if (CharacterShadow* shadow = Owner()->Get<CharacterShadow>()) shadow->Hide();
    EnableCollider(false);
}

void CharacterControl::UpdateAnimation(std::string_view name) {
    // Recorded even without a figure, so CurSequence still tells which loop was asked for.
    CurSequence = name;
    if (!avatarControl) return;
    avatarControl->StopAnimation();
    avatarControl->SetAnimation(0, CurSequence, true, false);
}

void CharacterControl::StopAnimation() {
    if (avatarControl) avatarControl->StopAnimation();
}

Routine CharacterControl::WaitForDead(float seconds) {
    co_await Seconds(seconds);
}

int CharacterControl::CurrRoomId() const {
    return BattleManager::Instance().levelAgent->RoomIdAt(Owner()->Place().Position());
}

glm::vec2 CharacterControl::Position() const {
    const glm::vec3 middle = Owner()->Place().Position();
    // A grid unit is half a world unit. With width 2 and a middle at 3.5 this gives 3.25, and
    // GridPosition gives 6, the first of units 6 and 7.
    return glm::vec2(middle.x, middle.z) - float(borderWidth) * 0.25f + 0.25f;
}

glm::ivec2 CharacterControl::GridPosition() const {
    return glm::ivec2(Position() * 2.0f);
}

void CharacterControl::SetColor(bool isHurt) {
    if (avatarControl) avatarControl->SetColor(isHurt ? Color_Red : Color_White);
}

void CharacterControl::EnableCollider(bool enable) {
    for (Collider* collider : Owner()->GetAllBelow<Collider>(true)) collider->SetEnabled(enable);
}

} // namespace game
