/*
 * Turns a touch into the dialog of a random event, at once or after a press of the interact
 * button. OnContactBegin stores RadomEventID first, because OpenDialog reads it on both paths.
 */
#include "game/exploration/scene/objects/RadomEventBox.h"

#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/objects/RoomObject.h"
#include "game/exploration/screens/UIRadomEvent.h"

namespace game {

REGISTER_COMPONENTS(RadomEventBox)

void RadomEventBox::OnContactBegin(Collider&, Collider&) {
    const Item_Item* row = Item_Item::GetData(ID);
    if (!row) return;
    RadomEventID = row->RadomEventID;
    if (!waitsForButton) return OpenDialog();
    // The press comes later than the touch, so the box may be gone by then.
    InteractButton::Give([self = Ref<RadomEventBox>(this)] {
        InteractButton::TakeAway();
        if (self) self->OpenDialog();
    });
}

void RadomEventBox::OnContactEnd(Collider&, Collider&) {
    if (waitsForButton) InteractButton::TakeAway();
}

void RadomEventBox::OpenDialog() {
    UIManager::Inst().RadomEventUI->ShowRadomEventPanel(RadomEventID, *this);
}

void RadomEventBox::Settle() {
    IsRead = true;
    Owner()->Destroy();
}

} // namespace game
