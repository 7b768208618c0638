/*
 * Turns table cells into the JSON that structured members hold. HoldsJson tells which columns are
 * concerned, and CellToJson converts one cell. A cell is either YAML or a shorthand whose
 * separators depend on the member; the shorthands spread the chance evenly over the alternatives.
 */
#include "game/compiler/JsonCells.h"

#include "engine/base/Text.h"
#include "engine/compiler/Source.h"
#include "game/records/Engine.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace game {
namespace {

Json FromYaml(const std::string& text) {
    return ToJson(engine::Source::Parse(text, "here"));
}

/// Converts a skill with an optional element, such as "103 Fire", to one of `outOf` equally likely candidates.
Json ToCandidate(std::string_view text, std::size_t outOf) {
    // Trimming first lets a list have blanks after its commas, so the first blank left separates
    // the skill from its element. "103 Fire" out of two gives P 0.5, ID 103 and Element "Fire"; a
    // plain "103" gets no Element at all.
    const std::string trimmed = Trim(text);
    const std::size_t blank = trimmed.find(' ');
    const auto skill = ParseNumber<int>(trimmed.substr(0, blank));
    if (!skill) throw JsonError("\"" + trimmed + "\" is no skill, as in 103 or 103 Fire");
    Json candidate{{"P", 1.0 / double(outOf)}, {"ID", *skill}};
    if (blank != std::string::npos) candidate["Element"] = trimmed.substr(blank + 1);
    return candidate;
}

// Bars separate slots and commas the candidates for one slot: "103|104 Fire,105" gives two lists,
// the first with 103 at P 1, the second with 104 and 105 at P 0.5 each.
Json ToSkills(std::string_view cell) {
    Json slots = Json::array();
    for (const std::string& slot : Split(cell, '|')) {
        const std::vector<std::string> candidates = Split(slot, ',');
        Json list = Json::array();
        for (const std::string& candidate : candidates) list.push_back(ToCandidate(candidate, candidates.size()));
        slots.push_back(std::move(list));
    }
    return slots;
}

// Each alternative is written without braces and gets them here, so that "a: 1" is parsed as a
// mapping.
Json ToCounters(std::string_view cell) {
    const std::vector<std::string> alternatives = Split(cell, '|');
    Json list = Json::array();
    for (const std::string& alternative : alternatives)
        list.push_back({{"P", 1.0 / double(alternatives.size())}, {"Data", FromYaml("{" + alternative + "}")}});
    return list;
}

// Four IDs get P 0.25 each. An ID written twice gets two entries, each with its own share.
Json ToChances(std::string_view cell) {
    const std::vector<std::string> ids = Split(cell, '|');
    Json list = Json::array();
    for (const std::string& id : ids) list.push_back({{"ID", FromYaml(id)}, {"P", 1.0 / double(ids.size())}});
    return list;
}

} // namespace

bool HoldsJson(std::string_view sheet, std::string_view column) {
    constexpr std::pair<std::string_view, std::string_view> kColumns[] = {{"Monster_Monster", "BattleBehaviour"},
                                                                          {"Monster_Monster", "ElementCounter"},
                                                                          {"Medicine_Medicine", "Usage"},
                                                                          {"Equipment_Equipment", "Skills"}};
    // Sheet and column must both match, so a column of the same name in another sheet doesn't
    // count.
    return std::ranges::find(kColumns, std::pair(sheet, column)) != std::end(kColumns);
}

Json CellToJson(std::string_view member, const std::string& cell) {
    // This test comes first, so any member can be written out in full, for instance to give
    // candidates unequal chances.
    if (cell.starts_with('[') || cell.starts_with('{')) return FromYaml(cell);
    if (member == "Skills") return ToSkills(cell);
    if (member == "ElementCounter") return ToCounters(cell);
    if (member == "List") return ToChances(cell);
    return FromYaml(cell);
}

} // namespace game
