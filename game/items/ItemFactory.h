#pragma once

#include "game/records/Bags.h"

// Creates items from their design ID, with texts, attributes and skills from the tables.

namespace game {

struct Medicine_Medicine;

inline namespace Utils {
/// Returns a new, freshly rolled item, or null if the ID names no item.
ItemPointer GenerateBagItemDataWithID(int itemID);
/// The same for a wearer that is not the role in play.
ItemPointer GenerateBagItemDataWithID(int itemID, AvatarGender wearer);
} // namespace Utils

/// Reads an item of any kind. Returns null for an unknown kind, and throws JsonError for a broken text.
ItemPointer DeserializeBagItemData(std::string_view json);
/// Returns the item that a reward stands for, or null for diamonds.
ItemPointer ToBagItemData(const RewardItem& reward);

/// Returns whether the item has another picture and avatar part for women.
bool HasFemaleVariant(const BagItemData& item);

// Refreshing from the tables. These log an error and return false if the item's row is missing or broken.

/// Refreshes the name, the description and the suit.
bool UpdateText(BagItemData& item);
/// Also refreshes the avatar path and the buff.
bool UpdateInfo(BagItemData& item, bool male);
/// Sets `buff` to what the row's `Usage` describes, if anything. Returns false if that text is broken.
bool TakeBuff(std::optional<BuffInfo>& buff, const Medicine_Medicine& row);

// Rolls.

/// Quality, suit and attributes of a new piece of equipment.
void InitData(EquipmentData& item);
/// New wash attributes, as refining rolls them for the piece's quality and slot.
void InitAttributesA(EquipmentData& item);
void InitSkills(WeaponData& weapon);

} // namespace game
