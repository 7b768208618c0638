/*
 * Feeds short texts to LocalizationMgr and checks what a key gives. A line holds key, note and
 * three languages, and one that doesn't split that way gives an empty text.
 */
#include "game/designdata/Localization.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(Localization, ReadsOneTextALine) {
    const struct {
        const char* lines;
        const char* key;
        const char* simplified;
    } cases[] = {
        {"K,note,a,b,c", "K", "b"},
        {" K ,, a , b ,c,more", "K", "b"},
        {R"(K,,a,"b, and
 more",c)",
         "K", ""},
        {R"(K,"a note, quoted",a,"b, or c, or d",c)", "K", "b, or c, or d"},
        {R"(K,,a,"b ""c""",d)", "K", R"(b ""c"")"},
        {R"(K,,a,first\nsecond\t,c)", "K", "first\nsecond\\t"},
        {R"(K,,a, "b",c)", "K", R"("b")"},
        {"K,a,b,c", "K", ""},
        {R"(K,,"a,b,c)", "K", ""},
        {"K,,a,b,c\nK,,x,y,z", "K", "y"},
        {"K,,a,b,c\r\n\r\nL,,d,e,f\r", "L", "e"},
        {"k,,a,b,c", "K", ""},
    };
    LocalizationMgr::SetCurrentLanguage(Language::ChineseSimplified);
    for (const auto& c : cases) {
        // The first line is skipped as a header. It uses the key K too, so reading it would show
        // up as "is the". Cases that expect nothing also prove that Read forgets the previous
        // texts.
        LocalizationMgr::Read(std::string("K,,this line,is the,header\n") + c.lines);
        EXPECT_EQ(LocalizationMgr::Get(c.key), c.simplified) << c.lines;
    }
    LocalizationMgr::Read("\nTEXT_HALL,,hall,大厅,大廳");
    EXPECT_EQ(Localization::TEXT_HALL(), "大厅");
    // The language is looked up at each call, so nothing has to be read again.
    LocalizationMgr::SetCurrentLanguage(Language::ChineseTraditional);
    EXPECT_EQ(Localization::TEXT_HALL(), "大廳");
}

} // namespace
} // namespace game
