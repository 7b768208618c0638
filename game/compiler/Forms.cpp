/*
 * Compares structured cells with patterns and reports the ones that don't fit. CheckForms walks
 * through kForms and hands each entry to CheckForm, which goes down one column of one sheet.
 * Mismatch then moves along the pattern and the cell together, and CheckWord judges one value at a
 * time, by a rule of its own or by looking for a row in another sheet. An empty string means "no
 * problem" all the way up, and the first text that isn't empty ends the check of that cell.
 */
#include "game/compiler/Forms.h"

#include "engine/base/Text.h"
#include "game/designdata/Localization.h"

#include <algorithm>

namespace game {
namespace {

// A form is the pattern that a cell must match. It consists of words and the separators : , and | between them; "..."
// at the end allows more values. A word is either a sheet's name, which matches any key of that sheet, or one of the
// words in CheckWord. In a list column the commas separate the numbers.

struct Form {
    // An entry without a fourth value keeps the line break as its "none", which an ordinary cell
    // doesn't equal, so the form is compulsory there. An entry with "" accepts an empty cell, and
    // one with "0" or "-1" accepts that number although no row may have it as a key.
    std::string_view sheet;
    std::string_view column;
    std::string_view form;
    /// A text that is accepted in place of the form, and means "no value".
    std::string_view none = "\n";
};

// Columns that aren't listed here aren't checked by CheckForms. Problems come out in the order of
// this table, then in the order of the rows.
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

class FormChecker {
public:
    FormChecker(const SourceSheets& sheets, engine::Problems& problems) : sheets_(sheets), problems_(problems) {}

    void CheckForm(const Form& form) {
        const SourceSheet& sheet = sheets_.at(form.sheet);
        // The column is looked up once, as its place is the same in all rows of the sheet.
        const int column = sheet.ColumnAt(form.column);
        for (const SourceSheet::Row& row : sheet.rows) {
            std::string_view cell = row.cells[column];
            // A list of integers may be written in brackets, and "[0,1,1]" has to become "0,1,1"
            // before the commas can separate its numbers. The column's type is tested as well
            // because IsSection needs the brackets of a cell such as "[0.5:0.2]".
            if (cell.starts_with('[') && sheet.columns[column].type == ColumnType::IntList)
                cell = cell.substr(1, cell.size() - 2);
            // This comes after the brackets are dropped, so in a list of integers "[-1]" means "no
            // value" just as "-1" does.
            if (cell == form.none) continue;
            const std::string problem = Mismatch(form.form, cell);
            if (!problem.empty()) problems_.Add(sheet.Place(row, form.column) + problem);
        }
    }

private:
    /// Returns why a text doesn't match its form, or an empty text if it does.
    std::string Mismatch(std::string_view form, std::string_view text) const {
        // Take the form "attribute:range|..." and the text "1:3,5|2:4". The colon ends the word
        // attribute, so it gets "1". The bar ends range, so it gets "3,5" with its comma. The
        // "..." behind the bar sends the form back to its start for "2:4", where range finds no
        // further bar, gets "4", and the text is accepted.
        std::size_t inForm = 0;
        while (true) {
            const std::size_t wordEnd = form.find_first_of(":,|", inForm);
            const bool last = wordEnd == std::string_view::npos;
            // A value ends at the separator that the form expects next, and other separators stay
            // inside it. The last word has none and takes all the remaining text, so surplus
            // values are judged as part of it.
            const std::size_t valueEnd = last ? wordEnd : text.find(form[wordEnd]);
            const std::string problem = CheckWord(form.substr(inForm, wordEnd - inForm), text.substr(0, valueEnd));
            if (!problem.empty()) return problem;

            const std::string_view rest = last ? std::string_view() : form.substr(wordEnd + 1);
            // The text may end only after the last word or where a repetition could begin. For
            // "item,percent,..." the text "5,30" is complete, but "5,30,6" stops at an item
            // without its percentage and is reported.
            if (valueEnd == std::string_view::npos)
                return last || rest == "..." ? "" : Format("it ends too early; the form is {0}", form);
            // Each turn removes at least the separator, so the loop ends even though the form
            // repeats. After a trailing separator an empty value is left, which the next word
            // still has to accept.
            text.remove_prefix(valueEnd + 1);
            // Going back to 0 here also keeps "..." itself from reaching CheckWord, which would
            // take it for the name of a sheet.
            inForm = rest == "..." ? 0 : wordEnd + 1;
        }
    }

    std::string CheckWord(std::string_view word, std::string_view value) const {
        // Both are empty if the value is no such number, so the rules below test them before they
        // read them.
        const auto whole = ParseNumber<int>(value);
        const auto number = ParseNumber<double>(value);
        const auto wrong = [&](std::string_view expected) { return Format("\"{0}\" is no {1}", value, expected); };

        if (word == "count") return whole && *whole > 0 ? "" : wrong("count above 0");
        if (word == "percent") return whole && *whole >= 0 && *whole <= 100 ? "" : wrong("percentage from 0 to 100");
        if (word == "chance") return number && *number >= 0 && *number <= 1 ? "" : wrong("chance from 0 to 1");
        // Compared as text, so "01" is refused although it is a number.
        if (word == "key") return value == "0" || value == "1" ? "" : wrong("key (0 punch, 1 kick)");
        if (word == "attribute") return whole && *whole >= 1 && *whole <= 14 ? "" : wrong("attribute from 1 to 14");
        if (word == "name")
            return !Trim(value).empty() && Trim(value) == value ? "" : wrong("name without blanks around");
        // This word asks LocalizationMgr instead of the sheets, and refuses a key whose text comes
        // back empty.
        if (word == "term") return !LocalizationMgr::Get(value).empty() ? "" : wrong("key of a text");
        if (word == "range") return IsRange(value) ? "" : wrong("range, as in 3,5");
        if (word == "section") return IsSection(value) ? "" : wrong("section of HP, as in [0.5:0.2]");
        // The size is tested first because back() must not be called on an empty value. In "30C"
        // the last letter is the currency and "30" has to be a whole number; a lone "C" is
        // refused.
        if (word == "price")
            return value.size() > 1 && std::string_view("CDH").find(value.back()) != std::string_view::npos &&
                           ParseNumber<int>(value.substr(0, value.size() - 1))
                       ? ""
                       : wrong("price, as in 30C (coins), 30D (diamonds) or 30H (grudge coins)");
        // A row in any one of the three tables is enough.
        if (word == "item")
            return Has("Medicine_Medicine", value) || Has("Equipment_Equipment", value) || Has("Chip_Chip", value)
                       ? ""
                       : wrong("item: none of the item tables has it");
        // Any word without a rule above is taken for a sheet's name, so a new word needs its rule
        // before this line.
        return Has(word, value) ? "" : wrong(Format("row of {0}", word));
    }

    static bool IsRange(std::string_view value) {
        // A single number is a range too: for "4" the front and the back are the same part, and 4
        // <= 4 holds. "5,3" fails because it falls, "1,2,3" because it has three parts.
        const std::vector<std::string> ends = Split(value, ',');
        const auto low = ParseNumber<double>(ends.front());
        const auto high = ParseNumber<double>(ends.back());
        return ends.size() <= 2 && low && high && *low <= *high;
    }

    static bool IsSection(std::string_view value) {
        if (!value.starts_with('[') || !value.ends_with(']')) return false;
        // The higher bound comes first: "[0.5:0.2]" passes, "[0.2:0.5]" and "[0.5:0.5]" don't.
        // Unlike in IsRange, a single number is refused, by the count of the parts.
        const std::vector<std::string> ends = Split(value.substr(1, value.size() - 2), ':');
        const auto upper = ParseNumber<double>(ends.front());
        const auto lower = ParseNumber<double>(ends.back());
        return ends.size() == 2 && upper && lower && *lower < *upper;
    }

    // Tells only whether the row exists; what it contains is up to the entries of its own sheet.
    bool Has(std::string_view sheet, std::string_view key) const { return sheets_.at(sheet).Find(key); }

    const SourceSheets& sheets_;
    engine::Problems& problems_;
};

} // namespace

void CheckForms(const SourceSheets& sheets, engine::Problems& problems) {
    FormChecker checker(sheets, problems);
    for (const Form& form : kForms) checker.CheckForm(form);
}

} // namespace game
