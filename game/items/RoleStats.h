#pragma once

#include "game/records/Haters.h"
#include "game/records/Roles.h"

#include <array>

// The stats of a role: those of its profession at a level, and what its equipment adds.

namespace game {

struct Equipment_Suit;

/// Returns the stats of a profession at a level, or nothing for an unknown profession or level.
std::optional<PlayerInfo> GetPlayerInfo(int professionID, int level);

/// What a suit adds once so many of its pieces are worn. An unreadable bonus has no attribute.
struct SuitBonus {
    int pieces;
    EquipAttributeValuePair bonus;
};
std::array<SuitBonus, 4> SuitBonuses(const Equipment_Suit& suit);

/// A sum for each of the fourteen attributes.
using EquipmentTotal = std::map<EquipAttribute, float>;
/// Sums the attributes of the worn pieces, and the bonuses of the suits that they complete.
EquipmentTotal GetEquipAttributes(const WornItems& worn);
/// The same for the role in a slot. All sums are zero for an empty slot.
EquipmentTotal GetEquipAttributes(int roleIdx);

/// The eight basic attributes by name. The sums of worn equipment are kept in an EquipmentTotal instead.
struct EquipmentAttributes {
    float HP = 0, Attack = 0, Armor = 0, BattleSpeed = 0;
    float Critical = 0, AntiCritical = 0, CriticalTime = 0, ArmorPenetration = 0;

    void Clear() { *this = {}; }
};

/// Returns the HP that a role's equipment adds.
float GetDeltaHP(int roleIdx);

/// Returns the battle power: one number that sums up a role's stats and equipment.
int BattlePower(const PlayerInfo& base, const EquipmentTotal& total);

// The live stats of the role in play.

/// Returns the HP of the role's level and equipment.
int MaxHP(const PlayerInfo& player);
/// Brings the HP bonus up to date and lowers the HP to the new maximum. Equipment never heals.
void ApplyEquipment(PlayerInfo& player, const EquipmentTotal& total);
/// Sets the HP, kept between 0 and the maximum.
void SetHP(PlayerInfo& player, float hp, float equipmentHP);
/// Takes HP from the exploring role, and returns whether that killed it.
bool HurtPlayer(PlayerInfo& player, float value, float equipmentHP);

// Creating and reviving roles.

/// Sets the energy and hunger of a new role from the talent table, if they are still unset.
void TakeTalentDefaults(RoleData& role);
/// Revives a dead role in the hall, without the items that a death costs. Returns false if the slot has no dead role;
/// then the coins of its hater aren't paid either. A living role has them already: its hater can remain on a saved
/// floor after a buy-back, and on the server after a failed report or if the game was killed before it saved the death.
bool Revive(int roleIdx);

} // namespace game
