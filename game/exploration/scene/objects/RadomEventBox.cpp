#include "game/exploration/scene/objects/RadomEventBox.h"

#include "engine/contacts/Collider.h"
#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/objects/RoomObject.h"
#include "game/exploration/screens/UIRadomEvent.h"

namespace game {

REGISTER_COMPONENTS(RadomEventBox)

/// The player has two circles. Listening to both would open the dialog again one step after it was closed.
static bool IsPlayersBody(const Collider& collider) {
    return !collider.sensor;
}

void RadomEventBox::OnContactBegin(Collider&, Collider& other) {
    const Item_Item* row = Item_Item::GetData(ID);
    if (!row || !IsPlayersBody(other)) return;
    RadomEventID = row->RadomEventID;
    if (!waitsForButton) return OpenDialog();
    InteractButton::Give([self = Ref<RadomEventBox>(this)] {
        InteractButton::TakeAway();
        if (self) self->OpenDialog();
    });
}

void RadomEventBox::OnContactEnd(Collider&, Collider& other) {
    if (waitsForButton && IsPlayersBody(other)) InteractButton::TakeAway();
}

void RadomEventBox::OpenDialog() {
    UIManager::Inst().RadomEventUI->ShowRadomEventPanel(RadomEventID, *this);
}

void RadomEventBox::Settle() {
    IsRead = true;
    Owner()->Destroy();
}

} // namespace game
