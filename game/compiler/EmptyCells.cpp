/*
 * Finds the text for a cell that a sheet leaves empty, by asking four sources in a fixed order and
 * taking the first answer: the row's design ID, another cell of the row, the constants, and the
 * list of unread columns. An empty string is a valid answer; only an empty optional means that the
 * cell has to be filled in. kPlaces and kUsual match a sheet and column exactly, kSameAs matches
 * the column in any sheet, and kUnread matches the end of the full name.
 */
#include "game/compiler/EmptyCells.h"

#include "engine/base/Text.h"
#include "game/records/Vocabulary.h"

#include <algorithm>

namespace game {
namespace {

// Used by two tables. In kUsual the text is the finished value, in kPlaces it is a pattern for
// Format.
struct ColumnDefault {
    std::string_view sheet;
    std::string_view column;
    std::string_view text;
};

// An entry with empty text still matters: it makes the cell optional, whereas a column without any
// default is required.
constexpr ColumnDefault kUsual[] = {
    {"Monster_Monster", "IsEliteMonster", "0"},
    {"Monster_Monster", "BorderLen", "2"},
    {"Monster_Monster", "Speed", "2"},
    {"Monster_Monster", "HateRange", "4"},
    {"Monster_Monster", "ShiningTick", "0.5"},
    {"Monster_Monster", "MoveTick", "1"},
    {"Monster_Monster", "MonsterAttackTick", "1.2"},
    {"Monster_Monster", "DeltaTimeBeatback1", "0.15"},
    {"Monster_Monster", "DeltaTimeBeatback2", "0.15"},
    {"Monster_Monster", "IsBoss", "0"},
    {"Monster_Monster", "Static", "0"},
    {"Monster_Monster", "ItemRate", ""},
    {"Monster_Monster", "BeforeBattleDialogID", "0"},
    {"Monster_Monster", "AfterBattleDialogID", "0"},
    {"Monster_Monster", "SpecialSkill", "[-1]"},
    {"Monster_Monster", "NewGuideStage", "[-1]"},
    {"Monster_Monster", "MonsterSlogan", "-1"},
    {"Monster_Monster", "MustDropItem", ""},
    {"Monster_Monster", "OptionalDropItem", ""},
    {"Item_Item", "DialogID", "0"},
    {"Item_Item", "ShouldDelete", "0"},
    {"Item_Item", "OnlyOnce", "0"},
    {"Item_Item", "RadomEventID", "0"},
    {"Item_Item", "MandatoryGuideID", "-1"},
    {"Equipment_Equipment", "Skills", ""},
    {"Equipment_Equipment", "Suit", "0"},
    {"Equipment_Equipment", "WeaponAttackSFX", "-1"},
    {"Medicine_Medicine", "Effect", "0"},
    {"Medicine_Medicine", "Usage", ""},
    {"Medicine_Medicine", "CoolTime", "0"},
    {"Medicine_Medicine", "CoolType", "0"},
    {"RadomEvent_RadomEventData", "ConditionID", "[-1]"},
    {"RadomEvent_RadomEventData", "ResultID", "-1"},
    {"Condition_Condition", "IsRelatedCondition", "0"},
    {"Condition_Condition", "ConditionID", ""},
    {"Condition_Condition", "IsRelatedEvent", "0"},
    {"Condition_Condition", "RadomEventID", "-1"},
    {"Condition_Condition", "ResultID", "-1"},
    {"Condition_Condition", "IsNeedItem", "0"},
    {"Condition_Condition", "MedicineID", "-1"},
    {"Result_ResultData", "RAndPCount", "1"},
};

/// Columns that the game never reads, and that may therefore be empty.
constexpr std::string_view kUnread[] = {
    ".EnumName",
    ".SubEnumName",
    "_ChineseSimplified",
    "_ChineseTraditional",
    "_English",
    "Monster_Monster.Color",
    "Player_Player.Skills",
    "Item_Item.Name",
    "Item_Item.BorderLen",
    "Item_Item.Color",
    "Item_Item.DropItems",
    "Medicine_Medicine.SkillName",
    "Talent_Talent.enumType",
    "Tutorial_GuideChildIntro.GuideName",
    "Tutorial_BattleGuideGroup.GuideGroupEnum",
    "Equipment_Suit.SuitDes2",
    "Equipment_Suit.SuitDes3",
    "Equipment_Suit.SuitDes5",
    "Equipment_Suit.SuitDes7",
    "Condition_AchievementCondition.IsCountType",
};

/// The default paths of pictures, templates and sounds, used for an empty cell. {0} is the category of the row's design
/// ID, {1} its kind and {2} the kind's family.
constexpr ColumnDefault kPlaces[] = {
    {"Audio_Audio", "Path", "AudioSource/{1}"},
    {"Item_Item", "Path", "Blueprints/{0}/{1}"},
    {"Medicine_Medicine", "Path", "Sprites/{0}/{1}"},
    {"Equipment_Equipment", "MalePath", "Sprites/Equipment/{1}"},
    {"Chip_Chip", "Path", "Sprites/{0}/{1}"},
    {"Monster_Monster", "ExplorePath", "Blueprints/Character/Rigs/Monsters/Explore/{2}"},
    {"Monster_Monster", "BattlePath", "Blueprints/Character/Rigs/Monsters/Battle/{2}"},
};

/// An empty cell in the first column of a pair takes the value of the second.
constexpr std::pair<std::string_view, std::string_view> kSameAs[] = {
    {"FemalePath", "MalePath"},
    {"FemaleAvatarPath", "MaleAvatarPath"},
};

/// Returns "Mutants" for "Monster12Mutants".
std::string_view FamilyOf(std::string_view kind) {
    // In "Monster12Mutants" the last digit is at 8, so the rest starts at 9. Without a digit, npos
    // + 1 wraps around to 0 and the whole name is returned; with a digit at the very end the
    // result is empty.
    return kind.substr(kind.find_last_of("0123456789") + 1);
}

bool IsUnread(const SourceSheet& sheet, std::string_view column) {
    // Type may be empty only in a sheet that also has an EnumName column. The list isn't consulted
    // for it.
    if (column == "Type") return sheet.ColumnAt("EnumName") >= 0;
    const std::string fullName = Format("{0}.{1}", sheet.name, column);
    // Comparing the ends lets "_English" cover such columns in every sheet. The dot in ".EnumName"
    // makes it match the whole column name, which is why ".SubEnumName" has an entry of its own.
    return std::ranges::any_of(kUnread, [&](std::string_view unread) { return fullName.ends_with(unread); });
}

/// Returns the default that follows from a row's design ID, a path or a kind, or nothing if the column has no such
/// default.
std::optional<std::string> DefaultFromID(std::string_view sheet, std::string_view column, int id) {
    const auto place = std::ranges::find_if(
        kPlaces, [&](const ColumnDefault& usual) { return sheet == usual.sheet && column == usual.column; });
    // SubEnumName follows from the ID only in the monster sheet. Elsewhere it falls through to
    // kUnread.
    const bool isKind = column == "SubType" || (column == "SubEnumName" && sheet == "Monster_Monster");
    if (place == std::end(kPlaces) && !isKind) return {};
    const auto kind = GetEnumTypeByID(id);
    // An ID of no known kind still gets an answer, "0" for a kind and empty text for a path, so
    // the later sources aren't asked.
    if (!kind) return isKind ? "0" : "";
    if (column == "SubType") return ToText(kind->kind);
    if (column == "SubEnumName") return std::string(kind->name);
    // Each pattern picks the arguments it needs. For a kind named "Monster12Mutants", BattlePath
    // becomes "Blueprints/Character/Rigs/Monsters/Battle/Mutants".
    return Format(place->text, kind->categoryName, kind->name, FamilyOf(kind->name));
}

} // namespace

std::optional<std::string> DefaultText(const SourceSheet& sheet, const Column& column, int id,
                                       const std::vector<std::string>& before) {
    if (auto text = DefaultFromID(sheet.name, column.name, id)) return text;
    // `before` reaches only up to the current cell, so the column copied from must stand to the
    // left of the empty one: MalePath before FemalePath. With no earlier cells the answer is empty
    // text.
    for (const auto& [empty, full] : kSameAs)
        if (column.name == empty) return before.empty() ? "" : before[sheet.ColumnAt(full)];
    for (const ColumnDefault& usual : kUsual)
        if (sheet.name == usual.sheet && column.name == usual.column) return std::string(usual.text);
    // No source knows the column and the game reads it, so the cell is required.
    if (!IsUnread(sheet, column.name)) return {};
    // Text and lists can stay blank. The other column types get a "0" instead.
    return column.type == ColumnType::Text || column.type == ColumnType::IntList ? "" : "0";
}

} // namespace game
