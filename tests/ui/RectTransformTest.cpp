/*
 * Checks where rectangles end up on the screen when they are anchored, hidden, moved, turned, laid
 * out by a parent or sized by their content. Expected boxes are in canvas units, counted from the
 * lower left corner of the screen, in the order left, bottom, right, top. The tests change a
 * component and read the box straight away without running a frame, so a rectangle that waited for
 * the next frame to catch up would fail them.
 */
#include "tests/ui/Stage.h"

#include "engine/ui/Layout.h"

// The panel is created after the Stage part of the object, so the canvas it hangs on already
// exists. It covers 440 to 840 across and 260 to 460 upwards, and the boxes below are derived from
// these numbers.
class Rectangles : public Stage {
protected:
    /// 400 x 200 units in the middle of the screen.
    Object& panel = Add("Panel", {640, 360}, {400, 200});
};

TEST_F(Rectangles, FollowAnchorsPivotAndSize) {
    const struct {
        const char* fields;
        glm::vec4 box;
    } cases[] = {
        {R"({"size": [100, 40]})", {590, 340, 690, 380}},
        {R"({"size": [100, 40], "position": [10, -5]})", {600, 335, 700, 375}},
        {R"({"anchor": [1, 1, 1, 1], "position": [-16, -16], "size": [100, 40]})", {724, 404, 824, 444}},
        {R"({"anchor": [1, 1, 1, 1], "pivot": [0.5, 0.5], "size": [100, 40]})", {790, 440, 890, 480}},
        {R"({"anchor": [0, 0, 1, 1], "size": [-32, -32]})", {456, 276, 824, 444}},
        {R"({"anchor": [0, 1, 1, 1], "position": [0, -10], "size": [0, 50]})", {440, 400, 840, 450}},
    };
    // The third case names no pivot, and the part's upper right corner lands 16 units inside that
    // of the panel: 840 - 16 = 824 and 460 - 16 = 444. The fourth names the middle as pivot, so
    // the part is centred on the corner instead. Between spread anchors the size is added to the
    // parent's: 400 - 32 = 368 wide.
    for (const auto& [fields, box] : cases) {
        Object& object = world.Create("Part", &panel);
        FromJson(fields, object.Add<RectTransform>());
        EXPECT_THAT(BoxOf(object), Box(box.x, box.y, box.z, box.w)) << fields;
    }
}

TEST_F(Rectangles, AreUpToDateWheneverTheyAreRead) {
    Object& child = Add("Child", {640, 360}, {100, 40}, &panel);
    RectTransform& rect = *RectTransform::Of(&child);
    // The pivot goes along to the right edge: the box expected below ends at the anchor and isn't
    // centred on it.
    rect.SetAnchors({{1, 0.5f}, {1, 0.5f}});
    rect.SetAnchoredPosition({0, 0});
    panel.SetActive(false);
    // The panel grows about its middle, so its right edge moves from 840 to 940 and takes the
    // child along.
    RectTransform::Of(&panel)->SetSize({600, 200});
    EXPECT_THAT(BoxOf(child), Box(840, 340, 940, 380)) << "hidden, after its parent grew";
    EXPECT_FLOAT_EQ(child.Place().Position().x, (940 - 640) / 72.0f);

    // A world unit is 72 canvas units, so the pivot goes to 640 + 72 = 712 and 360 + 144 = 504.
    // The anchored position is then counted from the anchor at 940, which gives -228.
    child.Place().SetPosition({1, 2, 3});
    EXPECT_THAT(BoxOf(child), Box(612, 484, 712, 524)) << "moved in the world";
    EXPECT_NEAR(rect.AnchoredPosition().x, 72 - 300, 0.001f);
    EXPECT_FLOAT_EQ(child.Place().Position().z, 3);

    child.SetParent(&root);
    EXPECT_THAT(BoxOf(child), Box(612, 484, 712, 524)) << "with another parent";

    rect.SetAnchors({{0, 0}, {1, 1}});
    rect.SetOffsets({0, 0}, {0, 0});
    EXPECT_THAT(BoxOf(child), Box(0, 0, 1280, 720)) << "stretched over its parent";
    EXPECT_NEAR(rect.WorldCorners()[1].x, -640 / 72.0f, 0.001f);
    EXPECT_NEAR(rect.WorldCorners()[1].y, 5, 0.001f);
}

TEST_F(Rectangles, TurnAndGrowAboutTheirPivot) {
    panel.Place().SetLocalScale({2, 2, 1});
    panel.Place().SetLocalAngles({0, 0, 90});
    Object& child = world.Create("Child", &panel);
    child.Add<RectTransform>().SetSize({10, 10});
    RectTransform::Of(&child)->SetAnchoredPosition({100, 0});
    // The scale doubles the offset (100, 0) and the turn points it upwards, so the child is 200
    // units above the panel's middle at 360.
    const glm::vec2 middle = RectTransform::Of(&child)->ToScreen({0, 0});
    EXPECT_NEAR(middle.x, 640, 0.01f);
    EXPECT_NEAR(middle.y, 560, 0.01f);
    EXPECT_NEAR(child.Place().Position().y, 200 / 72.0f, 0.001f);
}

TEST_F(Rectangles, AreLaidOutWithoutHiddenOnes) {
    const struct {
        void (*layOut)(Object&);
        glm::vec4 second, last;
    } cases[] = {
        {[](Object& object) { object.Add<RowLayout>().spacing = 10; }, {500, 335, 550, 385}, {560, 335, 610, 385}},
        {[](Object& object) {
             auto& column = object.Add<ColumnLayout>();
             column.padding = 20;
             column.stretch = true;
         },
         {460, 340, 820, 390},
         {460, 290, 820, 340}},
        {[](Object& object) {
             auto& grid = object.Add<GridLayout>();
             grid.columns = 2;
             grid.cell = {80, 60};
         },
         {520, 400, 600, 460},
         {440, 340, 520, 400}},
        {[](Object& object) { object.Add<RowLayout>().align = LayoutAlign::End; },
         {740, 335, 790, 385},
         {790, 335, 840, 385}},
    };
    for (const auto& [layOut, second, last] : cases) {
        Object& parent = Add("Parent", {640, 360}, {400, 200});
        layOut(parent);
        Object* children[4];
        for (Object*& child : children) child = &Add("Child", {0, 0}, {50, 50}, &parent);
        // A hidden child takes up neither a place nor spacing. In the first case the three others
        // start at 440, 500 and 560; in the grid the last one is third and opens the second row.
        children[1]->SetActive(false);
        EXPECT_THAT(BoxOf(*children[2]), Box(second.x, second.y, second.z, second.w));
        EXPECT_THAT(BoxOf(*children[3]), Box(last.x, last.y, last.z, last.w));
    }
}

TEST_F(Rectangles, AreAsLargeAsTheirContent) {
    // A column of 100 units with a heading and a text of two lines, and a frame around it all.
    Object& column = Add("Column", {640, 360}, {100, 0});
    column.Add<ColumnLayout>().stretch = true;
    Object& heading = Add("Heading", {0, 0}, {0, 30}, &column);
    Object& words = Add("Words", {0, 0}, {0, 0}, &column);
    auto& text = words.Add<Text>();
    text.text = "七个字的长句子";
    // Five glyphs of 20 units fit into the width of 100, so seven need two lines: 30 + 40 = 70.
    EXPECT_EQ(RectTransform::Of(&column)->Size(), glm::vec2(100, 70));
    EXPECT_THAT(BoxOf(heading), Box(590, 365, 690, 395));

    text.text = "短";
    EXPECT_EQ(RectTransform::Of(&column)->Size(), glm::vec2(100, 50)) << "at once after a change";

    Object& label = Add("Label", {100, 100}, {0, 0});
    label.Add<Text>().text = "三个字";
    EXPECT_EQ(RectTransform::Of(&label)->Size(), glm::vec2(60, 20));
    label.Get<Text>()->signSize = 40;
    label.Get<Text>()->text = "×";
    EXPECT_EQ(RectTransform::Of(&label)->Size(), glm::vec2(40, 40)) << "a sign alone is larger";
}
