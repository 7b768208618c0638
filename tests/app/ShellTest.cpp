#include "engine/app/Shell.h"
#include "engine/base/Device.h"

#include "engine/sound/Speakers.h"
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

namespace {

/// A shell with one widget that fills the screen. It gets its events as from a real window.
class ShellTest : public testing::Test {
protected:
    ShellTest() {
        Shell::AddSystems(world);
        widget.Add<Canvas>();
        widget.Add<Image>();
    }

    void Send(SDL_Event event) {
        SDL_PushEvent(&event);
        shell.RunFrame(world);
    }
    void SendToWindow(SDL_WindowEventID what) { Send({.window = {.type = SDL_WINDOWEVENT, .event = Uint8(what)}}); }
    void PressKey(SDL_Keycode key, SDL_Keymod modifier = KMOD_NONE) {
        Send({.key = {.type = SDL_KEYDOWN, .keysym = {.sym = key, .mod = Uint16(modifier)}}});
    }

    Shell shell{{.title = "test", .offscreen = true}};
    World world;
    Object& widget = world.Create("Widget");
};

TEST(Shell, ReportsTheSizeOfItsWindowAsTheDevices) {
    const TestFolder folder;
    const Shell shell({.title = "test", .size = {320, 180}, .offscreen = true});
    EXPECT_EQ(glm::ivec2(Device::Info().windowWidth, Device::Info().windowHeight), glm::ivec2(320, 180));
}

TEST_F(ShellTest, LosingTheFocusLetsGoOfAllFingersWithoutAClickOrDrop) {
    using enum PointerAction;
    std::vector<PointerAction> heard;
    for (const PointerAction action : {Up, Click, Drop, EndDrag})
        widget.GetOrAdd<PointerEvents>().On(action).Add([&, action](const PointerEvent&) { heard.push_back(action); });
    Interface& interface = world.Get<Interface>();
    interface.Push(InputEvent::Down({100, 100}, 1));
    interface.Push(InputEvent::Move({200, 100}, 1));
    interface.Push(InputEvent::Down({500, 100}, 2));
    SendToWindow(SDL_WINDOWEVENT_FOCUS_LOST);
    interface.Push(InputEvent::Up({500, 100}, 2));
    shell.RunFrame(world);
    EXPECT_THAT(heard, ElementsAre(Up, EndDrag, Up));
}

TEST_F(ShellTest, NeitherDrawsNorSoundsWhileMinimised) {
    SendToWindow(SDL_WINDOWEVENT_MINIMIZED);
    EXPECT_EQ(shell.GetDisplay().LastCounts().calls, 0);
    EXPECT_TRUE(Speakers::Muted());
    SendToWindow(SDL_WINDOWEVENT_RESTORED);
    EXPECT_GT(shell.GetDisplay().LastCounts().calls, 0);
    EXPECT_FALSE(Speakers::Muted());
}

TEST_F(ShellTest, AFieldTakesPastedTextUntilReturn) {
    InputField& field = widget.Add<InputField>();
    field.limit = 6;
    field.Focus();
    SDL_SetClipboardText("阿灯\nab");
    PressKey(SDLK_v);
    PressKey(SDLK_v, KMOD_LCTRL);
    EXPECT_EQ(field.GetText(), "阿灯ab");
    PressKey(SDLK_INSERT, KMOD_RSHIFT);
    EXPECT_EQ(field.GetText(), "阿灯ab阿灯");
    PressKey(SDLK_RETURN);
    EXPECT_FALSE(field.Focused());
}

TEST(Shell, NamesWhatThePackageLacks) {
    const TestFolder folder;
    Resources::Open(folder.Path() / "package");
    EXPECT_THAT(Shell::PackageProblem("Launch"), HasSubstr("package is missing"));
    Files::Write("package/Fonts/Common.font", "");
    EXPECT_THAT(Shell::PackageProblem("Launch"), HasSubstr("no scene \"Launch\""));
    Files::Write("package/Scenes/Launch.template", "");
    EXPECT_EQ(Shell::PackageProblem("Launch"), "");
    Files::Write("package/Scenes/Yard.template", "");
    EXPECT_THAT(Shell::PackageProblem("Garden"), HasSubstr("It has: Launch, Yard."));
}

} // namespace
