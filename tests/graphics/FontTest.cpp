#include "engine/graphics/Font.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Texture.h"

#include <gmock/gmock.h>

#include <fstream>
#include <iterator>
#include <map>

using namespace engine;
using testing::ElementsAre;

namespace {

class FontTest : public testing::Test {
protected:
    FontTest() {
        Screen::Open({1280, 720});
        std::ifstream file("/usr/share/fonts/truetype/wqy/wqy-microhei.ttc", std::ios::binary);
        font = ResourceKind<Font>::Read("", std::string(std::istreambuf_iterator<char>(file), {}));
    }

    /// Returns the number of glyphs in each line, from the top.
    std::vector<int> LettersPerLine(std::string_view text, const TextStyle& style) {
        TextBlock block;
        font->Layout(text, style, block);
        std::vector<int> letters(block.lines);
        for (const TextBlock::Run& run : block.runs)
            for (const PaintedQuad& quad : run.quads) {
                const float middle = (quad.corners[0].y + quad.corners[1].y) / 2;
                ++letters[static_cast<int>(-middle / (style.size * style.lineSpacing))];
            }
        return letters;
    }

    std::shared_ptr<const Font> font;
};

TEST_F(FontTest, BreaksLines) {
    struct Case {
        std::string_view text;
        /// The wrapping width, in Chinese characters.
        float width;
        std::vector<int> letters;
    };
    const Case cases[] = {
        {"守夜人上楼了", 0, {6}},
        {"守夜人上楼了", 4, {4, 2}},
        {"守夜人\n上楼了", 4, {3, 3}},
        // No line begins with a stop or ends with a bracket.
        {"守夜人上。楼了", 4, {3, 4}},
        {"守夜人（上楼）了吗", 4, {3, 4, 2}},
        // The last line never holds a single character.
        {"守夜人上楼", 4, {3, 2}},
        {"守夜人上楼。\n了", 4, {3, 3, 1}},
        // Words stay whole, unless a line is too short for them.
        {"three lamps", 4, {5, 5}},
        {"守夜人 lamps", 4, {3, 5}},
        {"aaaaaaaaaaaa", 3, {5, 5, 2}},
    };
    for (const Case& test : cases)
        EXPECT_EQ(LettersPerLine(test.text, {.size = 20, .width = test.width * 20}), test.letters) << test.text;
}

TEST_F(FontTest, TagsColourAndSize) {
    struct Case {
        std::string_view text;
        bool markup;
        std::size_t letters;
        /// The colour and height of the last glyph.
        Color color;
        float height;
    };
    const Color ink{0, 0, 0, 1}, red{1, 0, 0, 1};
    const Case cases[] = {
        {"灯<color=red>灯</color>灯", true, 3, ink, 24},
        {"灯<color=#ff0000>灯", true, 2, red, 24},
        {"灯<size=40>灯", true, 2, ink, 48},
        // Unknown tags are shown literally, and so are all tags while markup is off.
        {"<b>", true, 3, ink, 24},
        {"<color=red>", false, 11, ink, 24},
    };
    for (const Case& test : cases) {
        TextBlock block;
        font->Layout(test.text, {.size = 20, .color = ink, .markup = test.markup}, block);
        ASSERT_EQ(block.runs.size(), 1u);
        EXPECT_EQ(block.runs[0].quads.size(), test.letters) << test.text;
        EXPECT_EQ(block.runs[0].quads.back().color, test.color) << test.text;
        EXPECT_EQ(block.size.y, test.height) << test.text;
    }
}

TEST_F(FontTest, AMissingGlyphTakesItsRoom) {
    TextBlock block;
    font->Layout("\U0001F5FFa", {.size = 20}, block);
    EXPECT_EQ(block.runs[0].quads.size(), 2u);
    EXPECT_GT(block.runs[0].quads[1].corners[0].x, 5);
    EXPECT_EQ(font->Measure("\U0001F5FFa", {.size = 20}), block.size);
}

TEST_F(FontTest, AnOutlineStandsAroundItsLetterOnAllSides) {
    TextBlock block;
    font->Layout("灯", {.size = 20, .outline = 3}, block);
    const auto &outline = block.runs[0].quads[0].corners, &letter = block.runs[0].quads[1].corners;
    EXPECT_EQ(outline[0], letter[0] - 3.0f);
    EXPECT_EQ(outline[2], letter[2] + 3.0f);
}

} // namespace
