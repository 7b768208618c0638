/*
 * Turns design IDs into resource paths and loads what they name. FindTable picks an entry of
 * kTables from the ID, the entry's path function reads the fitting column of the row, and Load
 * turns a missing path into null. Dialog pictures, portraits, sounds and buffs skip the selection
 * and go straight to one fixed table.
 */
#include "game/core/resources/ResManager.h"

#include "game/designdata/Sheets.h"
#include "game/items/ItemFactory.h"
#include "game/records/GlobalDefinition.h"

namespace game {
namespace {

/// A design table that has resource paths. ID / 10000 selects the table.
struct Table {
    // GetTableName returns this view to its callers; it stays valid because it points to a string
    // literal.
    std::string_view name;
    /// Returns nothing if the table has no such row.
    std::optional<std::string> (*path)(int id, bool battle, bool male);
};

// Ignores both flags, which are there only to fit the function pointer in Table.
template <class Row> std::optional<std::string> PathOf(int id, bool, bool) {
    const Row* row = Row::GetData(id);
    return row ? std::optional(row->Path) : std::nullopt;
}

template <class Row> std::optional<std::string> PathOfCharacter(int id, bool battle, bool) {
    const Row* row = Row::GetData(id);
    return row ? std::optional(battle ? row->BattlePath : row->ExplorePath) : std::nullopt;
}

std::optional<std::string> PathOfEquipment(int id, bool, bool male) {
    const Equipment_Equipment* row = Equipment_Equipment::GetData(id);
    return row ? std::optional(male ? row->MalePath : row->FemalePath) : std::nullopt;
}

// The order is part of the ID scheme: index n serves the IDs from (n + 1) * 10000 to 9999 above
// that. Inserting or moving an entry would send existing IDs to other tables.
constexpr Table kTables[] = {
    {"Audio_Audio", PathOf<Audio_Audio>},
    {"Player_Player", PathOfCharacter<Player_Player>},
    {"Monster_Monster", PathOfCharacter<Monster_Monster>},
    {"Item_Item", PathOf<Item_Item>},
    {"Equipment_Equipment", PathOfEquipment},
    {"Medicine_Medicine", PathOf<Medicine_Medicine>},
    {"Chip_Chip", PathOf<Chip_Chip>},
};

// For 30005 the division gives 3 and so index 2, Monster_Monster. IDs below 10000 and from 80000
// up are outside the seven tables and give null.
const Table* FindTable(int id) {
    const int number = id / 10000;
    return number >= 1 && number <= int(std::size(kTables)) ? &kTables[number - 1] : nullptr;
}

/// Returns null for a missing path, an empty one and the word "None".
template <class Resource> std::shared_ptr<const Resource> Load(const std::optional<std::string>& path) {
    if (!path || path->empty() || *path == "None") return nullptr;
    return Resources::Load<Resource>(*path);
}

} // namespace

std::optional<std::string_view> ResManager::GetTableName(int id) {
    const Table* table = FindTable(id);
    return table ? std::optional(table->name) : std::nullopt;
}

bool ResManager::TableExists(int id) {
    // Asks for a row, not for a file, so a row with an empty path counts too. The flags only
    // choose a column and can't change the answer.
    return GetTablePath(id, false, true).has_value();
}

std::optional<std::string> ResManager::GetTablePath(int id, bool battle, bool male) {
    const Table* table = FindTable(id);
    return table ? table->path(id, battle, male) : std::nullopt;
}

TemplatePointer ResManager::GetBlueprint(int id, bool battle) {
    // The fixed `male` matters only for an equipment ID, which would get its MalePath.
    return Load<Template>(GetTablePath(id, battle, true));
}

TemplatePointer ResManager::GetSkillEffectBlueprint(AvatarWeaponType weapon) {
    const std::string folder = Path_Blueprint_Character_Rigs_SkillEffects;
    // A weapon type without a case leaves the switch and gives null.
    switch (weapon) {
    case AvatarWeaponType::A:
        return Resources::Load<Template>(folder + "EffectsA");
    case AvatarWeaponType::B:
        return Resources::Load<Template>(folder + "EffectsB");
    case AvatarWeaponType::C:
        return Resources::Load<Template>(folder + "EffectsC");
    }
    return nullptr;
}

SpritePointer ResManager::GetSprite(int id, bool male) {
    return Load<Sprite>(GetTablePath(id, false, male));
}

// Looks beside the normal picture: for the path "a/b" it loads "a/b_shop". Exists decides here
// instead of the filter in Load.
SpritePointer ResManager::GetSignSprite(int id) {
    const auto path = GetTablePath(id, false, true);
    // Most items have no shop picture, so a missing one isn't logged.
    const bool exists = path && Resources::Exists(*path + "_shop", ResourceKind<Sprite>::kExtension);
    return exists ? Resources::Load<Sprite>(*path + "_shop") : nullptr;
}

SpritePointer ResManager::GetDialogSprite(int imageID) {
    // Names its table directly, so the ID isn't divided by 10000 and needn't follow the scheme of
    // kTables.
    return Load<Sprite>(PathOf<Dialog_Image>(imageID, {}, {}));
}

// The type chooses a column of one row. An empty column or "None" gives null, just like a missing
// row.
SpritePointer ResManager::GetPortraitSprite(int portraitID, PathType type) {
    const Portrait_Portrait* row = Portrait_Portrait::GetData(portraitID);
    if (!row) return nullptr;
    switch (type) {
    case PATH_STATUS_SPRITE:
        return Load<Sprite>(row->PlayerStatusPath);
    case PATH_DIALOG_SPRITE:
        return Load<Sprite>(row->DialogPath);
    case PATH_BAG_SPRITE:
        return Load<Sprite>(row->PlayerBagPath);
    case PATH_MESSAGE_SPRITE:
        return Load<Sprite>(row->MessagePath);
    }
    return nullptr;
}

std::shared_ptr<const Sound> ResManager::GetAudio(int id) {
    return Load<Sound>(PathOf<Audio_Audio>(id, {}, {}));
}

std::optional<BuffInfo> ResManager::GetBuffInfo(int id) {
    std::optional<BuffInfo> buff;
    // The result stays empty unless there is a row and TakeBuff fills it in.
    if (const Medicine_Medicine* row = Medicine_Medicine::GetData(id)) TakeBuff(buff, *row);
    return buff;
}

std::optional<BuffInfo> ResManager::GetBuffInfo(EnumType type, int subType) {
    const auto id = GetIDByType(type, subType);
    return id ? GetBuffInfo(*id) : std::nullopt;
}

} // namespace game
