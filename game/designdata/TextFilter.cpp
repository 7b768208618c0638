/*
 * Looks for banned words as plain, case-sensitive substrings. ShouldFilt fills both lists from
 * their sheets when needed and stops at the first match.
 */
#include "game/designdata/TextFilter.h"

#include "engine/base/Text.h"
#include "game/designdata/rows/SystemRows.h"

namespace game {
namespace {

template <class Row> void LoadWords(std::vector<std::string>& words) {
    // A list that is still empty is tried again at the next call.
    if (!words.empty()) return;
    Row::Foreach([&words](int, const Row& row) { words.push_back(Trim(row.Name)); });
}

} // namespace

void TextFilter::LoadFilter() {
    LoadWords<TextFilter_TextReserved>(reservedStrings_);
    LoadWords<TextFilter_TextFilter>(filtedStrings_);
}

bool TextFilter::ShouldFilt(std::string_view text, std::string& word) {
    LoadFilter();
    // Reserved words are searched first, so they win if both lists match.
    for (const std::vector<std::string>* words : {&reservedStrings_, &filtedStrings_})
        for (const std::string& candidate : *words)
            if (text.find(candidate) != std::string_view::npos) {
                word = candidate;
                return true;
            }
    word.clear();
    return false;
}

} // namespace game
