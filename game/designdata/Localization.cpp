#include "game/designdata/Localization.h"

#include "engine/base/Device.h"
#include "engine/base/Text.h"
#include "engine/resources/TextResource.h"
#include "game/records/GlobalDefinition.h"

#include <algorithm>
#include <array>
#include <unordered_map>

// The table has a header, then one term a line: the term, a note, and the English, simplified and traditional text,
// separated by commas. A text with commas is put in double quotes, and \n is a line break. A line with too few cells is
// skipped. If a term occurs twice, the later line wins.

namespace game {
namespace {

struct Hash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

using Texts = std::array<std::string, 3>;

std::unordered_map<std::string, Texts, Hash, std::equal_to<>> texts;
Language currentLanguage = Language::English;

std::string WithLineBreaks(std::string_view text) {
    std::string result(text);
    for (std::size_t at = 0; (at = result.find("\\n", at)) != std::string::npos; ++at) result.replace(at, 2, 1, '\n');
    return result;
}

std::string Unquoted(const std::string& cell) {
    const bool quoted = cell.size() >= 2 && cell.front() == '"' && cell.back() == '"';
    return quoted ? cell.substr(1, cell.size() - 2) : cell;
}

} // namespace

bool LocalizationMgr::Load() {
    const auto table = Resources::Load<std::string>(Path_Localization);
    if (!table) return false;
    Read(*table);
    return true;
}

void LocalizationMgr::Read(std::string_view table) {
    texts.clear();
    const std::vector<std::string> lines = Split(table, '\n');
    for (std::size_t i = 1; i < lines.size(); ++i) {
        const std::vector<std::string> cells = CellsOf(lines[i]);
        if (cells.size() >= 5) texts[cells[0]] = {cells[2], cells[3], cells[4]};
    }
}

// The line is split at all commas, and the pieces of a quoted cell are put together again. A quoted cell
// that is never closed is dropped, unless only its last piece opened it.
std::vector<std::string> LocalizationMgr::CellsOf(std::string_view line) {
    const std::vector<std::string> pieces = Split(WithLineBreaks(line), ',');
    std::vector<std::string> cells;
    const auto add = [&cells](const std::string& cell) { cells.push_back(Trim(Unquoted(cell))); };
    std::string open;
    bool isOpen = false;
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const bool turns = CharCount(pieces[i], '"') % 2 == 1;
        if (isOpen) {
            open += "," + pieces[i];
            if (turns) add(open);
            isOpen = !turns;
        } else if (turns && i + 1 < pieces.size()) {
            open = pieces[i];
            isOpen = true;
        } else {
            add(pieces[i]);
        }
    }
    return cells;
}

void LocalizationMgr::GetSystemLanguage() {
    currentLanguage = Device::SpeaksTraditionalChinese() ? Language::ChineseTraditional : Language::ChineseSimplified;
}

Language LocalizationMgr::CurrentLanguage() {
    return currentLanguage;
}
void LocalizationMgr::SetCurrentLanguage(Language language) {
    currentLanguage = language;
}

const std::string& LocalizationMgr::Get(std::string_view term) {
    static const std::string none;
    const auto found = texts.find(term);
    return found == texts.end() ? none : found->second[static_cast<std::size_t>(currentLanguage)];
}

int LocalizationMgr::CharCount(std::string_view text, char character) {
    return static_cast<int>(std::ranges::count(text, character));
}

} // namespace game
