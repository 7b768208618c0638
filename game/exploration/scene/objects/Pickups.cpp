/*
 * Gives props their kind and picture from design data, and lets a tombstone offer its dialog
 * through the shared interact button.
 */
#include "game/exploration/scene/objects/Pickups.h"

#include "engine/base/Log.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "game/core/resources/ResManager.h"
#include "game/designdata/rows/FloorRows.h"
#include "game/exploration/screens/UIDialogManager.h"

namespace game {

REGISTER_COMPONENTS(Prop, TombStone, IronStick)

GlobalEnums::PropType Prop::propType() const {
    const auto kind = GetEnumTypeByID(ID);
    // An ID without a known kind gives the enum value 0.
    return GlobalEnums::PropType(kind ? kind->kind : 0);
}

void Prop::OnCreated() {
    const Object* picture = Owner()->Find("PropSprite");
    if (picture) picture->Get<SpriteRenderer>()->sprite = ResManager::GetSprite(storyID, true);
}

void TombStone::Do() {
    const Item_Item* row = Item_Item::GetData(Owner()->Get<Prop>()->ID);
    // The dialog number is looked up on touch and stored in the action, which therefore needs no
    // reference to the tombstone. A missing row gives 0.
    InteractButton::Give([dialogID = row ? row->DialogID : 0] {
        InteractButton::TakeAway();
        UIDialogManager::StartDialogWhenExploring(dialogID);
    });
}

void TombStone::DoExit() {
    InteractButton::TakeAway();
}

void IronStick::Do() {
    Log::Info("IronStick");
}

} // namespace game
