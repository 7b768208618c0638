/*
 * Turns raw collider contacts into one enter and one leave per visit of the player, and manages
 * the single interact button. Triggers relay contacts through callbacks, and RoomObject counts
 * them before it calls Do or DoExit.
 */
#include "game/exploration/scene/objects/RoomObject.h"

#include "engine/contacts/Collider.h"
#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/screens/UIKeysPanel.h"
#include "game/records/GlobalDefinition.h"

namespace game {

REGISTER_COMPONENTS(Trigger, WaitingRoomCollider, WaitingRoomTrigger)

bool IsPlayer(const Collider& collider) {
    return collider.Owner()->tag == Tag_Player;
}

void Trigger::SetColliderActive(bool active) {
    if (Collider* collider = Owner()->Get<Collider>()) collider->SetEnabled(active);
}

void Trigger::OnContactBegin(Collider&, Collider& other) {
    if (enterCallback) enterCallback(other);
}
void Trigger::OnContactStay(Collider&, Collider& other) {
    if (stayCallback) stayCallback(other);
}
void Trigger::OnContactEnd(Collider&, Collider& other) {
    if (exitCallback) exitCallback(other);
}

void RoomObject::OnStarted() {
    for (Trigger* part : Owner()->GetAllBelow<Trigger>()) {
        // Assignment replaces an earlier callback, so a Trigger reports to one RoomObject. The
        // callbacks hold a plain this, which must outlive them.
        part->enterCallback = [this](Collider& other) { Enter(other); };
        part->exitCallback = [this](Collider& other) { Exit(other); };
    }
    Init();
}

void RoomObject::Enter(const Collider& other) {
    if (!IsPlayer(other)) return;
    ++touches_;
    // With two overlapping colliders, the second contact raises touches_ to 2 and stops here, so
    // Do runs once.
    if (std::exchange(touched_, true)) return;
    Do();
}

void RoomObject::Exit(const Collider& other) {
    if (!IsPlayer(other)) return;
    // Compares the count before the decrement: 2 becomes 1 and returns, 1 becomes 0 and goes on to
    // DoExit.
    if (touches_-- != 1) return;
    touched_ = false;
    DoExit();
}

void InteractButton::Give(Callback action) {
    UIKeysPanel& keys = *UIManager::Inst().keysPanel;
    keys.ShowInteractButton(true);
    keys.InteractCallback = std::move(action);
}

void InteractButton::TakeAway() {
    UIKeysPanel& keys = *UIManager::Inst().keysPanel;
    keys.ShowInteractButton(false);
    keys.InteractCallback = nullptr;
}

} // namespace game
