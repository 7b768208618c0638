/*
 * Sets up the figure of a dead role and hands its contacts to the player. InitData needs
 * haterTaskInfo to be set; it rejects unknown data, computes the battle power and then dresses the
 * figure from the equipment. The looks are written into the shared task record on the way, so
 * other holders of the task see them too.
 */
#include "game/social/scene/HaterControl.h"

#include "engine/contacts/Collider.h"
#include "engine/scene/ComponentType.h"
#include "game/characters/screens/Professions.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/exploration/scene/Dress.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/items/RoleStats.h"

namespace game {

REGISTER_COMPONENTS(HaterControl)

static bool IsUnknown(const std::shared_ptr<EquipmentData>& item) {
    // An empty slot is a null pointer and counts as known; only a worn item missing from the table
    // is unknown.
    return item && !Equipment_Equipment::Exists(item->ID);
}

/// Returns an empty path for an empty slot and for an item that isn't seen on a figure.
static std::string AvatarPathOf(const EquipmentData* item) {
    const std::string path = item ? Trim(item->AvatarPath) : "";
    return path == "None" ? "" : path;
}

void HaterControl::Init() {
    // Set ahead of the base class's Init, so that it already finds the right type.
    characterType = CharacterType::Hater;
    CharacterControl::Init();
    UpdateAnimation("idle");
}

void HaterControl::OnContactBegin(Collider& own, Collider& other) {
    // The colliders change places, because the player's handler expects its own first. The other
    // side must belong to an object with a PlayerControl.
    other.Owner()->Get<PlayerControl>()->OnContactBegin(other, own);
}

void HaterControl::OnContactStay(Collider& own, Collider& other) {
    other.Owner()->Get<PlayerControl>()->OnContactStay(other, own);
}

void HaterControl::OnContactEnd(Collider& own, Collider& other) {
    other.Owner()->Get<PlayerControl>()->OnContactEnd(other, own);
}

bool HaterControl::InitData(HaterType type) {
    haterType = type;
    const HaterRoleData& role = haterTaskInfo->RoleInfo.RoleData;
    const HaterEquipmentData& equipment = haterTaskInfo->RoleInfo.EquipmentData;
    const std::optional<PlayerInfo> base = StatsOf(role.profession, role.curLevel);
    if (!base || std::ranges::any_of(WornBy(equipment), IsUnknown)) return false;
    // The namespace is needed: inside the class, the plain name means the member that is being
    // assigned.
    BattlePower = float(game::BattlePower(*base, GetEquipAttributes(WornBy(equipment))));

    // Must come before Dress: `role` refers to the same record, so Dress then sees the new paths.
    // A look that can't be dressed makes the whole call fail.
    UpdateAvatarDataWithEquipments();
    return Dress(*avatarControl, role.avatarData, equipment.hat.get());
}

void HaterControl::UpdateAvatarDataWithEquipments() {
    const HaterEquipmentData& equipment = haterTaskInfo->RoleInfo.EquipmentData;
    AvatarAttachmentAttributes& look = haterTaskInfo->RoleInfo.RoleData.avatarData;
    look.Hat.Path = AvatarPathOf(equipment.hat.get());
    look.Clothes.Path = AvatarPathOf(equipment.clothes.get());
    look.Trousers.Path = AvatarPathOf(equipment.legGuard.get());
    look.Weapon.Path = AvatarPathOf(equipment.weapon.get());
}

} // namespace game
