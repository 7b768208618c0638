/*
 * Writes small source trees into a temporary folder, runs the content build over them, and checks
 * either what can then be loaded from the package or what was told on standard error. The tests
 * all go through Build, which returns the reported problems as one text and then opens the new
 * package, so a later Resources::Load reads the latest build. Sources that are right must give an
 * empty text. Wrong ones must give a message that names the file and, in most cases, the line and
 * column.
 */
#include "engine/compiler/Content.h"

#include "engine/graphics/Atlas.h"
#include "engine/scene/Template.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InterfaceComponents.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "tests/base/TestFolder.h"

#include <gmock/gmock.h>

#include <map>

using namespace engine;
using testing::HasSubstr;

namespace {

using Sources = std::map<std::string, std::string>;

// The sources below refer to these two names: ember as "color: ember" in templates and as
// var(--ember) in pictures, and title as the size of the button's text.
constexpr const char* look = "colors: {ember: \"#e2703a\"}\nsizes: {title: 30}\n";
// The label is a parameter that serves as a child's name. With "label: Word" the child is found as
// "Word", and without a label it is called "Text".
constexpr const char* button = "parameters: {text: \"\", label: Text}\n"
                               "rect: {size: [100, 40]}\n"
                               "Image: {color: ember}\n"
                               "Button:\n"
                               "children:\n"
                               "  ${label}: {Text: {text: $text, size: title}}\n";

class ContentTest : public testing::Test {
protected:
    ContentTest() { AddInterfaceComponents(); }

    /// Builds these sources, and returns the reported problems.
    std::string Build(Sources sources) {
        // try_emplace leaves an existing key alone, so a test that passes its own look.yaml or
        // parts/Button.yaml keeps it.
        sources.try_emplace("look.yaml", look);
        sources.try_emplace("parts/Button.yaml", button);
        // The folder lives as long as the test, and nothing here empties it between two calls. A
        // second Build overwrites files of the same name and builds the others again with them.
        for (const auto& [name, text] : sources) WriteWhole(folder.Path() / "content" / name, text);
        testing::internal::CaptureStderr();
        const bool built = Content(folder.Path() / "content", folder.Path() / "build").Build();
        std::string told = testing::internal::GetCapturedStderr();
        // The result and the messages have to agree: a build that fails silently, or succeeds
        // while it complains, fails the test.
        EXPECT_EQ(built, told.empty());
        // Done after the capture has ended, so nothing that opening the package might print gets
        // into the returned text.
        Resources::Open(folder.Path() / "build/package");
        return told;
    }

    TestFolder folder;
};

} // namespace

TEST_F(ContentTest, TemplatesAreWrittenShortAndBuiltWhole) {
    // Shows the short forms together. "Cell_{1..3}" stands for Cell_1 to Cell_3 and gives each its
    // $number, "Cell_2: none" takes one of them away again, and "Cell_3/Count" changes a child
    // inside another. "mark: Cell_1" refers to an object by its name.
    EXPECT_EQ(
        Build({{"Blueprints/Dialog.yaml", "rect: {right: 16, top: 8, size: [300, 200]}\n"
                                          "children:\n"
                                          "  Yes: {use: Button, with: {text: √, label: Word}, rect: {width: 120}}\n"
                                          "  No: {use: Button, Button: none, children: {Text: {Text: {text: ×}}}}\n"
                                          "  Cell_{1..3}: {children: {Count: {Text: {text: $number}}}}\n"
                                          "  Cell_2: none\n"
                                          "  Cell_3/Count: {Text: {size: 17}}\n"
                                          "  Check: {Toggle: {mark: Cell_1}}\n"}}),
        "");
    const Object& dialog = Resources::Load<Template>("Blueprints/Dialog")->Root();
    // Distances from the right and top edges point inwards, so right 16 and top 8 become -16 and
    // -8.
    EXPECT_EQ(RectTransform::Of(&dialog)->AnchoredPosition(), glm::vec2(-16, -8));

    const Object& yes = *dialog.Find("Yes");
    // Only the width is given anew. The height of 40 still comes from the part's size of [100,
    // 40].
    EXPECT_EQ(RectTransform::Of(&yes)->Size(), glm::vec2(120, 40));
    EXPECT_EQ(yes.Get<Image>()->color, Color::Parse("#e2703a"));
    EXPECT_EQ(yes.Find("Word")->Get<Text>()->text, "√");
    // The part asks for the size "title", which the look defines as 30.
    EXPECT_EQ(yes.Find("Word")->Get<Text>()->size, 30);

    // "Button: none" removes a component that the part brings along.
    EXPECT_FALSE(dialog.Find("No")->Get<Button>());
    // No label was given here, so the child has its default name, and the entry under "children"
    // changes that child instead of adding another.
    EXPECT_EQ(dialog.Find("No/Text")->Get<Text>()->text, "×");
    EXPECT_FALSE(dialog.Find("Cell_2"));
    // The later entry for Cell_3/Count sets only the size, so the text "3" from the range has to
    // survive it.
    EXPECT_EQ(dialog.Find("Cell_3/Count")->Get<Text>()->text, "3");
    EXPECT_EQ(dialog.Find("Cell_3/Count")->Get<Text>()->size, 17);
}

TEST_F(ContentTest, PicturesAndSoundsAreMade) {
    // One drawing serves as both a sprite and an atlas. The outer size and data-border matter to
    // the sprite, and the inner <svg> with the id "eye" is what the atlas is searched for.
    constexpr const char* svg =
        "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"20\" height=\"10\" data-border=\"4\">\n"
        "<rect width=\"20\" height=\"10\" fill=\"var(--ember)\"/>\n"
        "<svg id=\"eye\" x=\"2\" y=\"0\" width=\"8\" height=\"6\"/></svg>";
    // The ending of the file name decides what is made: .svg gives a Sprite, .atlas.svg an Atlas
    // and .score.yaml a Sound. The ending is dropped from the name used for loading.
    EXPECT_EQ(Build({{"Sprites/Knife.svg", svg},
                     {"Rigs/Ghost.atlas.svg", svg},
                     {"Sounds/Click.score.yaml", "voices: {bell: {decay: 0.1}}\nnotes: [[0, bell, A4]]"}}),
              "");
    const auto knife = Resources::Load<Sprite>("Sprites/Knife");
    ASSERT_TRUE(knife);
    EXPECT_EQ(knife->size, glm::vec2(20, 10));
    // The single number in data-border goes to all four sides.
    EXPECT_EQ(knife->border, glm::vec4(4));
    EXPECT_EQ(Resources::Load<Atlas>("Rigs/Ghost")->Find("eye")->size, glm::vec2(8, 6));
    EXPECT_GT(Resources::Load<Sound>("Sounds/Click")->Seconds(), 0.1f);
}

TEST_F(ContentTest, ASetGivesEachOfItsPicturesANameAndRefusesTwins) {
    // Draws the same apple twice, as Red in ember and as Other in the given colour. That colour
    // alone decides whether the two pictures differ.
    const auto set = [](const std::string& secondColor) {
        return "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"8\" height=\"6\">"
               "<defs><rect id=\"apple\" width=\"8\" height=\"6\"/></defs>"
               "<svg id=\"Red\"><use href=\"#apple\" fill=\"var(--ember)\"/></svg>"
               "<svg id=\"Other\"><use href=\"#apple\" fill=\"" +
               secondColor + "\"/></svg></svg>";
    };
    // A picture in a set is named after the folder and its own id, not after the set's file, hence
    // "Sprites/Other" and "Walls/Red".
    EXPECT_EQ(Build({{"Sprites/apples.sprites.svg", set("green")}, {"Walls/apples.textures.svg", set("green")}}), "");
    EXPECT_EQ(Resources::Load<Sprite>("Sprites/Other")->size, glm::vec2(8, 6));
    // The texture has 1.5 pixels for each unit of the drawing, so 8 by 6 units become 12 by 9
    // pixels. The sprite above gives its size in units.
    EXPECT_EQ(Resources::Load<Texture>("Walls/Red")->Size(), glm::ivec2(12, 9));

    // #e2703a is the value of ember in the look, so Other now equals Red. The twins are found
    // although one names the colour and the other writes it out.
    EXPECT_THAT(Build({{"Sprites/apples.sprites.svg", set("#e2703a")}}),
                HasSubstr("apples.sprites.svg: Sprites/Other looks the same as Sprites/Red"));
}

TEST_F(ContentTest, MistakesAreToldWithTheirPlaceAndWhatWasExpected) {
    // Each case is one wrong source and a part of the message it must cause. Places are
    // line:column, counted from 1. In "Text: {size: large}" the word "large" begins at the 14th
    // character, hence 1:14. Where the map as a whole is at fault, as with left, right and width
    // together, the place is its opening brace.
    const struct {
        const char* file;
        const char* text;
        const char* told;
    } cases[] = {
        {"Blueprints/A.yaml", "Image: {colour: ember}",
         "A.yaml:1:8: there is no field \"colour\" in Image; it has sprite,"},
        {"Blueprints/A.yaml", "Image:\n  color: embers",
         "A.yaml:2:10: \"embers\" is no colour; write a name or #rrggbb"},
        {"Blueprints/A.yaml", "Imgae: {color: ember}", "no component class is called Imgae"},
        {"Blueprints/A.yaml", "Text: {size: large}", "A.yaml:1:14: expected a number, found \"large\""},
        {"Blueprints/A.yaml", "Text: {align: Middle}",
         "A.yaml:1:15: expected a whole number or a name that is known here, found \"Middle\""},
        {"Blueprints/A.yaml", "Image: {sprite: Sprites/None}", "A.yaml:1:17: there is no sprite \"Sprites/None\""},
        {"Blueprints/A.yaml", "Toggle: {mark: None}", "A.yaml:1:16: there is no object \"None\""},
        {"Blueprints/A.yaml", "rect: {left: 1, right: 2, width: 3}",
         "A.yaml:1:7: it has left, right and width; two of them are enough"},
        {"Blueprints/A.yaml", "rect: {lef: 1}", "A.yaml:1:8: a rect has no \"lef\"; it has left, right,"},
        {"Blueprints/A.yaml", "colour: ember", "A.yaml:1:1: an object has no \"colour\"; it has rect,"},
        {"Blueprints/A.yaml", "use: Buton", "A.yaml:1:6: there is no part \"Buton\""},
        {"Blueprints/A.yaml", "use: Button\nwith: {txt: √}",
         "A.yaml:2:8: the part \"Button\" has no parameter \"txt\"; it has text, label"},
        {"Blueprints/A.yaml", "use: Blueprints/A", "A.yaml:1:6: the part \"Blueprints/A\" uses itself"},
        {"Blueprints/A.yaml", "children:\n  B: {Image: }\n  B: {Image: }", "A.yaml:3:3: \"B\" stands here twice"},
        {"Blueprints/A.yaml", "children: {B: {Image: }", "A.yaml:1:1: end of map flow not found"},
        {"Blueprints/A.yaml", "Text: {text: $word}", "A.yaml:1:14: there is no parameter \"word\""},
        {"Blueprints/A.yaml", "children: {B/C: {Image: }}", "A.yaml:1:12: there is no object \"B\" to change"},
        {"Clips/A.clip.yaml", "tracks: {.: {scale: [[0, 1], [x, 2]]}}",
         "A.clip.yaml:1:31: expected a number, found \"x\""},
        {"Rigs/A.rig.yaml", "bones: [{name: hip, parent: root}]", "A.rig.yaml:1:9: there is no bone \"root\""},
        {"Sounds/A.score.yaml", "notes: [[0, bell, A4]]", "A.score.yaml:1:9: there is no voice \"bell\""},
        {"Sprites/A.svg", "<svg width=\"9\" height=\"9\">\n<rect fill=\"var(--embers)\"/></svg>",
         "content/Sprites/A.svg:2:1: look.yaml has no colour or size \"embers\""},
        {"Sprites/A.svg", "<svg><rect/></svg>", "content/Sprites/A.svg: its <svg> needs a width and a height in units"},
    };
    // The cases share one folder, so the last wrong Blueprints/A.yaml is still there when the
    // clips, rigs, sounds and sprites are built. The output can therefore hold further problems,
    // and only a part of it is compared.
    for (const auto& [file, text, told] : cases) EXPECT_THAT(Build({{file, text}}), HasSubstr(told)) << text;
}
