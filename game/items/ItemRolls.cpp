#include "game/items/ItemFactory.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/designdata/rows/PlayerRows.h"
#include "game/items/WeightedDraw.h"

// Rolling a piece of equipment.
//
// The tables write attributes as "attribute:low,high|attribute:value|...". Basic attributes are rolled one
// by one. Of the wash attributes a few are picked first: the terms "count:percent,..." say how many. A
// rolled value is cut to a whole number, so the upper end of a range hardly ever comes.
//
// A broken text is logged and ends the roll; the piece keeps what it has got so far.

namespace game {
namespace {

struct AttributeEntry {
    int attribute;
    std::vector<float> numbers;
};

/// One value or, with an upper end, a range to draw it from.
struct Bounds {
    float low = 0;
    std::optional<float> high;

    int Roll() const { return int(high ? Random::Float(low, *high) : low); }
};

bool IsAttribute(int number) {
    return number >= int(EquipAttribute::Attack) && number <= int(EquipAttribute::AntiGrudge);
}

std::vector<std::string> Entries(std::string_view text, char separator) {
    std::vector<std::string> entries;
    for (const std::string& part : Split(text, separator))
        if (std::string entry = Trim(part); !entry.empty()) entries.push_back(std::move(entry));
    return entries;
}

/// Basic attributes have whole numbers, and their entries of three or more numbers are left unparsed.
std::optional<AttributeEntry> ParseEntry(std::string_view entry, bool isBasic) {
    const auto parts = Split(entry, ':');
    const auto attribute = parts.size() == 2 ? ParseNumber<int>(parts[0]) : std::nullopt;
    if (!attribute) return std::nullopt;
    AttributeEntry parsed{*attribute, {}};
    const auto texts = Split(parts[1], ',');
    if (isBasic && texts.size() > 2) return parsed;
    for (const std::string& text : texts) {
        const auto number = ParseNumber<float>(text);
        if (!number || (isBasic && !ParseNumber<int>(text))) return std::nullopt;
        parsed.numbers.push_back(*number);
    }
    return parsed;
}

void LogBroken(const EquipmentData& item, std::string_view entry) {
    Log::Error("The attributes of item {0} can't be rolled from \"{1}\"", item.ID, entry);
}

/// Returns false if the text is broken.
bool RollBasicAttributes(EquipmentData& item, std::string_view text) {
    for (const std::string& entry : Entries(text, '|')) {
        const auto parsed = ParseEntry(entry, true);
        if (!parsed) {
            LogBroken(item, entry);
            return false;
        }
        const std::vector<float>& numbers = parsed->numbers;
        if (!IsAttribute(parsed->attribute) || numbers.empty()) continue;
        const Bounds bounds{numbers.front(), numbers.size() == 2 ? std::optional(numbers.back()) : std::nullopt};
        item.EquipAttribB.push_back({EquipAttribute(parsed->attribute), bounds.Roll()});
    }
    return true;
}

/// Returns how many wash attributes the piece gets, or nothing if the terms are broken.
std::optional<int> RollCount(const EquipmentData& item, std::string_view terms) {
    std::vector<IDProbabilityPair> counts;
    for (const std::string& entry : Entries(terms, ',')) {
        const auto parts = Split(entry, ':');
        const auto count = parts.size() == 2 ? ParseNumber<int>(parts[0]) : std::nullopt;
        const auto percent = parts.size() == 2 ? ParseNumber<int>(parts[1]) : std::nullopt;
        if (!count || !percent) {
            LogBroken(item, entry);
            return std::nullopt;
        }
        counts.push_back({*count, float(*percent) / 100});
    }
    const int drawn = RandomAmongList(counts, true);
    return drawn < 0 ? 0 : counts[drawn].ID;
}

void RollWashAttributes(EquipmentData& item, std::string_view terms, std::string_view pool) {
    if (Trim(terms).empty()) return;
    const auto count = RollCount(item, terms);
    if (!count) return;

    // An attribute that is in the pool twice can be drawn twice, both times with the later bounds.
    std::vector<int> attributes;
    std::map<int, Bounds> boundsOf;
    for (const std::string& entry : Entries(pool, '|')) {
        const auto parsed = ParseEntry(entry, false);
        if (!parsed) return LogBroken(item, entry);
        attributes.push_back(parsed->attribute);
        Bounds& bounds = boundsOf[parsed->attribute];
        bounds.low = parsed->numbers.front();
        if (parsed->numbers.size() == 2) bounds.high = parsed->numbers.back();
    }

    for (int attribute : RandomAmongList(attributes, *count)) {
        const int value = boundsOf[attribute].Roll();
        if (IsAttribute(attribute)) item.EquipAttribA.push_back({EquipAttribute(attribute), value});
    }
}

// Skills.

/// One of the skills that a slot of a weapon can draw.
struct SkillGenInfo {
    float P = 0;
    int ID = 0;
    std::optional<std::string> Element;

    FIELDS(SkillGenInfo, P, ID, Element)
};

Element ElementOf(const SkillGenInfo& skill) {
    if (skill.Element == "Fire") return Element::E_FIRE;
    if (skill.Element == "Ice") return Element::E_ICE;
    if (skill.Element == "Electric") return Element::E_ELECTRIC;
    if (skill.Element == "Wind") return Element::E_WIND;
    return Element::E_NONE;
}

} // namespace

void InitData(EquipmentData& item) {
    item.EquipAttribB.clear();
    item.EquipAttribA.clear();
    const Equipment_Equipment* row = Equipment_Equipment::GetData(item.ID);
    if (!row) return;
    item.Q = Quality(row->Quality - 1);
    item.SuitID = row->Suit;
    item.ImprovedLevel = 0;
    if (!RollBasicAttributes(item, row->BasicAttr)) return;
    RollWashAttributes(item, row->WashAttrTerms, row->WashAttr);
}

void InitAttributesA(EquipmentData& item) {
    item.EquipAttribA.clear();
    const Equipment_RefineNewAttr* row = Equipment_RefineNewAttr::GetData(int(item.Q));
    if (!row) return Log::Error("Equipment_RefineNewAttr has no row for quality {0}", int(item.Q));
    const auto kind = GetEnumTypeByID(item.ID);
    if (!kind) return;
    switch (kind->category) {
    case EnumType::Hat:
        return RollWashAttributes(item, row->HatWashAttrTerms, row->Hat);
    case EnumType::Necklace:
        return RollWashAttributes(item, row->NecklaceWashAttrTerms, row->Necklace);
    case EnumType::Ring:
        return RollWashAttributes(item, row->RingWashAttrTerms, row->Ring);
    case EnumType::Shoes:
        return RollWashAttributes(item, row->ShoesWashAttrTerms, row->Shoes);
    case EnumType::HandGuard:
        return RollWashAttributes(item, row->HandGuardWashAttrTerms, row->HandGuard);
    case EnumType::LegGuard:
        return RollWashAttributes(item, row->LegGuardWashAttrTerms, row->LegGuard);
    case EnumType::Weapon:
        return RollWashAttributes(item, row->WeaponWashAttrTerms, row->Weapon);
    case EnumType::Clothes:
        return RollWashAttributes(item, row->ClothesWashAttrTerms, row->Clothes);
    default:
        return;
    }
}

void InitSkills(WeaponData& weapon) {
    weapon.Skills.clear();
    const Equipment_Equipment* row = Equipment_Equipment::GetData(weapon.ID);
    const std::string text = row ? Trim(row->Skills) : "";
    if (text.empty() || text == "None") return;

    std::vector<std::vector<SkillGenInfo>> slots;
    try {
        FromJson(text, slots);
    } catch (const JsonError& error) {
        return Log::Error("Equipment_Equipment {0}, Skills: {1}", weapon.ID, std::string_view(error.what()));
    }
    for (const std::vector<SkillGenInfo>& slot : slots) {
        std::vector<IDProbabilityPair> candidates;
        for (const SkillGenInfo& skill : slot) candidates.push_back({skill.ID, skill.P});
        const int drawn = RandomAmongList(candidates, false);
        if (drawn < 0) return;
        weapon.Skills.push_back({slot[drawn].ID, ElementOf(slot[drawn])});
        const Skill_Skill* skill = Skill_Skill::GetData(slot[drawn].ID);
        if (!skill) return;
        weapon.WeaponType = AvatarWeaponType(skill->AvatarWeaponType);
    }
}

} // namespace game
