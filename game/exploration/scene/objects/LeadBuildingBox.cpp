/*
 * Finds a hint in two steps on contact, from ID to an Item_Item row and from its DialogID to the
 * text, and shows it until the contact ends. showsHint_ remembers a shown bubble, so that
 * OnDestroyed knows whether one is left to hide.
 */
#include "game/exploration/scene/objects/LeadBuildingBox.h"

#include "engine/contacts/Collider.h"
#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/rows/FloorRows.h"
#include "game/designdata/rows/StoryRows.h"
#include "game/exploration/scene/BattleManager.h"

namespace game {

REGISTER_COMPONENTS(LeadBuildingBox)

static glm::vec3 TopOf(const Object& building) {
    const float height = building.Get<BoxCollider>()->size.y;
    // The offset is in the building's own space, so its transform applies: a collider height of 3
    // gives the local point y 1.5.
    return building.Place().PointToWorld({0, height / 2, 0});
}

void LeadBuildingBox::OnContactBegin(Collider&, Collider&) {
    const Item_Item* row = Item_Item::GetData(ID);
    const Dialog_LeadDialog* hint = row ? Dialog_LeadDialog::GetData(row->DialogID) : nullptr;
    if (!hint) return;
    UIManager::Inst().GenerateLeadDialogPanel(TopOf(*Owner()), hint->Dialog);
    showsHint_ = true;
}

void LeadBuildingBox::OnContactEnd(Collider&, Collider&) {
    UIManager::Inst().HideLeadDialogPanel();
    showsHint_ = false;
}

void LeadBuildingBox::OnDestroyed() {
    // Without a player the game is shutting down, and the interface is being destroyed too.
    if (showsHint_ && BattleManager::Instance().player) UIManager::Inst().HideLeadDialogPanel();
}

} // namespace game
