/*
 * Checks which word TextFilter reports for a text: list order decides, not the place in the text,
 * and reserved words come before filter words.
 */
#include "game/designdata/TextFilter.h"

#include "game/designdata/rows/SystemRows.h"
#include "tests/items/Tables.h"

#include <gtest/gtest.h>

namespace game {
namespace {

template <class Row> std::vector<Row> Words(const std::vector<std::string>& words) {
    std::vector<Row> rows(words.size());
    for (std::size_t i = 0; i < words.size(); ++i) {
        rows[i].ID = int(i);
        rows[i].Name = words[i];
    }
    return rows;
}

TEST(TextFilter, NamesTheFirstWordOfItsLists) {
    // The blanks around admin must not count: administrator still matches.
    GiveRows(Words<TextFilter_TextReserved>({"官方", " admin "}));
    GiveRows(Words<TextFilter_TextFilter>({"坏蛋", "笨蛋"}));
    const struct {
        const char* text;
        const char* word;
    } cases[] = {
        {"笨蛋和坏蛋", "坏蛋"}, {"坏蛋administrator", "admin"}, {"Admin", ""}, {"大好人", ""}, {"", ""},
    };
    TextFilter filter;
    for (const auto& c : cases) {
        // Starts as a word that no list holds, so the expected empty string proves that ShouldFilt
        // clears it when nothing matches.
        std::string word = "?";
        EXPECT_EQ(filter.ShouldFilt(c.text, word), *c.word != 0) << c.text;
        EXPECT_EQ(word, c.word) << c.text;
    }
}

} // namespace
} // namespace game
