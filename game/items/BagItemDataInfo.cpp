/*
 * Turns a bag item into the texts that describe it. GetBagItemDataInfo finds out by casts whether
 * the item is equipment and then whether it is a weapon, and returns as soon as a cast fails, so
 * later fields keep their defaults. Attribute and suit lines go through AttributeText, which hides
 * them for an unknown item. The suit lines also depend on what the current role wears, so the same
 * item can read differently later.
 */
#include "game/items/BagItemDataInfo.h"

#include "engine/base/Text.h"
#include "game/designdata/Localization.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/designdata/rows/PlayerRows.h"
#include "game/items/RoleStats.h"
#include "game/records/GameProgressData.h"

#include <algorithm>
#include <cstdlib>

namespace game {
namespace {

constexpr std::string_view kUnknown = "???";

/// A resistance is shown by its name alone, without a value.
std::string AttributeText(const EquipAttributeValuePair& pair, bool unknown) {
    if (unknown) return std::string(kUnknown);
    const std::string name = GenAttribString(pair.Attribute);
    if (pair.IsAntiAttribute()) return name;
    // The sign is written separately: -5 gives "-" and 5, and zero gets a plus. Adding 0LL widens
    // the value first, because the lowest int has no positive counterpart.
    return Format("{0} {1}{2}", name, pair.Value < 0 ? "-" : "+", std::abs(0LL + pair.Value));
}

std::vector<std::string> AttributeLines(const std::vector<EquipAttributeValuePair>& pairs, std::size_t fewest,
                                        bool unknown) {
    std::vector<std::string> lines;
    for (const EquipAttributeValuePair& pair : pairs) lines.push_back(AttributeText(pair, unknown));
    // Pads with empty lines but never cuts: three pairs with a minimum of six give three texts and
    // three empty lines, while eight pairs stay eight.
    lines.resize(std::max(fewest, lines.size()));
    return lines;
}

int WornPiecesOf(int suitID) {
    GameProgressData* savedGame = GameProgressData::Instance();
    const BagData* bag = savedGame ? savedGame->CurrentBag() : nullptr;
    // Without a saved game or a bag, nothing counts as worn.
    if (!bag) return 0;
    // The worn list can hold null entries, which are skipped.
    return int(std::ranges::count_if(
        WornBy(*bag), [&](const std::shared_ptr<EquipmentData>& item) { return item && item->SuitID == suitID; }));
}

void DescribeSuit(BagItemDataInfo& info, const EquipmentData& item, bool unknown) {
    // A SuitID of 0 stands for no suit. An ID without a row is treated the same way and gives
    // three empty lines and no name.
    const Equipment_Suit* suit = item.SuitID == 0 ? nullptr : Equipment_Suit::GetData(item.SuitID);
    if (!suit) {
        info.SuitAttr.resize(3);
        return;
    }
    const int worn = WornPiecesOf(item.SuitID);
    info.SuitName = unknown ? std::string(kUnknown) : Format("{0} ({1}/7)", suit->SuitName, worn);
    // With three pieces worn, a bonus for two is white and one for four is grey. For an unknown
    // item the piece counts and colors still show; only the bonus text is hidden.
    for (const SuitBonus& step : SuitBonuses(*suit))
        info.SuitAttr.push_back(Format("<color={0}>({1}) {2}</color>", worn >= step.pieces ? "white" : "grey",
                                       step.pieces, AttributeText(step.bonus, unknown)));
}

/// The word by which the talents call the weapon's family.
std::string_view FamilyOf(const WeaponData& weapon) {
    // The words mean gloves, dagger and tachi. They have to stay the same as in the talents'
    // texts.
    switch (weapon.WeaponType) {
    case AvatarWeaponType::A:
        return "手套";
    case AvatarWeaponType::B:
        return "匕首";
    case AvatarWeaponType::C:
        return "太刀";
    }
    // Reached only by a value outside the cases, and leaves the family blank in the tips.
    return "";
}

} // namespace

// For an unknown item, the name, tips, weapon family and skills are still filled in; only
// attributes and the suit are masked.
BagItemDataInfo BagItemDataInfo::GetBagItemDataInfo(const BagItemData& item, bool unknown) {
    BagItemDataInfo info;
    info.Name = item.name.value_or("");
    info.Tips = item.tips.value_or("");
    const auto* equipment = dynamic_cast<const EquipmentData*>(&item);
    if (!equipment) return info;

    info.IsEquipment = true;
    info.Purified = equipment->Purified;
    info.BasicAttr = AttributeLines(equipment->EquipAttribB, 2, unknown);
    info.WashAttr = AttributeLines(equipment->EquipAttribA, 6, unknown);
    DescribeSuit(info, *equipment, unknown);
    const auto* weapon = dynamic_cast<const WeaponData*>(&item);
    if (!weapon) return info;
    // Puts the family on a first line of its own, above the item's own tips, which may be empty.
    info.Tips = Format("类型:{0}\n{1}", FamilyOf(*weapon), info.Tips);
    // A skill without a table row is left out, so the list can be shorter than the weapon's. A row
    // without keys still gets an entry, with an empty key list.
    for (const SkillInfo& skill : weapon->Skills)
        if (const Skill_Skill* row = Skill_Skill::GetData(skill.ID))
            info.skills.push_back({skill.element, row->KeyList.value_or(std::vector<int>())});
    return info;
}

// Asks Localization at every call and keeps no copy of the name.
std::string GenAttribString(EquipAttribute attribute) {
    switch (attribute) {
    case EquipAttribute::Attack:
        return Localization::ATTRIB_ATTACK();
    case EquipAttribute::Armor:
        return Localization::ATTRIB_ARMOR();
    case EquipAttribute::HP:
        return Localization::ATTRIB_HP();
    case EquipAttribute::Critical:
        return Localization::ATTRIB_CRITICAL();
    case EquipAttribute::AntiCritical:
        return Localization::ATTRIB_ANTICRITICAL();
    case EquipAttribute::CriticalTime:
        return Localization::ATTRIB_CRITICALTIME();
    case EquipAttribute::ArmorPenetration:
        return Localization::ATTRIB_ARMORPENETRATION();
    case EquipAttribute::BattleSpeed:
        return Localization::ATTRIB_BATTLESPEED();
    case EquipAttribute::AntiBurn:
        return Localization::ATTRIB_ANTIBURN();
    case EquipAttribute::AntiFreeze:
        return Localization::ATTRIB_ANTIFREEZE();
    case EquipAttribute::AntiForget:
        return Localization::ATTRIB_ANTIFORGET();
    case EquipAttribute::AntiDespair:
        return Localization::ATTRIB_ANTIDESPAIR();
    case EquipAttribute::AntiInjuryBounce:
        return Localization::ATTRIB_ANTIINJURYBOUNCE();
    case EquipAttribute::AntiGrudge:
        return Localization::ATTRIB_ANTIGRUDGE();
    }
    // An attribute without a case gets an empty name, so its line would show only the sign and
    // value. A new attribute needs a case here.
    return "";
}

} // namespace game
