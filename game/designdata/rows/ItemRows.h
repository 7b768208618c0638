#pragma once

#include "game/designdata/SheetRow.h"

// The rows for equipment, consumables and chips.

namespace game {

/// A piece of equipment, by design ID.
struct Equipment_Equipment : SheetRow<Equipment_Equipment> {
    int ID = 0;
    std::string Name;
    std::string Name_ChineseSimplified;
    std::string Name_ChineseTraditional, Name_English;
    /// 1 to 5.
    int Quality = 0;
    /// The icons.
    std::string MalePath, FemalePath;
    /// Category and kind, by name and by number. Left empty, since the design ID tells them.
    std::string EnumName;
    int Type = 0;
    std::string SubEnumName;
    int SubType = 0;
    /// The avatar parts that show it when it is worn.
    std::string MaleAvatarPath, FemaleAvatarPath;
    /// JSON: for each skill of a weapon the candidates, of which one is drawn.
    std::string Skills;
    /// "attribute:low,high" or "attribute:value", separated by |.
    std::string BasicAttr;
    /// The pool of extra attributes, in the same format.
    std::string WashAttr;
    /// The number of extra attributes: "count:percent", separated by commas.
    std::string WashAttrTerms;
    /// A key of Equipment_Suit, or 0.
    int Suit = 0;
    std::string Tips;
    std::string Tips_ChineseSimplified;
    std::string Tips_ChineseTraditional, Tips_English;
    /// A key of Audio_Audio, or -1.
    int WeaponAttackSFX = 0;
    FIELDS(Equipment_Equipment, ID, Name, Name_ChineseSimplified, Name_ChineseTraditional, Name_English, Quality,
           MalePath, FemalePath, EnumName, Type, SubEnumName, SubType, MaleAvatarPath, FemaleAvatarPath, Skills,
           BasicAttr, WashAttr, WashAttrTerms, Suit, Tips, Tips_ChineseSimplified, Tips_ChineseTraditional,
           Tips_English, WeaponAttackSFX)
};

/// A set of equipment: "attribute:value" for 2, 3, 5 and 7 worn pieces, added up.
struct Equipment_Suit : SheetRow<Equipment_Suit> {
    int ID = 0;
    std::string SuitName, SuitDes2, SuitAdd2, SuitDes3, SuitAdd3, SuitDes5, SuitAdd5, SuitDes7, SuitAdd7;
    FIELDS(Equipment_Suit, ID, SuitName, SuitDes2, SuitAdd2, SuitDes3, SuitAdd3, SuitDes5, SuitAdd5, SuitDes7, SuitAdd7)
};

/// One step of strengthening, by quality (0 to 4) times 4 plus the steps done.
struct Equipment_Strengthen : SheetRow<Equipment_Strengthen> {
    int ID = 0;
    /// In percent.
    int Probability = 0;
    /// "item:count", separated by |.
    std::string MaterialCost;
    int CoinCost = 0;
    FIELDS(Equipment_Strengthen, ID, Probability, MaterialCost, CoinCost)
};

/// The refining stones that one refining costs. The key is that of Equipment_Strengthen.
struct Equipment_Refine : SheetRow<Equipment_Refine> {
    int ID = 0, MaterialCost = 0;
    FIELDS(Equipment_Refine, ID, MaterialCost)
};

/// What refining can roll, by quality (0 to 4): for each slot the pool of attributes and how many
/// of them, in the forms of Equipment_Equipment.
struct Equipment_RefineNewAttr : SheetRow<Equipment_RefineNewAttr> {
    int ID = 0;
    std::string Hat, HatWashAttrTerms, Clothes, ClothesWashAttrTerms, LegGuard, LegGuardWashAttrTerms, Weapon,
        WeaponWashAttrTerms, Necklace, NecklaceWashAttrTerms, Ring, RingWashAttrTerms, Shoes, ShoesWashAttrTerms,
        HandGuard, HandGuardWashAttrTerms;
    FIELDS(Equipment_RefineNewAttr, ID, Hat, HatWashAttrTerms, Clothes, ClothesWashAttrTerms, LegGuard,
           LegGuardWashAttrTerms, Weapon, WeaponWashAttrTerms, Necklace, NecklaceWashAttrTerms, Ring, RingWashAttrTerms,
           Shoes, ShoesWashAttrTerms, HandGuard, HandGuardWashAttrTerms)
};

/// Everything else in a bag, by design ID: medicine, cards, tools, keys, mushrooms, materials, food.
struct Medicine_Medicine : SheetRow<Medicine_Medicine> {
    int ID = 0;
    std::string Name;
    std::string Name_ChineseSimplified;
    std::string Name_ChineseTraditional, Name_English;
    std::string Path;
    /// Category and kind, by name and by number. Left empty, since the design ID tells them.
    std::string EnumName;
    int Type = 0;
    std::string SubEnumName;
    int SubType = 0;
    std::string Tips;
    std::string Tips_ChineseSimplified;
    std::string Tips_ChineseTraditional, Tips_English;
    /// HP of a medicine, satiety of food, percent points of a catalyst.
    float Effect = 0;
    /// The buff that it gives, as JSON. May be empty.
    std::string Usage;
    /// Rounds before an opponent can use it again.
    std::uint8_t CoolTime = 0;
    /// Whose rounds count: 0 its own, 1 the player's, 2 both.
    std::uint8_t CoolType = 0;
    std::string SkillName;
    FIELDS(Medicine_Medicine, ID, Name, Name_ChineseSimplified, Name_ChineseTraditional, Name_English, Path, EnumName,
           Type, SubEnumName, SubType, Tips, Tips_ChineseSimplified, Tips_ChineseTraditional, Tips_English, Effect,
           Usage, CoolTime, CoolType, SkillName)
};

/// A mushroom that a dead role can take along, in the order of the choices.
struct Medicine_Hater : SheetRow<Medicine_Hater> {
    int ID = 0, MedicineID = 0;
    FIELDS(Medicine_Hater, ID, MedicineID)
};

/// A chip, by design ID.
struct Chip_Chip : SheetRow<Chip_Chip> {
    int ID = 0;
    std::string Name, Path;
    /// Category and kind, by name and by number. Left empty, since the design ID tells them.
    std::string EnumName;
    int Type = 0;
    std::string SubEnumName;
    int SubType = 0;
    std::string Tips;
    FIELDS(Chip_Chip, ID, Name, Path, EnumName, Type, SubEnumName, SubType, Tips)
};

/// A recipe for chips.
struct Chip_Formula : SheetRow<Chip_Formula> {
    int ID = 0;
    IntList Formula;
    std::string Effect, Tips;
    FIELDS(Chip_Formula, ID, Formula, Effect, Tips)
};

} // namespace game
