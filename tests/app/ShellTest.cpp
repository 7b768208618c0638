/*
 * Drives a Shell that draws offscreen and checks how it turns SDL events into frames, input and
 * window state. The fixture's Send queues one SDL event and runs a frame, so the state can be
 * checked right after it returns. Events that belong to the interface itself, such as fingers, are
 * pushed straight into the world's Interface. A replacement for one SDL function records its
 * argument in a global that a later test reads. The tests with plain TEST build their own shell
 * because they need another size or none at all.
 */
#include "engine/app/Shell.h"
#include "engine/base/Clock.h"
#include "engine/base/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Interface.h"
#include "engine/ui/RectTransform.h"
#include "tests/base/TestFolder.h"

#include <SDL.h>
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

// Holds the rectangle of the latest call to the replacement below. It is global because SDL's
// function has no other way to hand it to a test.
static SDL_Rect inputPlace;

/// Takes the place of SDL's function, which needs an input method.
void SDL_SetTextInputRect(const SDL_Rect* rect) {
    inputPlace = *rect;
}

namespace {

// Fields that aren't named here are zero, so the event carries neither a window ID nor a size.
SDL_Event WindowEvent(SDL_WindowEventID what) {
    return {.window = {.type = SDL_WINDOWEVENT, .event = Uint8(what)}};
}

// Counts the calls it gets from the world, which shows whether the game ran and not just whether
// the shell did.
class CountedCalls : public Component {
public:
    int frames = 0;
    int focusLosses = 0;

    void OnFrame(float) override { ++frames; }
    void OnFocusLost() override { ++focusLosses; }
    FIELDS(CountedCalls)
};

/// A shell with one widget that fills the screen. It gets its events as from a real window.
class ShellTest : public testing::Test {
protected:
    // The members are built before this body runs, so world and widget can be used here.
    ShellTest() {
        Shell::AddSystems(world);
        widget.Add<Canvas>();
        widget.Add<Image>();
    }

    // Runs exactly one shell frame per event. Tests that count frames rely on this.
    void Send(SDL_Event event) {
        SDL_PushEvent(&event);
        shell.RunFrame(world);
    }
    // Sends only the press and no release, so what the tests check must happen on key down.
    void PressKey(SDL_Keycode key, SDL_Keymod modifier = KMOD_NONE) {
        Send({.key = {.type = SDL_KEYDOWN, .keysym = {.sym = key, .mod = Uint16(modifier)}}});
    }

    // The order of these members matters: widget is created in world, and world is destroyed
    // before shell.
    Shell shell{{.title = "test", .offscreen = true}};
    World world;
    Object& widget = world.Create("Widget");
};

TEST(Shell, ReportsTheSizeOfItsWindowAsTheDevices) {
    const TestFolder folder;
    const Shell shell({.title = "test", .size = {320, 180}, .offscreen = true});
    EXPECT_EQ(glm::ivec2(Device::Info().windowWidth, Device::Info().windowHeight), glm::ivec2(320, 180));
}

TEST(Shell, OpensNoWindowThatNobodySees) {
    // The last argument replaces a value that is already set. Both variables name displays that
    // don't exist, so a desktop on the test machine can't make the opening succeed.
    setenv("DISPLAY", ":nowhere", 1);
    setenv("WAYLAND_DISPLAY", "nowhere", 1);
    std::string problem;
    EXPECT_EQ(Display::Open({.title = "test"}, problem), nullptr);
    EXPECT_THAT(problem, HasSubstr("There is no screen to draw on"));
}

TEST_F(ShellTest, LosingTheFocusLetsGoOfAllFingersWithoutAClickOrDrop) {
    using enum PointerAction;
    std::vector<PointerAction> heard;
    // The action is captured by value because the loop variable is gone when the handler runs,
    // while the list outlives the frames.
    for (const PointerAction action : {Up, Click, Drop, EndDrag})
        widget.GetOrAdd<PointerEvents>().On(action).Add([&, action](const PointerEvent&) { heard.push_back(action); });
    Interface& interface = world.Get<Interface>();
    interface.Push(InputEvent::Down({100, 100}, 1));
    // Finger 1 moves 100 pixels and so starts a drag, whereas finger 2 only rests. That is why one
    // EndDrag but two Ups are expected.
    interface.Push(InputEvent::Move({200, 100}, 1));
    interface.Push(InputEvent::Down({500, 100}, 2));
    Send(WindowEvent(SDL_WINDOWEVENT_FOCUS_LOST));
    // This finger was already let go by the loss of focus, so its late release must add nothing to
    // the list.
    interface.Push(InputEvent::Up({500, 100}, 2));
    shell.RunFrame(world);
    EXPECT_THAT(heard, ElementsAre(Up, EndDrag, Up));
}

TEST_F(ShellTest, TheGameStandsStillInTheBackground) {
    const auto& calls = widget.Add<CountedCalls>();
    const SDL_Event tap{.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT}};
    // Each pair is a way to leave and a way to return. A tap counts as a return as well, even if
    // no window event announces it.
    struct {
        SDL_Event leaves, comesBack;
    } const cases[] = {
        {WindowEvent(SDL_WINDOWEVENT_FOCUS_LOST), WindowEvent(SDL_WINDOWEVENT_FOCUS_GAINED)},
        {WindowEvent(SDL_WINDOWEVENT_FOCUS_LOST), tap},
        {WindowEvent(SDL_WINDOWEVENT_MINIMIZED), tap},
        {WindowEvent(SDL_WINDOWEVENT_MINIMIZED), WindowEvent(SDL_WINDOWEVENT_RESTORED)},
        {WindowEvent(SDL_WINDOWEVENT_MINIMIZED), WindowEvent(SDL_WINDOWEVENT_FOCUS_GAINED)},
    };
    // One frame before the loop gives the counters a known start. Each case then adds two frames,
    // one on leaving and one on returning, so five cases end at 1 + 5 * 2 = 11.
    shell.RunFrame(world);
    int frames = 1, losses = 0;
    for (const auto& [leaves, comesBack] : cases) {
        Send(leaves);
        EXPECT_EQ(calls.focusLosses, ++losses) << "which is when it saves";
        EXPECT_EQ(calls.frames, ++frames);
        const double time = Clock::RealTime();
        // A mouse that moves over the window must not wake the game: neither the frame count nor
        // the clock may change.
        Send({.motion = {.type = SDL_MOUSEMOTION, .x = 5}});
        EXPECT_EQ(calls.frames, frames);
        EXPECT_EQ(Clock::RealTime(), time);
        Send(comesBack);
        EXPECT_EQ(calls.frames, ++frames);
        EXPECT_GT(Clock::RealTime(), time);
        // Returning must also draw again, not just advance the world.
        EXPECT_GT(shell.GetDisplay().LastCounts().calls, 0);
    }
    // Quitting has to work while the game stands still, or a minimized window could not be closed.
    Send(WindowEvent(SDL_WINDOWEVENT_MINIMIZED));
    Send({.type = SDL_QUIT});
    EXPECT_TRUE(world.Quitting());
}

TEST_F(ShellTest, AWindowInTheBackgroundIsDrawnInItsNewSize) {
    Object& masked = world.Create("Masked", &widget);
    RectTransform::In(masked).SetSize({200, 200});
    RectTransform::In(masked).SetAnchoredPosition({400, 0});
    masked.Add<Mask>();
    Object& image = world.Create("Image", &masked);
    RectTransform::In(image).SetSize({200, 200});
    image.Add<Image>().color = {1, 0, 0, 1};
    // Reads the pixel at 13/16 of the width and half the height, the middle of the masked image.
    // At 640 by 360 the offset of 400 shrinks to 200, and 320 + 200 = 520 = 640 * 13 / 16. The
    // fraction lets the same code find the spot in both sizes.
    const auto right = [&] {
        const auto picture = shell.GetDisplay().Picture();
        const glm::ivec2 size = picture->Size();
        return picture->Pixels()[std::size_t(size.y / 2 * size.x + size.x * 13 / 16)];
    };
    Send(WindowEvent(SDL_WINDOWEVENT_FOCUS_LOST));
    const Texture::Pixel before = right();
    SDL_SetWindowSize(shell.GetDisplay().Window(), 640, 360);
    // The focus is still lost here, so the redraw has to come from this event and not from a
    // running game.
    Send(WindowEvent(SDL_WINDOWEVENT_EXPOSED));
    EXPECT_EQ(shell.GetDisplay().Picture()->Size(), glm::ivec2(640, 360));
    // Opaque red, with the red channel in the lowest byte.
    EXPECT_EQ(before, 0xff0000ff);
    EXPECT_EQ(right(), before);
}

TEST(Shell, TheInputMethodShowsItsCandidatesAtTheField) {
    // The picture has half its size here, between bars of 60 pixels.
    Shell shell({.title = "test", .size = {640, 480}, .offscreen = true});
    World world;
    Shell::AddSystems(world);
    Object& canvas = world.Create("Canvas");
    canvas.Add<Canvas>();
    Object& field = world.Create("Field", &canvas);
    RectTransform::In(field).SetSize({200, 40});
    RectTransform::In(field).SetAnchoredPosition({-400, 100});
    field.Add<InputField>().Focus();
    shell.RunFrame(world);
    // At full size the field's center is at 640 - 400 = 240 and 360 - 100 = 260, so its corner is
    // at 140, 240. Half of that is 70, 120, and the upper bar adds 60 to give 180.
    EXPECT_THAT(std::tuple(inputPlace.x, inputPlace.y, inputPlace.w, inputPlace.h),
                testing::FieldsAre(70, 180, 100, 20));
}

TEST_F(ShellTest, AFieldTakesPastedTextUntilReturn) {
    InputField& field = widget.Add<InputField>();
    // The limit counts characters, not bytes: two pastes of four characters are cut to six,
    // although each Chinese character takes three bytes in UTF-8.
    field.limit = 6;
    field.Focus();
    SDL_SetClipboardText("阿灯\nab");
    // Without Ctrl the key must not paste, so the text below holds the clipboard once. The line
    // break in it is dropped.
    PressKey(SDLK_v);
    PressKey(SDLK_v, KMOD_LCTRL);
    EXPECT_EQ(field.GetText(), "阿灯ab");
    PressKey(SDLK_INSERT, KMOD_RSHIFT);
    EXPECT_EQ(field.GetText(), "阿灯ab阿灯");
    PressKey(SDLK_RETURN);
    EXPECT_FALSE(field.Focused());
}

TEST_F(ShellTest, TabGoesOnToTheNextFieldThatIsShown) {
    InputField* fields[4];
    for (InputField*& field : fields) field = &world.Create("Field", &widget).Add<InputField>();
    fields[1]->Owner()->SetActive(false);
    fields[0]->Focus();
    // Field 1 is hidden and gets skipped, and after the last field the order starts again at the
    // first.
    for (const int next : {2, 3, 0}) {
        PressKey(SDLK_TAB);
        EXPECT_TRUE(fields[next]->Focused()) << next;
    }
    for (const int other : {2, 3}) fields[other]->Owner()->SetActive(false);
    PressKey(SDLK_TAB);
    EXPECT_TRUE(fields[0]->Focused()) << "the only one keeps the focus";
}

TEST(Shell, NamesWhatThePackageLacks) {
    const TestFolder folder;
    Resources::Open(folder.Path() / "package");
    EXPECT_THAT(Shell::PackageProblem("Launch"), HasSubstr("package is missing"));
    // Empty files are enough, since the check looks for their presence. The font is looked for
    // before the scene, so each file written here brings up the next problem.
    Files::Write("package/Fonts/Common.font", "");
    EXPECT_THAT(Shell::PackageProblem("Launch"), HasSubstr("no scene \"Launch\""));
    Files::Write("package/Scenes/Launch.template", "");
    EXPECT_EQ(Shell::PackageProblem("Launch"), "");
    Files::Write("package/Scenes/Yard.template", "");
    EXPECT_THAT(Shell::PackageProblem("Garden"), HasSubstr("It has: Launch, Yard."));
}

} // namespace
