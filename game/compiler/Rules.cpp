/*
 * Checks assumptions that span rows, columns and sheets. CheckRules first runs the checks for
 * forms, floors and events, then the Checker defined here, which covers required rows, monsters,
 * items, talents, achievements and tutorials. The Checker only reads the sheets and adds each
 * violation to the shared list of problems, then goes on, so that one run shows as many as
 * possible. Columns of JSON go through CheckJson, whose callbacks return a message, or an empty
 * text if the record is fine.
 */
#include "game/compiler/Rules.h"

#include "engine/base/Text.h"
#include "game/compiler/EventRules.h"
#include "game/compiler/FloorRules.h"
#include "game/compiler/Forms.h"
#include "game/records/Battle.h"

#include <algorithm>

namespace game {
namespace {

// Rows that the game reads without checking that they exist

struct RequiredRows {
    std::string_view sheet;
    /// Keys and ranges of keys, separated by blanks.
    std::string_view keys;
};

// Adding an entry makes the build demand those rows. The sheet itself must exist, because it is
// looked up with at().
constexpr RequiredRows kNeeded[] = {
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

/// Returns whether the buff has a visible effect that finishes. The battle waits for that, and would hang without one.
bool Ends(const BuffInfo& buff) {
    using enum BuffInfoName;
    // These ranges rely on the order of the enumerators in BuffInfoName. Moving one, or inserting
    // one inside a range, changes which buffs pass.
    const bool isBehaviour = buff.Name >= Forget && buff.Name <= Grudge;
    const bool isValue = buff.Name <= ArmorPenetrationIncrease ||
                         (buff.Name >= TimeBarSpeedDecrease && buff.Name <= ArmorPenetrationDecrease);
    switch (buff.Type) {
    case BuffInfoType::Escape:
    case BuffInfoType::Clear:
        return true;
    case BuffInfoType::BehaviourChangeBuff:
        return isBehaviour;
    case BuffInfoType::ElementChangeBuff:
        // A change of element is refused whatever its name.
        return false;
    case BuffInfoType::ValueChangeBuff:
        // Only changes of a value need the closer look below.
        break;
    }
    // Whether the rounds of the one who has the buff are counted, alone or with the other side's.
    const bool countsOwnRounds = buff.CountOnTurn == CountOnTurnType::SELF || buff.CountOnTurn == CountOnTurnType::BOTH;
    if (buff.Name == HPIncrease || buff.Name == HPDecrease)
        return (buff.Name == HPIncrease) == (buff.Delta >= 0) && (!buff.ShowIcon || countsOwnRounds);
    // The other names have to lie in the two ranges of values above, and must not count by the
    // player's attacks.
    return isValue && buff.CountOnTurn != CountOnTurnType::PlayerAttack;
}

/// Returns a message for the first unknown word of a buff, or an empty text. The game would silently use a default.
std::string FindMistake(const BuffInfoInfo& words) {
    const auto unknown = [](const char* what, const std::optional<std::string>& word) {
        return Format("\"{0}\" is no {1}", word, what);
    };
    // Type, Name and NumLimitType are looked up even if they are absent, then as an empty text.
    // EffectType may be left out, and CountOnTurn matters only together with ShowIcon.
    if (!EnumValue<BuffInfoType>(words.Type.value_or(""))) return unknown("type of buff", words.Type);
    if (!EnumValue<BuffInfoName>(words.Name.value_or(""))) return unknown("name of a buff", words.Name);
    if (!EnumValue<TalentType>(words.NumLimitType.value_or(""))) return unknown("talent", words.NumLimitType);
    const std::string effect = words.EffectType.value_or("");
    // A word that converts to NONE counts as unknown, so a buff without effect leaves the word
    // out.
    if (!effect.empty() && BuffInfoInfo::ConvertEffectType(effect) == SkillOrPropEffectType::NONE)
        return unknown("effect", words.EffectType);
    constexpr std::string_view kCounts[] = {"Self", "Enemy", "Both", "PlayerAttack"};
    if (words.ShowIcon && std::ranges::find(kCounts, words.CountOnTurn.value_or("")) == std::end(kCounts))
        return unknown("side whose rounds count", words.CountOnTurn);
    // This comes last because ToBuffInfo would turn an unknown word into a default, and Ends would
    // then judge a buff that nobody wrote.
    return Ends(words.ToBuffInfo(0)) ? "" : "the battle would wait for this buff without end";
}

constexpr std::string_view kDespairKills =
    "it can't bring despair as well as burn or freeze; together they kill the player at once";

class Checker {
public:
    Checker(const SourceSheets& sheets, engine::Problems& problems) : sheets_(sheets), problems_(problems) {}

    // No check depends on the result of another, so their order affects no more than the order of
    // the messages.
    void CheckAll() {
        for (const RequiredRows& needed : kNeeded) CheckRequiredRows(needed);
        CheckMonsters();
        CheckHaterItems();
        CheckWeaponSkills();
        CheckTalents();
        CheckSpecialities();
        CheckAchievements();
        CheckBuffIcons();
        CheckItemPictures();
        CheckSteps();
        CheckEndOfStrengthening();
        CheckRefining();
        CheckJson<BuffInfoInfo>("Medicine_Medicine", "Usage", FindMistake);
    }

private:
    using Row = SourceSheet::Row;

    // Throws std::out_of_range if the sheet is unknown, so each name used in this class must be a
    // key of the map.
    const SourceSheet& Sheet(std::string_view name) const { return sheets_.at(name); }
    // Keys are compared as text: a row "07" is not found as "7".
    bool Has(std::string_view sheet, std::string_view key) const { return Sheet(sheet).Find(key); }

    void Report(const SourceSheet& sheet, const Row& row, std::string_view column, std::string_view problem) {
        problems_.Add(sheet.Place(row, column) + std::string(problem));
    }

    void CheckRequiredRows(const RequiredRows& needed) {
        const auto need = [&](std::string_view key) {
            if (!Has(needed.sheet, key))
                problems_.Add(Format("{0}: the row {1} is missing; the game can't do without it",
                                     Sheet(needed.sheet).table.file, key));
        };
        for (const std::string& keys : Split(needed.keys, ' ')) {
            // A range includes both ends, and may be negative: "-12..-1" is cut into "-12" and
            // "-1" and asks for twelve rows. A part without dots, such as COIN, is taken as a key
            // and never converted to a number.
            const std::size_t dots = keys.find("..");
            if (dots == std::string::npos) {
                need(keys);
                continue;
            }
            const int last = std::stoi(keys.substr(dots + 2));
            for (int key = std::stoi(keys.substr(0, dots)); key <= last; ++key) need(std::to_string(key));
        }
    }

    /// Parses a column of JSON as the game does, but strictly, and reports what `check` returns for each record.
    template <class Record, class Check>
    void CheckJson(std::string_view sheetName, std::string_view column, Check check) {
        const SourceSheet& sheet = Sheet(sheetName);
        for (const Row& row : sheet.rows) {
            const std::string& cell = sheet.Cell(row, column);
            // An empty cell is no error here; a column that must not be empty needs a check of its
            // own.
            if (cell.empty()) continue;
            try {
                // Lives until the end of the try block, so it covers the parsing below and is gone
                // before the next row, even if FromJson throws.
                const StrictReading strict;
                Record record;
                FromJson(cell, record);
                const std::string problem = check(record);
                if (!problem.empty()) Report(sheet, row, column, problem);
            } catch (const JsonError& error) {
                Report(sheet, row, column, error.what());
            }
        }
    }

    void CheckMonsters() {
        const SourceSheet& monsters = Sheet("Monster_Monster");
        for (const Row& row : monsters.rows) {
            const auto cell = [&](std::string_view column) { return monsters.Cell(row, column); };
            // A cell that is no number counts as 0, so a missing tick breaks the order below and
            // gets reported.
            const auto number = [&](std::string_view column) { return ParseNumber<double>(cell(column)).value_or(0); };
            if (cell("MustDropItem").empty() && cell("OptionalDropItem").empty())
                Report(monsters, row, "MustDropItem", "without a drop rule it gives neither experience nor coins");
            // Equal ticks fail as well: 0.2, 0.5 and 0.8 pass, 0.5, 0.5 and 0.8 don't.
            if (!(number("ShiningTick") < number("MoveTick") && number("MoveTick") < number("MonsterAttackTick")))
                Report(monsters, row, "ShiningTick", "the three ticks of an attack have to rise");
        }
        CheckJson<BattleBehaviour>("Monster_Monster", "BattleBehaviour", [this](const BattleBehaviour& behaviour) {
            // Only the first unknown ID of a monster is reported. The next one shows up once that
            // is corrected.
            for (const IDProbabilityPair& skill : behaviour.Skill.List)
                if (!Has("Skill_Monster", std::to_string(skill.ID)))
                    return Format("{0} is no row of Skill_Monster", skill.ID);
            for (const IDProbabilityPair& item : behaviour.Prop.List)
                if (!Has("Medicine_Medicine", std::to_string(item.ID)))
                    return Format("{0} is no row of Medicine_Medicine", item.ID);
            // Each buff is searched for in the whole list, so it also counts when one item brings
            // Despair and another one Burn.
            const auto lays = [&](std::string_view buff) {
                return std::ranges::any_of(behaviour.Prop.List, [&](const IDProbabilityPair& item) {
                    return Lays(std::to_string(item.ID), buff);
                });
            };
            return std::string(lays("Despair") && (lays("Burn") || lays("Freeze")) ? kDespairKills : "");
        });
        using Counters = std::vector<PWithElementCounterInfo>;
        CheckJson<Counters>("Monster_Monster", "ElementCounter", [](const Counters& counters) {
            for (const auto& [chance, elements] : counters)
                for (const std::string& word : {elements.Ice, elements.Fire, elements.Wind, elements.Electric})
                    if (!word.empty() && !EnumValue<ElementCounterType>(word))
                        return Format("\"{0}\" is neither Weak nor Bounce nor Absorb", word);
            // This is for a list without entries; an empty cell doesn't get here, because
            // CheckJson skips it.
            return std::string(counters.empty() ? "it needs one set of reactions or more" : "");
        });
    }

    /// Any hater can burn and freeze with its weapon.
    void CheckHaterItems() {
        const SourceSheet& items = Sheet("Medicine_Hater");
        for (const Row& row : items.rows)
            if (Lays(items.Cell(row, "MedicineID"), "Despair")) Report(items, row, "MedicineID", kDespairKills);
    }

    /// Returns whether the item lays that buff. A cure names the same buff, but has another type.
    bool Lays(std::string_view itemID, std::string_view buff) const {
        // Reads the text table instead of the compiled row, which has only the whole "Usage" as
        // JSON. There the members are columns of their own, and the row's line leads back to them.
        const TextTable& items = Sheet("Medicine_Medicine").table;
        const Row* item = Sheet("Medicine_Medicine").Find(itemID);
        // An unknown item lays nothing. CheckMonsters reports unknown IDs in a monster's list
        // before it asks.
        return item && items.Cell(*item->line, items.ColumnAt("Usage.Type")) == "BehaviourChangeBuff" &&
               items.Cell(*item->line, items.ColumnAt("Usage.Name")) == buff;
    }

    // One candidate for a slot, as the JSON in "Skills" describes it. Of the three members, only
    // the ID is compared with another sheet.
    struct SkillChoice {
        float P = 0;
        int ID = 0;
        std::string Element;
        FIELDS(SkillChoice, P, ID, Element)
    };

    void CheckWeaponSkills() {
        using Slots = std::vector<std::vector<SkillChoice>>;
        // The outer list holds the slots in order, the inner one the skills of which a slot gets
        // one. The short form "101|102,103 Fire" has two slots, and each of the three IDs has to
        // be a row of Skill_Skill.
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
            // A list with n commas has n + 1 values. If TalentPointNum is "1,2,3", with two
            // commas, each profession needs three commas and thus four values, like "0,5,10,15".
            return std::ranges::count(talents.Cell(row, column), ',');
        };
        for (const Row& row : talents.rows)
            for (const std::string_view profession :
                 {"Balancer", "Attacker", "Defender", "Indignant", "Luckydog", "Collector"})
                if (commas(row, profession) != commas(row, "TalentPointNum") + 1)
                    Report(talents, row, profession, "it needs a value for level 0 and one for each in TalentPointNum");
    }

    void CheckSpecialities() {
        // The index is the number in SpecialSkillmappingType, so the order must stay: kind 2 with
        // a MappingID of 7 needs the row 7 of Doctor_Doctor.
        constexpr std::string_view kDetails[] = {"PoliceSkill_Police", "PrisonBreakerProfessor_PrisonBreakerProfessor",
                                                 "Doctor_Doctor", "Mathematician_Mathematician"};
        const SourceSheet& specialities = Sheet("SpecificSkill_SpecificSkill");
        for (const Row& row : specialities.rows) {
            const auto cell = [&](std::string_view column) { return specialities.Cell(row, column); };
            // A cell that is no number counts as kind 0, and its MappingID is then looked up in
            // the first sheet.
            const unsigned kind = ParseNumber<unsigned>(cell("SpecialSkillmappingType")).value_or(0);
            // Has to come before the lookup, which uses the kind as an index.
            if (kind >= std::size(kDetails))
                Report(specialities, row, "SpecialSkillmappingType", "there is no such kind; it goes from 0 to 3");
            else if (!Has(kDetails[kind], cell("MappingID")))
                Report(specialities, row, "MappingID",
                       Format("{0} is no row of {1}", cell("MappingID"), kDetails[kind]));
        }
    }

    void CheckAchievements() {
        const SourceSheet& achievements = Sheet("Achievement_Achievement");
        for (const Row& row : achievements.rows)
            if (row.cells[0] != achievements.Cell(row, "ConditionID"))
                Report(achievements, row, "ConditionID",
                       "it has to be the achievement's own ID, so that it can be a task");
    }

    void CheckBuffIcons() {
        const SourceSheet& icons = Sheet("Buff_Icon");
        // Here i is both an expected ID and a position. With the IDs 0, 1 and 3 there are three
        // rows, so 0, 1 and 2 are expected, and 2 is reported. The rows themselves may stand in
        // any order.
        for (std::size_t i = 0; i < icons.rows.size(); ++i) {
            if (!icons.Find(std::to_string(i)))
                problems_.Add(
                    Format("{0}: the IDs have to run from 0 without a gap; {1} is missing", icons.table.file, i));
            if (!EnumValue<BuffInfoName>(icons.Cell(icons.rows[i], "Name")))
                Report(icons, icons.rows[i], "Name", "there is no such buff");
        }
    }

    /// Players tell items apart by their pictures, so no two may share one.
    void CheckItemPictures() {
        constexpr std::pair<std::string_view, std::string_view> kPictures[] = {{"Equipment_Equipment", "MalePath"},
                                                                               {"Equipment_Equipment", "FemalePath"},
                                                                               {"Medicine_Medicine", "Path"},
                                                                               {"Chip_Chip", "Path"}};
        // One map serves all four columns, so a medicine that shares its picture with a chip is
        // found too.
        std::map<std::string, std::string> itemByPicture;
        for (const auto& [name, column] : kPictures) {
            const SourceSheet& items = Sheet(name);
            for (const Row& row : items.rows) {
                // emplace leaves an existing entry alone, so `first` is the ID of the item that
                // had the picture first.
                const std::string& first = itemByPicture.emplace(items.Cell(row, column), row.cells[0]).first->second;
                // The same ID is no conflict: a piece of equipment may look alike for men and
                // women.
                if (first != row.cells[0])
                    Report(items, row, column, Format("item {0} has this picture too; draw a variant", first));
            }
        }
    }

    void CheckSteps() {
        const SourceSheet& steps = Sheet("Tutorial_BattleGuide");
        for (const Row& row : steps.rows) {
            // Any text but "1" means that the step is not the last, and its NextGuideID must then
            // be a row of this sheet.
            const bool last = steps.Cell(row, "IsEndCondition") == "1";
            if (!last && !steps.Find(steps.Cell(row, "NextGuideID")))
                Report(steps, row, "NextGuideID", "a step that is not the last needs a next one");
        }
        const SourceSheet& things = Sheet("Item_Item");
        for (const Row& row : things.rows)
            if (things.Cell(row, "MandatoryGuideID") != "-1" && Has("Dialog_Dialog", things.Cell(row, "DialogID")))
                Report(things, row, "DialogID",
                       "a prop that starts a guide can't have a dialog, which would hide the target");
    }

    void CheckEndOfStrengthening() {
        const SourceSheet& steps = Sheet("Equipment_Strengthen");
        // kNeeded demands the rows 0 to 18, so together the two checks make 18 the last step.
        if (const Row* beyond = steps.Find("19"))
            Report(steps, *beyond, "ID", "an orange piece with three steps is finished, so this row must not be there");
    }

    /// Blue equipment keeps its first wash attribute when it is refined, purple two and orange three. A roll without
    /// more than those would take the stones and change nothing.
    void CheckRefining() {
        constexpr std::string_view kTerms = "WashAttrTerms";
        const SourceSheet& pools = Sheet("Equipment_RefineNewAttr");
        for (const Row& row : pools.rows) {
            // The ID of the row is the quality: 2, 3 and 4 keep 1, 2 and 3 attributes, while 0 and
            // 1 keep none.
            const int kept = std::max(0, ParseNumber<int>(row.cells[0]).value_or(0) - 1);
            for (const Column& terms : pools.columns) {
                const std::string_view column = terms.name;
                if (!column.ends_with(kTerms)) continue;
                // The name without the suffix is the column with the pool. Each column of terms
                // needs such a partner, because Cell uses the result of ColumnAt as an index, and
                // that is -1 for an unknown name.
                const std::string& pool = pools.Cell(row, column.substr(0, column.size() - kTerms.size()));
                // Starts with the size of the pool, so a pool that is too small is caught as well:
                // with three entries and the terms "4:100", fewest is 3, which isn't enough for
                // quality 4.
                int fewest = int(std::ranges::count(pool, '|')) + 1, percent = 0;
                for (const std::string& term : Split(pools.Cell(row, column), ',')) {
                    // A term is a number of attributes and its chance in percent. "2:40,3:60" with
                    // a pool of three gives fewest = 2 and percent = 100, which passes for quality
                    // 2, which keeps one, but not for quality 3, which keeps two.
                    const std::vector<std::string> parts = Split(term, ':');
                    fewest = std::min(fewest, ParseNumber<int>(parts.front()).value_or(0));
                    percent += ParseNumber<int>(parts.back()).value_or(0);
                }
                // A sum below 100 would leave rolls for which no number of attributes is given. An
                // empty cell has the sum 0 and is reported too.
                if (fewest <= kept || percent < 100)
                    Report(pools, row, column,
                           Format("this quality keeps {0}, so every roll needs more than that", kept));
            }
        }
    }

    const SourceSheets& sheets_;
    engine::Problems& problems_;
};

} // namespace

void CheckRules(const SourceSheets& sheets, engine::Problems& problems) {
    CheckForms(sheets, problems);
    CheckFloors(sheets, problems);
    CheckEvents(sheets, problems);
    Checker(sheets, problems).CheckAll();
}

} // namespace game
