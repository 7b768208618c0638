/*
 * Drives the widgets through pointer and key events or direct calls, and checks what they report
 * and what they paint. Callbacks write into a log that the tests read in portions, so missing,
 * repeated or wrongly ordered reports show up. Painted quads are picked by index, which makes the
 * painting order part of what is tested: a parent comes before its children, and an image before
 * the text on the same object.
 */
#include "tests/ui/Stage.h"

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Line.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

using Input = InputEvent;

class Widgets : public Stage {
protected:
    // Hands over the entries and leaves the log empty, so that an expectation sees just what was
    // reported since the one before it.
    std::vector<std::string> Log() { return std::exchange(log, {}); }

    std::vector<std::string> log;
};

TEST_F(Widgets, AreDrawnInTheOrderOfTheTree) {
    Object& back = AddBox("Back", {100, 100}, {100, 100});
    back.Get<Image>()->color = {1, 0, 0, 1};
    back.Add<CanvasGroup>().opacity = 0.5f;
    // Image and text sit on the same object, a child of Back, and both are to take on the group's
    // opacity.
    Text& text = AddBox("Front", {100, 100}, {50, 50}, &back).Add<Text>();
    text.text = "√";
    text.align = TextAlign::Right;
    text.vertical = VerticalAlign::Top;
    AddBox("Hidden", {100, 100}, {50, 50}).SetActive(false);

    const auto painted = Painted();
    ASSERT_EQ(painted.size(), 3u);
    EXPECT_THAT(painted[0].box, Box(50, 50, 150, 150));
    EXPECT_EQ(painted[0].color, Color(1, 0, 0, 0.5f));
    EXPECT_THAT(painted[1].box, Box(75, 75, 125, 125));
    // The glyph is 20 units large and sits in the upper right corner of the box that ends at 125,
    // hence 105 to 125 both ways.
    EXPECT_THAT(painted[2].box, Box(105, 105, 125, 125));
    EXPECT_FLOAT_EQ(painted[2].color.a, 0.5f);

    // Back is now painted after Hidden, which still adds nothing. Without its glyph two quads
    // remain, and Front follows its parent to the middle of the canvas at (640, 360).
    back.SetLastSibling();
    text.text.clear();
    back.Place().SetLocalPosition({0, 0, 0});
    ASSERT_EQ(Painted().size(), 2u);
    EXPECT_THAT(Painted()[1].box, Box(615, 335, 665, 385)) << "painted anew after a change";
}

TEST_F(Widgets, PicturesKeepTheirBordersAndFill) {
    const auto sprite = std::make_shared<Sprite>();
    sprite->texture = std::make_shared<Texture>(glm::ivec2(1, 1));
    sprite->size = {20, 20};
    sprite->border = {5, 5, 5, 5};
    Image& image = *AddBox("Bar", {100, 100}, {100, 40}).Get<Image>();
    image.sprite = sprite;
    // The borders cut the picture into nine pieces, painted row by row from the bottom, so index 4
    // is the middle. The borders keep their 5 units on the screen, and in the texture they take 5
    // / 20 = 0.25 of the sprite's size.
    ASSERT_EQ(Painted().size(), 9u);
    EXPECT_THAT(Painted()[4].box, Box(55, 85, 145, 115));
    EXPECT_EQ(Painted()[4].region, glm::vec4(0.25f, 0.25f, 0.75f, 0.75f));

    // Half of the bar ends at x = 100. The right column disappears and the middle one is cut
    // there, which leaves two pieces in each of three rows. Index 2 is now the left piece of the
    // second row.
    image.fillAmount = 0.5f;
    ASSERT_EQ(Painted().size(), 6u);
    EXPECT_THAT(Painted()[2].box, Box(50, 85, 55, 115));
    EXPECT_THAT(Painted()[1].box, Box(55, 80, 100, 85));

    // The image shrinks to the sprite's 20 x 20 units and covers 90 to 110 both ways.
    image.SetNativeSize();
    sprite->border = glm::vec4(0);
    image.fill = ImageFill::Radial;
    const struct {
        float amount;
        std::vector<glm::vec4> boxes;
    } cases[] = {
        {0.25f, {{100, 100, 110, 110}}},
        {0.125f, {{100, 100, 110, 110}}},
        {0.375f, {{100, 100, 110, 110}, {100, 90, 110, 100}}},
        {0, {}},
    };
    // The fill runs clockwise from the top, one piece for each quarter it touches. An eighth is a
    // triangle whose bounding box is still the whole upper right quarter; 0.375 adds half of the
    // lower right one. Nothing is painted for 0.
    for (const auto& [amount, boxes] : cases) {
        image.fillAmount = amount;
        std::vector<glm::vec4> found;
        for (const auto& piece : Painted()) found.push_back(piece.box);
        ASSERT_EQ(found.size(), boxes.size()) << amount;
        for (std::size_t i = 0; i < boxes.size(); ++i)
            EXPECT_THAT(found[i], Box(boxes[i].x, boxes[i].y, boxes[i].z, boxes[i].w)) << amount;
    }
}

TEST_F(Widgets, AButtonSinksIntoItsShadow) {
    Object& object = AddBox("Button", {100, 100}, {100, 40});
    object.Get<Image>()->shadow = 5;
    object.Add<Button>();
    // The icon lies over the place that is pressed below and mustn't catch the pointer in the
    // button's stead.
    AddBox("Icon", {100, 100}, {20, 20}, &object).Get<Image>()->raycastTarget = false;
    ASSERT_EQ(Painted().size(), 4u);
    EXPECT_THAT(Painted()[0].box, Box(50, 75, 150, 115));

    // The pointer stays down until the Up event further below. Meanwhile the button fills the
    // place of its shadow, 5 units lower, and the icon goes down with it from 90 to 85.
    Do({Input::Down({100, 100})});
    ASSERT_EQ(Painted().size(), 2u);
    EXPECT_THAT(Painted()[0].box, Box(50, 75, 150, 115));
    EXPECT_THAT(Painted()[1].box, Box(90, 85, 110, 105));
    Do({Input::Up({100, 100})});
    EXPECT_EQ(Painted().size(), 4u);
}

TEST_F(Widgets, OneToggleOfAGroupIsOn) {
    ToggleGroup& group = root.Add<ToggleGroup>();
    Toggle* toggles[3];
    for (int i = 0; i < 3; ++i) {
        toggles[i] = &AddBox("Toggle", {100 * i + 100, 100}, {80, 80}).Add<Toggle>();
        // The index is captured by value, since the callback runs after the loop variable is gone.
        toggles[i]->changed.Add([this, i](bool on) { log.push_back(std::to_string(i) + (on ? " on" : " off")); });
    }
    Tap({100, 100});
    EXPECT_THAT(Log(), ElementsAre("0 on"));
    // The toggle that loses its place reports before the new one does.
    Tap({200, 100});
    EXPECT_THAT(Log(), ElementsAre("0 off", "1 on"));
    // Tapping the toggle that is on, or switching it off by code, changes nothing while the group
    // needs one that is on. Switching it on again isn't a change either, so nothing is reported.
    Tap({200, 100});
    toggles[1]->Switch(false);
    toggles[1]->Switch(true);
    EXPECT_THAT(Log(), IsEmpty()) << "the last one stays on";

    group.allowAllOff = true;
    toggles[1]->Switch(false);
    EXPECT_THAT(Log(), ElementsAre("1 off"));
    // A hidden toggle still belongs to its group: it can be switched on, and goes off when another
    // one takes over.
    toggles[2]->Owner()->SetActive(false);
    toggles[2]->Switch(true);
    toggles[0]->Switch(true);
    EXPECT_THAT(Log(), ElementsAre("2 on", "2 off", "0 on"));
}

TEST_F(Widgets, ASliderHoldsItsValueBetweenItsLimits) {
    Object& object = AddBox("Slider", {300, 100}, {200, 40});
    Slider& slider = object.Add<Slider>();
    slider.SetLimits(0, 10);
    slider.changed.Add([&](float value) { log.push_back(ToText(value)); });
    // Only changes are reported, and values are limited before they are compared. So 12 becomes
    // 10, 11 becomes 10 again and stays silent, and NAN is ignored.
    for (float value : {4.0f, 4.0f, 12.0f, 11.0f, -1.0f, NAN}) slider.SetValue(value);
    EXPECT_THAT(Log(), ElementsAre("4", "10", "0"));
    // The slider spans 200 to 400, so x = 350 gives (350 - 200) / 200 * 10 = 7.5. Once pressed it
    // follows the pointer beyond its own rectangle and stops at the limit.
    Do({Input::Down({300, 100}), Input::Move({350, 100}), Input::Move({900, 300}), Input::Up({900, 300})});
    EXPECT_THAT(Log(), ElementsAre("5", "7.5", "10"));
}

TEST_F(Widgets, AFieldTakesWhatIsTyped) {
    InputField& field = Add("Field", {300, 100}, {300, 40}).Add<InputField>();
    field.limit = 5;
    field.changed.Add([&](const std::string& text) { log.push_back(text); });
    // Nothing has the focus yet, so this text must not turn up in the field later.
    Do({Input::Typed("lost")});
    Tap({300, 100});
    EXPECT_EQ(interface.Focused(), &field);

    // Text that is still being composed isn't reported as a change. The line break is dropped from
    // the typed text.
    Do({Input::Composed("ni"), Input::Pressed(Key::Backspace), Input::Typed("你好"), Input::Typed("a\nb")});
    EXPECT_THAT(Log(), ElementsAre("你好", "你好ab"));
    // The limit counts characters, not bytes. Delete takes the second character and leaves three,
    // so only 1 and 2 of the four digits fit. Backspace then removes the 2, and Delete at the end
    // does nothing.
    Do({Input::Pressed(Key::Home), Input::Pressed(Key::Right), Input::Pressed(Key::Delete), Input::Typed("1234"),
        Input::Pressed(Key::Backspace), Input::Pressed(Key::End), Input::Pressed(Key::Delete)});
    EXPECT_THAT(Log(), ElementsAre("你ab", "你12ab", "你1ab"));

    // Setting the same text isn't a change. The longer one is cut to five characters and reported
    // once.
    field.SetText("你1ab");
    field.SetText("七个字的长句子");
    EXPECT_THAT(Log(), ElementsAre("七个字的长"));

    Tap({1000, 600});
    Do({Input::Typed("x")});
    EXPECT_EQ(interface.Focused(), nullptr);
    EXPECT_THAT(Log(), IsEmpty());
}

TEST_F(Widgets, WhatIsTypedFirstReplacesANumber) {
    InputField& field = Add("Field", {300, 100}, {300, 40}).Add<InputField>();
    field.typingReplaces = true;
    field.SetText("29515");
    for (int tap = 0; tap < 2; ++tap) Tap({300, 100});
    // Neither a second tap, nor Tab, nor typing nothing may use up the replacement: the number has
    // to survive until a real character arrives.
    Do({Input::Pressed(Key::Tab), Input::Typed("")});
    EXPECT_EQ(field.GetText(), "29515") << "an empty clipboard was pasted";
    // The first character replaces the number, and the next ones are added behind it.
    Do({Input::Typed("5"), Input::Typed("00")});
    EXPECT_EQ(field.GetText(), "500");
    Tap({300, 100});
    // Moving the caret shows that the old number is to be kept, so the digit is appended.
    Do({Input::Pressed(Key::End), Input::Typed("1")});
    EXPECT_EQ(field.GetText(), "5001");
}

TEST_F(Widgets, AFieldShowsDotsAndItsPlaceholder) {
    InputField& field = Add("Field", {300, 100}, {300, 40}).Add<InputField>();
    field.placeholder = "密码";
    EXPECT_EQ(Painted().size(), 2u);
    field.password = true;
    // Three characters give three dots, and the placeholder's two glyphs are gone.
    field.SetText("秘密字");
    EXPECT_EQ(Painted().size(), 3u);
    field.Focus();
    ASSERT_EQ(Painted().size(), 4u);
    // The field starts at 150, its text 16 units further in, and each glyph is 22 wide. The caret
    // is painted last.
    EXPECT_FLOAT_EQ(Painted()[3].box.x, 150 + 16 + 3 * 22) << "the caret stands behind the text";
}

TEST_F(Widgets, TextsFollowTheStateOfTheirButtonOrToggle) {
    Object& tab = AddBox("Tab", {100, 100}, {100, 40});
    AddBox("Label", {100, 100}, {20, 20}, &tab).Add<Text>().text = "1";
    // The image's own colour is copied here, before the toggle begins to change it.
    const Color paper{1, 1, 0, 1}, ink{0, 0, 1, 1}, own = tab.Get<Image>()->color;

    Toggle& toggle = tab.Add<Toggle>();
    toggle.onColor = paper;
    toggle.onTextColor = ink;
    EXPECT_EQ(Painted()[0].color, own);
    toggle.Switch(true);
    EXPECT_EQ(Painted()[0].color, paper);
    // Index 1 is the label's image, which lies under its text.
    EXPECT_EQ(Painted()[2].color, ink);
    toggle.interactable = false;
    EXPECT_EQ(Painted()[0].color, paper.WithAlpha(0.5f));
}

TEST_F(Widgets, AListFollowsTheFingerAndCoasts) {
    Object& window = AddBox("Window", {100, 300}, {100, 200});
    window.Add<Mask>();
    ScrollView& view = window.Add<ScrollView>();
    // The content reaches from 100 to 400 and the window from 200 to 400. Their tops meet, and the
    // row at 100 to 120 lies below the visible part.
    Object& content = Add("Content", {100, 250}, {100, 300}, &window);
    AddBox("Row", {100, 110}, {100, 20}, &content);
    view.content = RectTransform::Of(&content);
    EXPECT_EQ(interface.HitAt({100, 110}), nullptr) << "cut off by the window";

    // The content follows the finger upwards by 290 - 250 = 40, while the 60 units to the side are
    // ignored.
    Do({Input::Down({100, 250}), Input::Move({100, 270}), Input::Move({160, 290})});
    EXPECT_THAT(BoxOf(content), Box(50, 140, 150, 440));
    Do({Input::Up({160, 290})});
    world.Frame(0.02f);
    EXPECT_GT(BoxOf(content).y, 140);
    // Two seconds are enough for the list to come to rest. It stops where its lower edge meets the
    // window's at 200, which brings the row into view.
    for (int i = 0; i < 100; ++i) world.Frame(0.02f);
    EXPECT_THAT(BoxOf(content), Box(50, 200, 150, 500)) << "up to its end";
    EXPECT_EQ(interface.HitAt({100, 210})->name, "Row");

    // Content shorter than the window has no room to scroll, so the drag leaves its upper edge at
    // 400.
    view.content->SetSize({100, 50});
    Do({Input::Down({100, 300}), Input::Move({100, 250}), Input::Up({100, 250})});
    EXPECT_THAT(BoxOf(content), Box(50, 350, 150, 400)) << "a short one stays at the top";
}

TEST_F(Widgets, ALineJoinsTwoPoints) {
    Line& line = Add("Line", {100, 100}, {0, 0}).Add<Line>();
    line.to = {50, 0};
    ASSERT_EQ(Painted().size(), 1u);
    // The end point is relative to the object's place, and the line's width of 4 is spread evenly
    // to both sides.
    EXPECT_THAT(Painted()[0].box, Box(100, 98, 150, 102));
}
