/*
 * Checks that the readers of story pages, picture lines and conversations split well-formed text
 * into its parts and answer unusable text with an empty optional.
 */
#include "game/exploration/StoryScript.h"

#include <gmock/gmock.h>

using namespace testing;

namespace game {

// A capital L puts the speaker on the left, a small one doesn't. A blank speaker becomes the plain
// player name, while the placeholder gives the coloured one.
TEST(StoryScript, ReadsPages) {
    using enum StoryPage::Kind;
    // The colon and {0} in this name would break the page if names were filled in before the split
    // or used as a format.
    const StoryNames names{"a:{0}", "Balancer"};
    const std::string player = "<color=#e7c047ff>a:{0}</color>", role = "<color=#ff0000ff>Balancer</color>";
    const auto says = [](const std::string& speaker) { return "<color=#ff9c00FF>" + speaker + "：</color>"; };
    const std::pair<const char*, StoryPage> cases[] = {
        {"DIALOG:R:Doc:7|one||3:4", {Dialog, false, "Doc", 7, {says("Doc") + "one", says("Doc"), says("Doc") + "3:4"}}},
        {"DIALOG:L: : |hi", {Dialog, true, "a:{0}", std::nullopt, {says("a:{0}") + "hi"}}},
        {"DIALOG::Doc:7:ignored|hi", {Dialog, false, "Doc", 7, {says("Doc") + "hi"}}},
        {"DIALOG:l:[%PLAYERNAME]:7|hi", {Dialog, false, player, 7, {says(player) + "hi"}}},
        {"MESSAGE:[%PLAYERNAME]:9|[%ROLENAME]+[%ROLENAME]|x", {Message, false, player, 9, {role + "+" + role, "x"}}},
    };
    for (const auto& [text, wanted] : cases)
        EXPECT_THAT(ReadStoryPage(text, names),
                    Optional(FieldsAre(wanted.kind, wanted.isLeft, wanted.speaker, wanted.portraitID, wanted.lines)))
            << text;
}

// A page needs a known kind, an ID field and at least one line. In the last text, b stands where
// the ID belongs.
TEST(StoryScript, RefusesPagesThatCannotBeShown) {
    for (const char* text : {"", "DIALOG:R:Doc:7", "|hi", "SONG:R:Doc:7|hi", "DIALOG:R:Doc|hi", "DIALOG:R:Doc:seven|hi",
                             "MESSAGE:Doc|hi", "MESSAGE:Doc:|hi", "MESSAGE:a:b:38003|hi"})
        EXPECT_FALSE(ReadStoryPage(text, {})) << text;
}

// The marker may stand inside a line, and a number too big for int gives no picture. A leading @
// counts even without a valid number.
TEST(StoryScript, FindsThePictureOfALine) {
    const struct {
        const char* line;
        std::optional<int> picture;
        bool isFullscreen;
    } cases[] = {
        {"IMAGEID:12", 12, false},   {"@IMAGEID:7", 7, true},  {"a:5：IMAGEID:7:x", 7, false},
        {"IMAGEID:", {}, false},     {"@IMAGEID:x", {}, true}, {"IMAGEID:99999999999", {}, false},
        {"no:4 picture", {}, false},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(PictureOf(c.line), c.picture) << c.line;
        EXPECT_EQ(IsFullscreenLine(c.line), c.isFullscreen) << c.line;
    }
}

// Each part between dollar signs starts with a number that all its texts share, so 1|a|b becomes
// two entries.
TEST(StoryScript, FlattensAConversation) {
    EXPECT_THAT(ReadConversation("1|a|b$0|c"),
                Optional(ElementsAre(DialogInfo{1, "a"}, DialogInfo{1, "b"}, DialogInfo{0, "c"})));
    for (const char* script : {"", "0", "x|a", "-1|a", "0|a$"}) EXPECT_FALSE(ReadConversation(script)) << script;
}

} // namespace game
