#pragma once

#include "game/records/Bags.h"

// The three ways to improve a piece of equipment. All change the item in place, wherever it lies.
//
// Strengthening climbs a ladder of twenty steps: +0 to +3 in each of the five qualities. An attempt is paid whether
// it works or not. Refining pays for a roll of new wash attributes, which the player may then accept. Purifying is
// free, and makes the item survive its role's death.

namespace game {

using Attributes = std::vector<EquipAttributeValuePair>;

// Strengthening

constexpr int kMaxImprovedLevel = 3;

struct StrengthenCost {
    int coins = 0;
    int strengthenMaterial = 0;
    int qualityMaterial = 0;
    /// The chance of success in percent, without a medium.
    int probability = 0;
};

/// Returns the cost of the item's next step, or nothing if the table has no row for it.
std::optional<StrengthenCost> GetStrengthenCost(const EquipmentData& item);
bool IsFullyStrengthened(const EquipmentData& item);
/// A medium is a material that raises the chance of one attempt.
bool IsMedium(const BagItemData& item);
/// Returns the chance of success in percent, at most 100. The medium may be null.
int StrengthenChance(const EquipmentData& item, const BagItemData* medium);
/// Returns what a success adds to a basic attribute. Battle speed never grows.
int StrengthenGrowth(const EquipAttributeValuePair& attribute);
/// The strengthening material is free until the tutorial that explains it is finished.
bool IsStrengthenMaterialFree();

enum class StrengthenResult { Succeeded, Failed, AtTop, CannotPay };

/// Pays from the purse and the bag, including one unit of the medium if there is one, and rolls.
StrengthenResult Strengthen(EquipmentData& item, const BagItemData* medium);

// Refining

/// Returns how much refine material a roll costs, or nothing if the table has no row for the item's step.
std::optional<int> GetRefineCost(const EquipmentData& item);
/// Pays and returns new wash attributes for the item, without changing it. Returns nothing if the bag cannot pay.
std::optional<Attributes> RollRefine(const EquipmentData& item);
void ApplyRefine(EquipmentData& item, const Attributes& rolled);

// Purifying

void Purify(EquipmentData& item);
/// Takes the purification from the worn weapon, so that the purify tutorial has an item to work on.
void PreparePurifyTutorial();

} // namespace game
