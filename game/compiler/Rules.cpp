#include "game/compiler/Rules.h"

#include "engine/base/Text.h"
#include "game/designdata/Localization.h"
#include "game/records/Battle.h"

#include <algorithm>
#include <functional>

namespace game {
namespace {

// What a cell may hold
//
// A form is made of words and of the separators : , and | between them; "..." at the end lets it go on.
// A word is the name of a sheet, for a key of that sheet, or one of the words in CheckWord. In a list
// column the commas stand between the numbers.

struct Form {
    std::string_view sheet;
    std::string_view column;
    std::string_view form;
    /// What the cell may hold instead.
    std::string_view none = "\n";
};

constexpr Form kForms[] = {
    {"Monster_Monster", "ItemRate", "item,percent,...", ""},
    {"Monster_Monster", "BeforeBattleDialogID", "Dialog_Dialog", "0"},
    {"Monster_Monster", "AfterBattleDialogID", "Dialog_Dialog", "0"},
    {"Monster_Monster", "Exp", "range"},
    {"Monster_Monster", "Coin", "range"},
    {"Monster_Monster", "MustDropItem", "item:chance,count,count", ""},
    {"Monster_Monster", "OptionalDropItem", "item:chance,count,count|...", ""},
    {"Monster_Monster", "SpecialSkill", "SpecificSkill_SpecificSkill,...", "-1"},
    {"Monster_Monster", "NewGuideStage", "Tutorial_BattleGuideStage,...", "-1"},
    {"Monster_Monster", "MonsterSlogan", "Monster_MonsterSlogan", "-1"},
    {"Skill_Monster", "KeyList", "key,..."},
    {"Skill_Monster", "AttackCount", "count"},
    {"Skill_Skill", "KeyList", "key,..."},
    {"Skill_Skill", "AttackCount", "count"},
    {"SpecificSkill_SpecificSkill", "Triggerblood", "section,...", "-1"},
    {"SpecificSkill_SpecificSkill", "MappingID", "SpecificSkill_SpecificSkill"},
    {"Mathematician_Mathematician", "TriggerBlood", "section,...", "-1"},
    {"Equipment_Equipment", "BasicAttr", "attribute:range|...", ""},
    {"Equipment_Equipment", "WashAttr", "attribute:range|...", ""},
    {"Equipment_Equipment", "WashAttrTerms", "count:percent,...", ""},
    {"Equipment_Equipment", "Suit", "Equipment_Suit", "0"},
    {"Equipment_Equipment", "WeaponAttackSFX", "Audio_Audio", "-1"},
    {"Equipment_Suit", "SuitAdd2", "attribute:count"},
    {"Equipment_Suit", "SuitAdd3", "attribute:count"},
    {"Equipment_Suit", "SuitAdd5", "attribute:count"},
    {"Equipment_Suit", "SuitAdd7", "attribute:count"},
    {"Equipment_Strengthen", "Probability", "percent"},
    {"Equipment_Strengthen", "MaterialCost", "Medicine_Medicine:count|..."},
    {"Equipment_RefineNewAttr", "Hat", "attribute:range|..."},
    {"Equipment_RefineNewAttr", "HatWashAttrTerms", "count:percent,..."},
    {"Equipment_RefineNewAttr", "Clothes", "attribute:range|..."},
    {"Equipment_RefineNewAttr", "ClothesWashAttrTerms", "count:percent,..."},
    {"Equipment_RefineNewAttr", "LegGuard", "attribute:range|..."},
    {"Equipment_RefineNewAttr", "LegGuardWashAttrTerms", "count:percent,..."},
    {"Equipment_RefineNewAttr", "Weapon", "attribute:range|..."},
    {"Equipment_RefineNewAttr", "WeaponWashAttrTerms", "count:percent,..."},
    {"Equipment_RefineNewAttr", "Necklace", "attribute:range|..."},
    {"Equipment_RefineNewAttr", "NecklaceWashAttrTerms", "count:percent,..."},
    {"Equipment_RefineNewAttr", "Ring", "attribute:range|..."},
    {"Equipment_RefineNewAttr", "RingWashAttrTerms", "count:percent,..."},
    {"Equipment_RefineNewAttr", "Shoes", "attribute:range|..."},
    {"Equipment_RefineNewAttr", "ShoesWashAttrTerms", "count:percent,..."},
    {"Equipment_RefineNewAttr", "HandGuard", "attribute:range|..."},
    {"Equipment_RefineNewAttr", "HandGuardWashAttrTerms", "count:percent,..."},
    {"Medicine_Hater", "MedicineID", "Medicine_Medicine"},
    {"Map_main", "FileNameList", "name|..."},
    {"Item_Item", "MandatoryGuideID", "Tutorial_BattleGuideStage", "-1"},
    {"Item_Box42000", "ItemRate", "item,percent,...", ""},
    {"Item_Box42001", "ItemRate", "item,percent,...", ""},
    {"Item_Box42002", "ItemRate", "item,percent,...", ""},
    {"Item_Box42003", "ItemRate", "item,percent,...", ""},
    {"Item_Box42005", "ItemRate", "item,percent,...", ""},
    {"RadomEvent_RadomEventData", "ConditionID", "Condition_Condition,...", "-1"},
    {"RadomEvent_RadomEventData", "ResultID", "Result_ResultData", "-1"},
    {"Condition_Condition", "ResultID", "Result_ResultData", "-1"},
    {"Condition_Condition", "ConditionID", "Condition_Condition,...", ""},
    {"Condition_Condition", "RadomEventID", "RadomEvent_RadomEventData", "-1"},
    {"Condition_Condition", "MedicineID", "Medicine_Medicine", "-1"},
    {"InAppPurchase_Store", "Medicines", "Medicine_Medicine:chance:price|...", ""},
    {"InAppPurchase_Store", "Equipments", "Equipment_Equipment:chance:price|...", ""},
    {"InAppPurchase_Store", "OtherItems", "item:chance:price|...", ""},
    {"InAppPurchase_Gamble", "Equipments", "Equipment_Equipment:chance:price|...", ""},
    {"InAppPurchase_Diamond", "NameTerm", "term"},
    {"InAppPurchase_Coin", "NameTerm", "term"},
    {"Achievement_Achievement", "ConditionID", "Condition_AchievementCondition"},
    {"Condition_AchievementCondition", "ResultID", "Result_ResultData"},
    {"Illustration_Monster", "MonsterID", "Monster_Monster"},
    {"Illustration_Medicine", "MedicineID", "Medicine_Medicine"},
    {"ServerErrorTips_ServerErrorTips", "Term", "term"},
    {"TextFilter_TextReserved", "Name", "name"},
    {"TextFilter_TextFilter", "Name", "name"},
    {"Tutorial_BattleGuideStage", "GuideGroup", "Tutorial_BattleGuideGroup,..."},
    {"Tutorial_BattleGuideGroup", "GuideGroupStartCondition", "Tutorial_BattleGuide"},
    {"Tutorial_BattleGuide", "GuideChildEnum", "Tutorial_GuideChildIntro"},
    {"Tutorial_GuideChildIntro", "GuideContentKey", "term"},
};

// Rows that the game reads without asking whether they are there

struct Needed {
    std::string_view sheet;
    /// Keys and ranges of keys, separated by blanks.
    std::string_view keys;
};

constexpr Needed kNeeded[] = {
    {"Battle_AttackRatio", "0"},
    {"Battle_Param", "0..2"},
    {"Skill_Quality", "0..4"},
    {"Skill_Attribute", "0 1"},
    {"Hunger_Hunger", "HUNGER_DECREASE_INTERVAL HUNGER_DECREASE_VALUE HP_DECREASE_INTERVAL HP_DECREASE_VALUE"},
    {"Talent_Talent", "0..22"},
    {"Talent_TalentPoint", "0"},
    {"Player_Player", "20000..20005"},
    {"Player_Player20000", "1..31"},
    {"Player_Player20001", "1..31"},
    {"Player_Player20002", "1..31"},
    {"Player_Player20003", "1..31"},
    {"Player_Player20004", "1..31"},
    {"Player_Player20005", "1..31"},
    {"Equipment_Equipment", "50000 50031 54000 56000"},
    {"Equipment_Strengthen", "0..18"},
    {"Equipment_Refine", "0..19"},
    {"Equipment_RefineNewAttr", "0..4"},
    {"Medicine_Medicine", "60000..60002 61000 61001 63000 63001 65010 65028 65035 67000..67002 67010 67011"},
    {"Map_main", "0..10"},
    {"Item_Item", "40000 40004 41005 42003"},
    {"InAppPurchase_InitialDiamondAndNum", "COIN DIAMOND"},
    {"InAppPurchase_OtherCost", "COST_REVIVE COST_REDEEM COST_RESET_TALENT"},
    {"InAppPurchase_AdReward", "REWARD"},
    {"InAppPurchase_BagTabCost", "2..4"},
    {"InAppPurchase_StorageTabCost", "2..4"},
    {"LuckyWheel_LuckyWheel", "1"},
    {"Result_ResultData", "1019 1020"},
    {"ServerErrorTips_ServerErrorTips", "-12..-1"},
    {"Tutorial_BattleGuideStage", "6 7 10 11"},
};

class Checker {
public:
    Checker(const SourceSheets& sheets, engine::Problems& problems) : sheets_(sheets), problems_(problems) {}

    void CheckAll() {
        for (const Needed& needed : kNeeded) CheckNeeded(needed);
        for (const Form& form : kForms) CheckForm(form);
        CheckMonsters();
        CheckWeaponSkills();
        CheckTalents();
        CheckSpecialities();
        CheckAchievements();
        CheckBuffIcons();
        CheckSteps();
        CheckEndOfStrengthening();
        CheckJson<BuffInfoInfo>("Medicine_Medicine", "Usage", [](const BuffInfoInfo&) { return std::string(); });
    }

private:
    using Row = SourceSheet::Row;

    const SourceSheet& Sheet(std::string_view name) const { return sheets_.at(name); }
    bool Has(std::string_view sheet, std::string_view key) const { return Sheet(sheet).Find(key); }

    void Tell(const SourceSheet& sheet, const Row& row, std::string_view column, std::string_view problem) {
        problems_.Add(sheet.Place(row, sheet.ColumnAt(column)) + std::string(problem));
    }

    void CheckNeeded(const Needed& needed) {
        const auto need = [&](std::string_view key) {
            if (!Has(needed.sheet, key))
                problems_.Add(Format("{0}: the row {1} is missing; the game can't do without it",
                                     Sheet(needed.sheet).table.file, key));
        };
        for (const std::string& keys : Split(needed.keys, ' ')) {
            const std::size_t dots = keys.find("..");
            if (dots == std::string::npos) {
                need(keys);
                continue;
            }
            const int last = std::stoi(keys.substr(dots + 2));
            for (int key = std::stoi(keys.substr(0, dots)); key <= last; ++key) need(std::to_string(key));
        }
    }

    void CheckForm(const Form& form) {
        const SourceSheet& sheet = Sheet(form.sheet);
        const int column = sheet.ColumnAt(form.column);
        for (const Row& row : sheet.rows) {
            std::string_view cell = row.cells[column];
            if (cell.starts_with('[') && sheet.columns[column].type == ColumnType::IntList)
                cell = cell.substr(1, cell.size() - 2);
            if (cell == form.none) continue;
            const std::string problem = Mismatch(form.form, cell);
            if (!problem.empty()) Tell(sheet, row, form.column, problem);
        }
    }

    /// Tells how a text breaks its form, or nothing.
    std::string Mismatch(std::string_view form, std::string_view text) const {
        std::size_t inForm = 0;
        while (true) {
            const std::size_t wordEnd = form.find_first_of(":,|", inForm);
            const bool last = wordEnd == std::string_view::npos;
            const std::size_t valueEnd = last ? wordEnd : text.find(form[wordEnd]);
            const std::string problem = CheckWord(form.substr(inForm, wordEnd - inForm), text.substr(0, valueEnd));
            if (!problem.empty()) return problem;

            const std::string_view rest = last ? std::string_view() : form.substr(wordEnd + 1);
            if (valueEnd == std::string_view::npos)
                return last || rest == "..." ? "" : Format("it ends too early; the form is {0}", form);
            text.remove_prefix(valueEnd + 1);
            inForm = rest == "..." ? 0 : wordEnd + 1;
        }
    }

    std::string CheckWord(std::string_view word, std::string_view value) const {
        const auto whole = ParseNumber<int>(value);
        const auto number = ParseNumber<double>(value);
        const auto wrong = [&](std::string_view expected) { return Format("\"{0}\" is no {1}", value, expected); };

        if (word == "count") return whole && *whole > 0 ? "" : wrong("count above 0");
        if (word == "percent") return whole && *whole >= 0 && *whole <= 100 ? "" : wrong("percentage from 0 to 100");
        if (word == "chance") return number && *number >= 0 && *number <= 1 ? "" : wrong("chance from 0 to 1");
        if (word == "key") return value == "0" || value == "1" ? "" : wrong("key (0 punch, 1 kick)");
        if (word == "attribute") return whole && *whole >= 1 && *whole <= 14 ? "" : wrong("attribute from 1 to 14");
        if (word == "name")
            return !Trim(value).empty() && Trim(value) == value ? "" : wrong("name without blanks around");
        if (word == "term") return !LocalizationMgr::Get(value).empty() ? "" : wrong("key of a text");
        if (word == "range") return IsRange(value) ? "" : wrong("range, as in 3,5");
        if (word == "section") return IsSection(value) ? "" : wrong("section of HP, as in [0.5:0.2]");
        if (word == "price")
            return value.size() > 1 && std::string_view("CDH").find(value.back()) != std::string_view::npos &&
                           ParseNumber<int>(value.substr(0, value.size() - 1))
                       ? ""
                       : wrong("price, as in 30C (coins), 30D (diamonds) or 30H (grudge coins)");
        if (word == "item")
            return Has("Medicine_Medicine", value) || Has("Equipment_Equipment", value) || Has("Chip_Chip", value)
                       ? ""
                       : wrong("item: none of the item tables has it");
        return Has(word, value) ? "" : wrong(Format("row of {0}", word));
    }

    static bool IsRange(std::string_view value) {
        const std::vector<std::string> ends = Split(value, ',');
        const auto low = ParseNumber<double>(ends.front());
        const auto high = ParseNumber<double>(ends.back());
        return ends.size() <= 2 && low && high && *low <= *high;
    }

    static bool IsSection(std::string_view value) {
        if (!value.starts_with('[') || !value.ends_with(']')) return false;
        const std::vector<std::string> ends = Split(value.substr(1, value.size() - 2), ':');
        const auto upper = ParseNumber<double>(ends.front());
        const auto lower = ParseNumber<double>(ends.back());
        return ends.size() == 2 && upper && lower && *lower < *upper;
    }

    /// Reads a column of JSON as the game does, and has the record checked further.
    template <class Record, class Check>
    void CheckJson(std::string_view sheetName, std::string_view column, Check check) {
        const SourceSheet& sheet = Sheet(sheetName);
        for (const Row& row : sheet.rows) {
            const std::string& cell = row.cells[sheet.ColumnAt(column)];
            if (cell.empty()) continue;
            try {
                const StrictReading strict;
                Record record;
                FromJson(cell, record);
                const std::string problem = check(record);
                if (!problem.empty()) Tell(sheet, row, column, problem);
            } catch (const JsonError& error) {
                Tell(sheet, row, column, error.what());
            }
        }
    }

    void CheckMonsters() {
        const SourceSheet& monsters = Sheet("Monster_Monster");
        for (const Row& row : monsters.rows) {
            const auto cell = [&](std::string_view column) { return row.cells[monsters.ColumnAt(column)]; };
            const auto number = [&](std::string_view column) { return ParseNumber<double>(cell(column)).value_or(0); };
            if (cell("MustDropItem").empty() && cell("OptionalDropItem").empty())
                Tell(monsters, row, "MustDropItem", "without a drop rule it gives neither experience nor coins");
            if (!(number("ShiningTick") < number("MoveTick") && number("MoveTick") < number("MonsterAttackTick")))
                Tell(monsters, row, "ShiningTick", "the three ticks of an attack have to rise");
        }
        CheckJson<BattleBehaviour>("Monster_Monster", "BattleBehaviour", [this](const BattleBehaviour& behaviour) {
            for (const IDProbabilityPair& skill : behaviour.Skill.List)
                if (!Has("Skill_Monster", std::to_string(skill.ID)))
                    return Format("{0} is no row of Skill_Monster", skill.ID);
            for (const IDProbabilityPair& item : behaviour.Prop.List)
                if (!Has("Medicine_Medicine", std::to_string(item.ID)))
                    return Format("{0} is no row of Medicine_Medicine", item.ID);
            return std::string();
        });
        using Counters = std::vector<PWithElementCounterInfo>;
        CheckJson<Counters>("Monster_Monster", "ElementCounter", [](const Counters& counters) {
            return std::string(counters.empty() ? "it needs one set of reactions or more" : "");
        });
    }

    struct SkillChoice {
        float P = 0;
        int ID = 0;
        std::string Element;
        FIELDS(SkillChoice, P, ID, Element)
    };

    void CheckWeaponSkills() {
        using Slots = std::vector<std::vector<SkillChoice>>;
        CheckJson<Slots>("Equipment_Equipment", "Skills", [this](const Slots& slots) {
            for (const auto& slot : slots)
                for (const SkillChoice& skill : slot)
                    if (!Has("Skill_Skill", std::to_string(skill.ID)))
                        return Format("{0} is no row of Skill_Skill", skill.ID);
            return std::string();
        });
    }

    void CheckTalents() {
        const SourceSheet& talents = Sheet("Talent_Talent");
        const auto commas = [&](const Row& row, std::string_view column) {
            return std::ranges::count(row.cells[talents.ColumnAt(column)], ',');
        };
        for (const Row& row : talents.rows)
            for (const std::string_view profession :
                 {"Balancer", "Attacker", "Defender", "Indignant", "Luckydog", "Collector"})
                if (commas(row, profession) != commas(row, "TalentPointNum") + 1)
                    Tell(talents, row, profession, "it needs a value for level 0 and one for each in TalentPointNum");
    }

    void CheckSpecialities() {
        constexpr std::string_view kDetails[] = {"PoliceSkill_Police", "PrisonBreakerProfessor_PrisonBreakerProfessor",
                                                 "Doctor_Doctor", "Mathematician_Mathematician"};
        const SourceSheet& specialities = Sheet("SpecificSkill_SpecificSkill");
        for (const Row& row : specialities.rows) {
            const auto cell = [&](std::string_view column) { return row.cells[specialities.ColumnAt(column)]; };
            const unsigned kind = ParseNumber<unsigned>(cell("SpecialSkillmappingType")).value_or(0);
            if (kind >= std::size(kDetails))
                Tell(specialities, row, "SpecialSkillmappingType", "there is no such kind; it goes from 0 to 3");
            else if (!Has(kDetails[kind], cell("MappingID")))
                Tell(specialities, row, "MappingID", Format("{0} is no row of {1}", cell("MappingID"), kDetails[kind]));
        }
    }

    void CheckAchievements() {
        const SourceSheet& achievements = Sheet("Achievement_Achievement");
        for (const Row& row : achievements.rows)
            if (row.cells[0] != row.cells[achievements.ColumnAt("ConditionID")])
                Tell(achievements, row, "ConditionID",
                     "it has to be the achievement's own ID, so that it can be a task");
    }

    void CheckBuffIcons() {
        const SourceSheet& icons = Sheet("Buff_Icon");
        for (std::size_t i = 0; i < icons.rows.size(); ++i) {
            if (!icons.Find(std::to_string(i)))
                problems_.Add(
                    Format("{0}: the IDs have to run from 0 without a gap; {1} is missing", icons.table.file, i));
            if (!EnumValue<BuffInfoName>(icons.rows[i].cells[icons.ColumnAt("Name")]))
                Tell(icons, icons.rows[i], "Name", "there is no such buff");
        }
    }

    void CheckSteps() {
        const SourceSheet& steps = Sheet("Tutorial_BattleGuide");
        for (const Row& row : steps.rows) {
            const bool last = row.cells[steps.ColumnAt("IsEndCondition")] == "1";
            if (!last && !steps.Find(row.cells[steps.ColumnAt("NextGuideID")]))
                Tell(steps, row, "NextGuideID", "a step that is not the last needs a next one");
        }
    }

    void CheckEndOfStrengthening() {
        const SourceSheet& steps = Sheet("Equipment_Strengthen");
        if (const Row* beyond = steps.Find("19"))
            Tell(steps, *beyond, "ID", "an orange piece with three steps is finished, so this row must not be there");
    }

    const SourceSheets& sheets_;
    engine::Problems& problems_;
};

} // namespace

void CheckRules(const SourceSheets& sheets, engine::Problems& problems) {
    Checker(sheets, problems).CheckAll();
}

} // namespace game
