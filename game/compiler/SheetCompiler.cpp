#include "game/compiler/SheetCompiler.h"

#include "engine/base/Text.h"
#include "game/compiler/JsonCells.h"
#include "game/compiler/Percentages.h"
#include "game/records/Vocabulary.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <set>

// A cell is taken as it stands, with three exceptions:
// 1. Percentages are worked out.
// 2. JSON is written in the forms of JsonCells.h.
// 3. Where a cell is empty or its column is left out, the row may still know the text: from its design
//    ID, from another cell, or because most rows have the same.

namespace game {
namespace {

using Cells = std::vector<std::string>;

// What an empty cell means

struct Usual {
    std::string_view sheet;
    std::string_view column;
    std::string_view text;
};

constexpr Usual kUsual[] = {
    {"Monster_Monster", "IsEliteMonster", "0"},
    {"Monster_Monster", "BorderLen", "2"},
    {"Monster_Monster", "Speed", "2"},
    {"Monster_Monster", "HateRange", "4"},
    {"Monster_Monster", "ShiningTick", "0.5"},
    {"Monster_Monster", "MoveTick", "1"},
    {"Monster_Monster", "MonsterAttackTick", "1.2"},
    {"Monster_Monster", "DeltaTimeBeatback1", "0.15"},
    {"Monster_Monster", "DeltaTimeBeatback2", "0.2"},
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

/// Nothing reads these.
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

/// Where a thing's picture, template or sound lies unless its cell names another: {0} is the category
/// and {1} the kind of its design ID, {2} the kind's family.
constexpr Usual kPlaces[] = {
    {"Audio_Audio", "Path", "AudioSource/{1}"},
    {"Item_Item", "Path", "Blueprints/{0}/{1}"},
    {"Medicine_Medicine", "Path", "Sprites/{0}/{1}"},
    {"Chip_Chip", "Path", "Sprites/{0}/{1}"},
    {"Monster_Monster", "ExplorePath", "Blueprints/Character/Rigs/Monsters/Explore/{2}"},
    {"Monster_Monster", "BattlePath", "Blueprints/Character/Rigs/Monsters/Battle/{2}"},
};

/// Women wear what men wear unless another picture is named.
constexpr std::pair<std::string_view, std::string_view> kSameAs[] = {
    {"FemalePath", "MalePath"},
    {"FemaleAvatarPath", "MaleAvatarPath"},
};

/// "Mutants" of "Monster12Mutants".
std::string_view FamilyOf(std::string_view kind) {
    return kind.substr(kind.find_last_of("0123456789") + 1);
}

class SheetCompiler {
public:
    SheetCompiler(SourceSheet& sheet, const Growth& growth, engine::Problems& problems)
        : sheet_(sheet), growth_(growth), problems_(problems) {}

    void Compile() {
        CheckHeader();
        for (const TextTable::Line& line : sheet_.table.lines) {
            if (line.cells.size() > sheet_.table.header.size())
                problems_.Add(sheet_.table.Place(line, -1) + "it has more cells than the header has columns");
            for (const std::string& key : KeysOf(line)) AddRow(line, key);
        }
    }

private:
    void CheckHeader() {
        for (const std::string& name : sheet_.table.header)
            if (!name.starts_with('#') && sheet_.ColumnAt(name.substr(0, name.find('.'))) < 0)
                problems_.Add(Format("{0}:1: the sheet has no column \"{1}\"", sheet_.table.file, name));
        for (const Column& column : sheet_.columns)
            if (!Stands(column.name) && !Derived(column, 0, {}))
                problems_.Add(Format("{0}:1: the column \"{1}\" is missing", sheet_.table.file, column.name));
    }

    bool Stands(std::string_view column) const {
        return std::ranges::any_of(sheet_.table.header, [column](const std::string& name) {
            return name == column || (name.starts_with(column) && name[column.size()] == '.');
        });
    }

    /// The ID 1..31 makes a row of each number.
    std::vector<std::string> KeysOf(const TextTable::Line& line) const {
        const std::string_view id = sheet_.table.Cell(line, sheet_.table.ColumnAt("ID"));
        const std::size_t dots = id.find("..");
        if (dots == std::string_view::npos) return {std::string(id)};
        const auto first = ParseNumber<int>(id.substr(0, dots));
        const auto last = ParseNumber<int>(id.substr(dots + 2));
        if (!first || !last) return {std::string(id)};
        std::vector<std::string> keys;
        for (int key = *first; key <= *last; ++key) keys.push_back(std::to_string(key));
        return keys;
    }

    void AddRow(const TextTable::Line& line, const std::string& key) {
        if (!keys_.insert(key).second)
            problems_.Add(sheet_.table.Place(line, 0) + Format("the ID {0} stands twice", key));
        const int id = ParseNumber<int>(key).value_or(0);
        Cells cells{key};
        for (std::size_t i = 1; i < sheet_.columns.size(); ++i) {
            const Column& column = sheet_.columns[i];
            std::string cell = Written(column.name, line, id);
            if (cell.empty()) cell = Derived(column, id, cells).value_or("");
            cells.push_back(std::move(cell));
        }
        sheet_.rows.push_back({std::move(cells), &line});
    }

    /// What the table says.
    std::string Written(std::string_view column, const TextTable::Line& line, int id) {
        if (HoldsJson(column) && sheet_.name != "Player_Player") return WrittenJson(std::string(column), line);
        const std::string cell(sheet_.table.Cell(line, sheet_.table.ColumnAt(column)));
        return WithoutPercentages(cell, sheet_.name, column, growth_, LevelOf(line, id));
    }

    engine::Json ReadJson(std::string_view member, const TextTable::Line& line, int column) {
        engine::Json json;
        try {
            json = CellToJson(member, std::string(sheet_.table.Cell(line, column)));
        } catch (const std::exception& error) {
            problems_.Add(sheet_.table.Place(line, column) + error.what());
        }
        return json;
    }

    /// A column of JSON: the whole of it, or one column for each member. Empty when there is none.
    std::string WrittenJson(const std::string& column, const TextTable::Line& line) {
        engine::Json json;
        for (std::size_t i = 0; i < sheet_.table.header.size(); ++i) {
            const std::vector<std::string> path = Split(sheet_.table.header[i], '.');
            const int at = static_cast<int>(i);
            if (path.front() != column || sheet_.table.Cell(line, at).empty()) continue;
            engine::Json* member = &json;
            for (std::size_t depth = 1; depth < path.size(); ++depth) member = &(*member)[path[depth]];
            *member = ReadJson(path.back(), line, at);
        }
        return json.is_null() ? "" : engine::JsonText(json);
    }

    /// What the row knows of a cell that is left empty; none if somebody has to fill it.
    std::optional<std::string> Derived(const Column& column, int id, const Cells& cells) const {
        if (const auto text = FromVocabulary(column.name, id)) return text;
        for (const auto& [empty, full] : kSameAs)
            if (column.name == empty) return cells.empty() ? "" : cells[sheet_.ColumnAt(full)];
        for (const Usual& usual : kUsual)
            if (sheet_.name == usual.sheet && column.name == usual.column) return std::string(usual.text);
        if (!IsUnread(column.name)) return {};
        return column.type == ColumnType::Text || column.type == ColumnType::IntList ? "" : "0";
    }

    bool IsUnread(std::string_view column) const {
        if (column == "Type") return sheet_.ColumnAt("EnumName") >= 0;
        const std::string fullName = Format("{0}.{1}", sheet_.name, column);
        return std::ranges::any_of(kUnread, [&](std::string_view unread) { return fullName.ends_with(unread); });
    }

    std::optional<std::string> FromVocabulary(std::string_view column, int id) const {
        const auto place = std::ranges::find_if(
            kPlaces, [&](const Usual& usual) { return sheet_.name == usual.sheet && column == usual.column; });
        const bool isKind = column == "SubType" || (column == "SubEnumName" && sheet_.name == "Monster_Monster");
        if (place == std::end(kPlaces) && !isKind) return {};
        const auto kind = FindDesignKind(id);
        if (!kind) return isKind ? "0" : "";
        if (column == "SubType") return ToText(kind->kind);
        if (column == "SubEnumName") return std::string(kind->name);
        return Format(place->text, kind->categoryName, kind->name, FamilyOf(kind->name));
    }

    int LevelOf(const TextTable::Line& line, int id) const {
        for (const std::string_view column : {"Level", "#Level"})
            if (const int at = sheet_.table.ColumnAt(column); at >= 0)
                return ParseNumber<int>(sheet_.table.Cell(line, at)).value_or(1);
        return sheet_.name.starts_with("InAppPurchase") ? growth_.LevelOfFloor(id) : id;
    }

    SourceSheet& sheet_;
    const Growth& growth_;
    engine::Problems& problems_;
    std::set<std::string> keys_;
};

} // namespace

SourceSheet CompileSheet(std::string_view name, const RowType& type, TextTable table, const Growth& growth,
                         engine::Problems& problems) {
    SourceSheet sheet{name, ColumnsOf(type), std::move(table), {}};
    SheetCompiler(sheet, growth, problems).Compile();
    return sheet;
}

int SourceSheet::ColumnAt(std::string_view column) const {
    const auto found = std::ranges::find(columns, column, &Column::name);
    return found == columns.end() ? -1 : static_cast<int>(found - columns.begin());
}

const SourceSheet::Row* SourceSheet::Find(std::string_view key) const {
    const auto found = std::ranges::find_if(rows, [key](const Row& row) { return row.cells[0] == key; });
    return found == rows.end() ? nullptr : &*found;
}

std::string SourceSheet::Place(const Row& row, std::string_view column) const {
    const auto& header = table.header;
    const auto found = std::ranges::find_if(header, [column](const std::string& name) {
        return name == column || (name.starts_with(column) && name[column.size()] == '.');
    });
    return table.Place(*row.line, found == header.end() ? -1 : static_cast<int>(found - header.begin()));
}

} // namespace game
