/*
 * Checks the text file line by line, then as a whole. CheckTexts hands each line to FindMistake,
 * which fills in the cells and returns the first mistake it meets, or an empty text. Lines without
 * a mistake go into a map by key, and the checks of fixed keys and captions work on that map.
 */
#include "game/compiler/TextRules.h"

#include "engine/base/Text.h"
#include "game/designdata/Localization.h"

#include <array>
#include <map>
#include <set>

// A text table has one line for each text: its key, a note, then the text in three languages.

namespace game {
namespace {

// The values serve as indexes, so their order is that of the cells in a line. CellCount has to
// stay last, since it sizes Line.
enum Cell { Key, Note, English, Simplified, Traditional, CellCount };
using Line = std::array<std::string, CellCount>;

constexpr std::string_view kFixedKeys[] = {
#define TEXT_KEY(key) #key,
#include "game/designdata/TextKeys.inc"
};

/// One button shows these captions in turn and picks its action by the caption, so their texts must differ.
constexpr std::string_view kCaptions[] = {"TEXT_USE", "TEXT_TAKEOFF", "TEXT_PURIFY", "TEXT_STRENGTHEN", "TEXT_REFINE"};

/// Returns the placeholders in a text: {0}, {1} and so on.
std::set<std::string> PlaceholdersIn(std::string_view text) {
    // In a set, order and repeats don't count: "{1} of {0}, {0}" gives {0} and {1}.
    std::set<std::string> places;
    for (std::size_t open = text.find('{'); open != text.npos; open = text.find('{', open + 1))
        places.emplace(text.substr(open, text.find('}', open) - open + 1));
    return places;
}

std::string FindMistake(std::string_view line, Line& into) {
    if (line.ends_with('\r')) return "it ends in a carriage return; save the file with plain line ends";
    const std::vector<std::string> cells = LocalizationMgr::CellsOf(line);
    if (cells.size() != CellCount)
        return Format("it has {0} cells instead of 5; a text with commas stands in double quotes", cells.size());
    for (std::size_t i = 0; i < CellCount; ++i) {
        if (cells[i].find('"') != std::string::npos) return "write “” or 「」 instead of plain quotation marks";
        if (i != Note && cells[i].empty()) return "a cell is empty";
        into[i] = cells[i];
    }
    // The note is the reference. If it names {0}, a language without {0} or with an extra {1} is
    // refused; an empty note allows no placeholders.
    for (const Cell language : {English, Simplified, Traditional})
        if (PlaceholdersIn(into[language]) != PlaceholdersIn(into[Note]))
            return "the note and the three languages have to name the same values, as in {0}";
    return "";
}

} // namespace

void CheckTexts(const std::string& file, std::string_view texts, engine::Problems& problems) {
    std::map<std::string, Line, std::less<>> lines;
    const std::vector<std::string> table = Split(texts, '\n');
    for (std::size_t i = 1; i < table.size(); ++i) {
        if (table[i].empty()) continue;
        Line line;
        std::string mistake = FindMistake(table[i], line);
        // A line with a mistake stays out of the map, so a fixed key on it is reported as missing
        // too. Of two lines with the same key, the first stays.
        if (mistake.empty() && !lines.emplace(line[Key], line).second) mistake = "this key stands twice";
        if (!mistake.empty()) problems.Add(Format("{0}:{1}: {2}", file, i + 1, mistake));
    }

    for (const std::string_view key : kFixedKeys)
        if (!lines.contains(key)) problems.Add(Format("{0}: the text {1} is missing", file, key));
    for (const Cell language : {English, Simplified, Traditional}) {
        // Each language gets a new set, so captions may coincide between languages. A caption that
        // isn't in the map is passed over.
        std::set<std::string> captions;
        for (const std::string_view key : kCaptions)
            if (const auto line = lines.find(key);
                line != lines.end() && !captions.insert(line->second[language]).second)
                problems.Add(Format("{0}: {1} needs a text of its own, since the button does what it says", file, key));
    }
}

} // namespace game
