#pragma once

#include "game/records/Bags.h"

// How items come into being: from their design ID, with texts, attributes and skills from the tables.

namespace game {

struct Medicine_Medicine;

/// A new item of that ID, freshly rolled; none where the ID names no item.
ItemPointer GenerateBagItemDataWithID(int itemID);
/// The same for a wearer that is not the role in play.
ItemPointer GenerateBagItemDataWithID(int itemID, AvatarGender wearer);

/// The item that a reward stands for; none for diamonds.
ItemPointer ToBagItemData(const RewardItem& reward);

// What follows the tables. All tell whether the item has its row, and log what is wrong with it.

/// Name, description and suit.
bool UpdateText(BagItemData& item);
/// The same, and looks and buff.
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
