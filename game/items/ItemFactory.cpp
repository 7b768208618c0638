/*
 * Turns a design ID or a reward into a complete item. The ID determines the kind, NewItem creates
 * the matching object, the rolls fill in equipment and weapons, and the tables supply texts,
 * avatar path and buff. A reward can bring its own serialized equipment, which then replaces the
 * rolled piece. The refresh functions also work alone on existing items and leave rolled
 * attributes as they are.
 */
#include "game/items/ItemFactory.h"

#include "engine/base/Log.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/items/ItemPlace.h"
#include "game/records/GameProgressData.h"

namespace game {
namespace {

// Without a row the old texts stay as they are.
template <class Row> bool LoadTexts(BagItemData& item, const Row* row) {
    if (!row) {
        Log::Error("No table has a row for item {0}", item.ID);
        return false;
    }
    item.name = row->Name;
    item.tips = row->Tips;
    return true;
}

bool UsesMaleLook(const BagItemData& item, AvatarGender wearer) {
    // Kinds without a female variant use the male path for every wearer.
    return !HasFemaleVariant(item) || wearer == AvatarGender::MALE;
}

} // namespace

bool HasFemaleVariant(const BagItemData& item) {
    return item.enumType == EnumType::Clothes || item.enumType == EnumType::LegGuard;
}

bool TakeBuff(std::optional<BuffInfo>& buff, const Medicine_Medicine& row) {
    // Clearing first means that an empty or broken text leaves no buff from an earlier state.
    buff.reset();
    const std::string usage = Trim(row.Usage);
    // Having no buff is a valid result, not an error.
    if (usage.empty()) return true;
    try {
        BuffInfoInfo info;
        FromJson(usage, info);
        buff = info.ToBuffInfo(row.ID);
        return true;
    } catch (const JsonError& error) {
        Log::Error("Medicine_Medicine {0}, Usage: {1}", row.ID, std::string_view(error.what()));
        return false;
    }
}

bool UpdateText(BagItemData& item) {
    if (auto* equipment = dynamic_cast<EquipmentData*>(&item)) {
        const Equipment_Equipment* row = Equipment_Equipment::GetData(item.ID);
        if (!LoadTexts(item, row)) return false;
        equipment->SuitID = row->Suit;
        return true;
    }
    if (item.enumType == EnumType::Chip) return LoadTexts(item, Chip_Chip::GetData(item.ID));
    // Everything that is neither equipment nor a chip has its row in this table, not just
    // medicine.
    return LoadTexts(item, Medicine_Medicine::GetData(item.ID));
}

bool UpdateInfo(BagItemData& item, bool male) {
    // This must come first: it returns early if the row is missing, and the code below
    // dereferences that row without checking.
    if (!UpdateText(item)) return false;
    if (auto* equipment = dynamic_cast<EquipmentData*>(&item)) {
        const Equipment_Equipment& row = *Equipment_Equipment::GetData(item.ID);
        equipment->AvatarPath = male ? row.MaleAvatarPath : row.FemaleAvatarPath;
    }
    if (auto* medicine = dynamic_cast<MedicineData*>(&item))
        return TakeBuff(medicine->buffInfo, *Medicine_Medicine::GetData(item.ID));
    if (auto* mushroom = dynamic_cast<MushroomData*>(&item))
        return TakeBuff(mushroom->buffInfo, *Medicine_Medicine::GetData(item.ID));
    return true;
}

ItemPointer Utils::GenerateBagItemDataWithID(int itemID, AvatarGender wearer) {
    const auto kind = GetEnumTypeByID(itemID);
    ItemPointer item = kind ? NewItem(kind->category) : nullptr;
    if (!item) return nullptr;
    item->ID = itemID;
    item->enumSubType = kind->kind;
    // The object's class decides, not the kind. A weapon passes both checks, so it gets its
    // equipment rolls before its skills.
    if (auto* equipment = dynamic_cast<EquipmentData*>(item.get())) InitData(*equipment);
    if (auto* weapon = dynamic_cast<WeaponData*>(item.get())) InitSkills(*weapon);
    // The ID must be set by now, as the rows are found by it. The result is ignored: an item whose
    // row is missing is still returned, without its texts.
    UpdateInfo(*item, UsesMaleLook(*item, wearer));
    return item;
}

ItemPointer Utils::GenerateBagItemDataWithID(int itemID) {
    GameProgressData* savedGame = GameProgressData::Instance();
    const RoleData* role = savedGame ? savedGame->CurrentRole() : nullptr;
    // With no saved game or no role, the female look is used.
    return GenerateBagItemDataWithID(itemID, role ? role->gender : AvatarGender::FEMALE);
}

ItemPointer DeserializeBagItemData(std::string_view json) {
    ItemPointer item;
    FromJson(json, item);
    return item;
}

ItemPointer ToBagItemData(const RewardItem& reward) {
    if (reward.IsDiamond) return nullptr;
    ItemPointer item = GenerateBagItemDataWithID(reward.ID);
    if (!item) return nullptr;
    // This is judged by the item generated from the ID, so serialized data is ignored for other
    // kinds.
    const bool isEquipment = dynamic_cast<EquipmentData*>(item.get());
    if (isEquipment && !Trim(reward.Data).empty()) {
        try {
            // An unknown kind gives null and a broken text throws; in both cases the freshly
            // rolled piece is kept.
            if (ItemPointer rolled = DeserializeBagItemData(reward.Data)) item = rolled;
        } catch (const JsonError& error) {
            Log::Warning("The reward {0} is rolled anew: {1}", reward.ID, std::string_view(error.what()));
        }
    }
    // Equipment counts as one whatever the reward says. For other items the clamp below turns 150
    // into 99 and 0 into 1.
    item->num = isEquipment ? 1 : reward.Num;
    ClampStackCount(*item);
    // Serialized equipment may carry old texts, so they are read from the tables again. Avatar
    // path and buff are not refreshed here.
    UpdateText(*item);
    return item;
}

} // namespace game
