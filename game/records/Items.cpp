/*
 * Creates items by kind and finds the buff that an item carries. For a saved item, MakeFrom gets
 * the kind from the JSON through ItemKindIn and passes it to NewItem, which picks the class. The
 * result holds only the defaults of its class; MakeFrom copies no other field from the JSON.
 */
#include "game/records/Items.h"

#include "engine/base/Log.h"

namespace game {

// A new kind of item needs a case here, or MakeFrom returns null for it.
std::shared_ptr<BagItemData> NewItem(EnumType kind) {
    switch (kind) {
    case EnumType::Weapon:
        return std::make_shared<WeaponData>();
    case EnumType::Hat:
        return std::make_shared<HatData>();
    case EnumType::Ring:
        return std::make_shared<RingData>();
    case EnumType::Necklace:
        return std::make_shared<NecklaceData>();
    case EnumType::Clothes:
        return std::make_shared<ClothesData>();
    case EnumType::HandGuard:
        return std::make_shared<HandGuardData>();
    case EnumType::LegGuard:
        return std::make_shared<LegGuardData>();
    case EnumType::Shoes:
        return std::make_shared<ShoesData>();
    case EnumType::Medicine:
        return std::make_shared<MedicineData>();
    case EnumType::Chip:
        return std::make_shared<ChipData>();
    case EnumType::Card:
        return std::make_shared<CardData>();
    case EnumType::Tool:
        return std::make_shared<ToolData>();
    case EnumType::StoryProp:
        return std::make_shared<StoryPropData>();
    case EnumType::Mushroom:
        return std::make_shared<MushroomData>();
    case EnumType::ComposeProp:
        return std::make_shared<ComposePropData>();
    case EnumType::Material:
        return std::make_shared<MaterialData>();
    case EnumType::Food:
        return std::make_shared<FoodData>();
    default:
        return nullptr;
    }
}

EnumType ItemKindIn(const Json& item) {
    const Json* kind = JsonMember(item, "enumType");
    // Without a kind no class can be chosen, so this throws, while a kind that is no item only
    // logs a warning in MakeFrom.
    if (!kind) throw JsonError("an item without enumType");
    EnumType type{};
    ValueOps<EnumType>::Read(type, *kind);
    return type;
}

std::shared_ptr<BagItemData> BagItemData::MakeFrom(const Json& from) {
    const EnumType kind = ItemKindIn(from);
    auto item = NewItem(kind);
    if (!item) Log::Warning("Unknown type:{0}", EnumName(kind));
    return item;
}

const BuffInfo* FindBuff(const BagItemData& item) {
    const std::optional<BuffInfo>* buff = nullptr;
    if (const auto* medicine = dynamic_cast<const MedicineData*>(&item)) buff = &medicine->buffInfo;
    if (const auto* mushroom = dynamic_cast<const MushroomData*>(&item)) buff = &mushroom->buffInfo;
    // Both a class without buffs and an empty buffInfo give null. Otherwise the pointer leads into
    // the item itself and must not outlive it.
    return buff && *buff ? &**buff : nullptr;
}

} // namespace game
