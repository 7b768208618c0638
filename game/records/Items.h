#pragma once

#include "game/records/Avatar.h"
#include "game/records/Battle.h"
#include "game/records/Vocabulary.h"

// Everything that a role can carry. There is one base and a class for each of the seventeen kinds.
//
// An item belongs to the one place that holds it: a cell, an equipment slot, a reward. Moving it moves
// the pointer, so that what refers to the very item (the upgrade pages do) keeps doing so. `Clone`
// makes an independent copy.

namespace game {

struct BagItemData {
    int ID = 0;
    /// The kind, which selects the class when a saved item is read.
    EnumType enumType = EnumType::Chip;
    bool stackable = false;
    /// Units in this cell.
    int num = 1;
    std::optional<std::string> name;
    std::optional<std::string> tips;
    int enumSubType = 0;
    bool isNew = false;

    virtual ~BagItemData() = default;
    virtual std::shared_ptr<BagItemData> Clone() const { return std::make_shared<BagItemData>(*this); }
    virtual const RecordType& DynamicFields() const { return FieldsOf(); }
    /// Creates an item of the kind that the JSON names. Returns null if that kind is no item.
    static std::shared_ptr<BagItemData> MakeFrom(const Json& from);

    FIELDS(BagItemData, ID, enumType, stackable, num, name, tips, enumSubType, isNew)
};

// Equipment.

enum class Quality : int { Q_WHITE, Q_YELLOW, Q_BLUE, Q_PURPLE, Q_ORANGE };

enum class EquipAttribute : int {
    Attack = 1,
    Armor,
    HP,
    Critical,
    AntiCritical,
    CriticalTime,
    ArmorPenetration,
    BattleSpeed,
    AntiBurn,
    AntiFreeze,
    AntiForget,
    AntiDespair,
    AntiInjuryBounce,
    AntiGrudge,
};

struct EquipAttributeValuePair {
    EquipAttribute Attribute{};
    int Value = 0;

    /// Whether it is one of the six resistances.
    bool IsAntiAttribute() const {
        return Attribute >= EquipAttribute::AntiBurn && Attribute <= EquipAttribute::AntiGrudge;
    }

    FIELDS(EquipAttributeValuePair, Attribute, Value)
};

struct EquipmentData : BagItemData {
    Quality Q = Quality::Q_WHITE;
    /// How often it was strengthened within its quality.
    int ImprovedLevel = 0;
    /// 0 is no suit.
    int SuitID = 0;
    /// Basic attributes.
    std::vector<EquipAttributeValuePair> EquipAttribB;
    /// Attributes that refining rolls anew.
    std::vector<EquipAttributeValuePair> EquipAttribA;
    std::string AvatarPath;
    /// Whether it survives the death of its role.
    bool Purified = false;

    std::shared_ptr<BagItemData> Clone() const override { return std::make_shared<EquipmentData>(*this); }

    FIELDS_AFTER(BagItemData, EquipmentData, Q, ImprovedLevel, SuitID, EquipAttribB, EquipAttribA, AvatarPath, Purified)
};

struct SkillInfo {
    int ID = 0;
    Element element = Element::E_NONE;

    FIELDS(SkillInfo, ID, element)
};

/// The base of each kind, which supplies its type, its first ID and Clone.
template <class Kind, class Base, EnumType type, int firstID, bool stacks> struct ItemKind : Base {
    ItemKind() {
        this->ID = firstID;
        this->enumType = type;
        this->stackable = stacks;
    }
    std::shared_ptr<BagItemData> Clone() const override {
        return std::make_shared<Kind>(static_cast<const Kind&>(*this));
    }
};

template <class Kind, EnumType type, int firstID> using EquipmentKind =
    ItemKind<Kind, EquipmentData, type, firstID, false>;
template <class Kind, EnumType type, int firstID> using SingleKind = ItemKind<Kind, BagItemData, type, firstID, false>;
template <class Kind, EnumType type, int firstID> using StackedKind = ItemKind<Kind, BagItemData, type, firstID, true>;

struct WeaponData : EquipmentKind<WeaponData, EnumType::Weapon, 50000> {
    std::vector<SkillInfo> Skills;
    AvatarWeaponType WeaponType = AvatarWeaponType::A;

    FIELDS_AFTER(EquipmentData, WeaponData, Skills, WeaponType)
};

struct HatData : EquipmentKind<HatData, EnumType::Hat, 51000> {};
struct RingData : EquipmentKind<RingData, EnumType::Ring, 52000> {};
struct NecklaceData : EquipmentKind<NecklaceData, EnumType::Necklace, 53000> {};
struct ClothesData : EquipmentKind<ClothesData, EnumType::Clothes, 54000> {};
struct HandGuardData : EquipmentKind<HandGuardData, EnumType::HandGuard, 55000> {};
struct LegGuardData : EquipmentKind<LegGuardData, EnumType::LegGuard, 56000> {};
struct ShoesData : EquipmentKind<ShoesData, EnumType::Shoes, 57000> {};

// Consumables, keys, materials and story objects.

struct MedicineData : StackedKind<MedicineData, EnumType::Medicine, 60000> {
    /// What using it does.
    std::optional<BuffInfo> buffInfo;

    FIELDS_AFTER(BagItemData, MedicineData, buffInfo)
};

struct MushroomData : StackedKind<MushroomData, EnumType::Mushroom, 65000> {
    /// What using it does.
    std::optional<BuffInfo> buffInfo;

    FIELDS_AFTER(BagItemData, MushroomData, buffInfo)
};

struct CardData : StackedKind<CardData, EnumType::Card, 61000> {};
struct ToolData : SingleKind<ToolData, EnumType::Tool, 62000> {};
struct StoryPropData : SingleKind<StoryPropData, EnumType::StoryProp, 63000> {};
struct ComposePropData : StackedKind<ComposePropData, EnumType::ComposeProp, 66000> {};
struct MaterialData : StackedKind<MaterialData, EnumType::Material, 67000> {};
struct FoodData : StackedKind<FoodData, EnumType::Food, 68000> {};
struct ChipData : StackedKind<ChipData, EnumType::Chip, 70000> {};

/// Returns a new item of that kind, or null if the kind is no item.
std::shared_ptr<BagItemData> NewItem(EnumType kind);
/// Returns the kind of a saved item. Throws JsonError if it has none.
EnumType ItemKindIn(const Json& item);

/// Returns the buff of a medicine or mushroom, or null if the item has none.
const BuffInfo* FindBuff(const BagItemData& item);

} // namespace game
