#pragma once

#include "game/records/Haters.h"
#include "game/records/Roles.h"

#include <array>

// How strong a role is: what its profession gives at a level, and what its equipment adds.

namespace game {

struct Equipment_Suit;

/// The numbers of a profession at a level. None for an unknown profession or level.
std::optional<PlayerInfo> GetPlayerInfo(int professionID, int level);

/// What a suit adds once so many of its pieces are worn. An unreadable bonus has no attribute.
struct SuitBonus {
    int pieces;
    EquipAttributeValuePair bonus;
};
std::array<SuitBonus, 4> SuitBonuses(const Equipment_Suit& suit);

/// A sum for each of the fourteen attributes.
using EquipmentTotal = std::map<EquipAttribute, float>;
/// All attributes of the worn pieces, and the bonuses of the suits that they complete.
EquipmentTotal GetEquipAttributes(const WornItems& worn);
/// For the role in a slot; all zero when the slot is empty.
EquipmentTotal GetEquipAttributes(int roleIdx);

/// The eight basic attributes by name. The sums of worn equipment are kept in an EquipmentTotal instead.
struct EquipmentAttributes {
    float HP = 0, Attack = 0, Armor = 0, BattleSpeed = 0;
    float Critical = 0, AntiCritical = 0, CriticalTime = 0, ArmorPenetration = 0;

    void Clear() { *this = {}; }
};

/// What a role's equipment adds to its HP.
float GetDeltaHP(int roleIdx);

/// One number for the strength of a role, from the numbers of its level and its equipment.
int BattlePower(const PlayerInfo& base, const EquipmentTotal& total);

// The live numbers of the role in play.

/// Brings the HP bonus up to date and lowers the HP to the new maximum. Equipment never heals.
void ApplyEquipment(PlayerInfo& player, const EquipmentTotal& total);
/// Sets the HP, kept between 0 and the maximum.
void SetHP(PlayerInfo& player, float hp, float equipmentHP);
/// Takes HP from the exploring role and tells whether that killed it.
bool HurtPlayer(PlayerInfo& player, float value, float equipmentHP);

// The life of a role slot.

/// Energy and hunger as every new role has them, where the role has none yet.
void TakeTalentDefaults(RoleData& role);
/// Brings a dead role back to the hall. It loses what a death costs.
void Revive(int roleIdx);

} // namespace game
