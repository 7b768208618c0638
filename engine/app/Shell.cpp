/*
 * Turns SDL's events into the engine's input events and paces the frames of a world. Run calls
 * RunFrame, which first lets ForwardEvents drain SDL's queue and then runs and shows a frame,
 * unless the game already was in the background and stays there. HandleWindowEvent keeps hasFocus_
 * and the display's paused flag, and UpdateBackground derives inBackground_ from the two after
 * each event, so a single event can put the game to sleep or wake it. The free functions at the
 * top convert places, keys and clipboard text for Translate and PlaceInputMethod.
 */
#include "engine/app/Shell.h"

#include "engine/base/Clock.h"
#include "engine/base/Device.h"
#include "engine/base/ReplaceAll.h"
#include "engine/base/Text.h"
#include "engine/contacts/Contacts.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/WorldRenderer.h"
#include "engine/motion/Motion.h"
#include "engine/sound/Speakers.h"
#include "engine/ui/Interface.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

#include <SDL.h>

#include <glm/common.hpp>

#include <chrono>
#include <csignal>
#include <cstdlib>
#include <iostream>
#include <optional>
#include <set>
#include <thread>
#include <utility>

namespace engine {

namespace {

// Printable characters have no entry, since SDL delivers them as SDL_TEXTINPUT. Translate drops a
// key for which this returns nothing.
std::optional<Key> KeyOf(SDL_Keycode code) {
    switch (code) {
    case SDLK_BACKSPACE:
        return Key::Backspace;
    case SDLK_DELETE:
        return Key::Delete;
    case SDLK_LEFT:
        return Key::Left;
    case SDLK_RIGHT:
        return Key::Right;
    case SDLK_HOME:
        return Key::Home;
    case SDLK_END:
        return Key::End;
    case SDLK_UP:
        return Key::Up;
    case SDLK_DOWN:
        return Key::Down;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
        return Key::Return;
    case SDLK_TAB:
        return Key::Tab;
    default:
        return std::nullopt;
    }
}

/// SDL places the mouse in points, which differ from pixels on a dense display.
glm::vec2 PixelsPerPoint(SDL_Window* window) {
    // A window 1280 points wide with a drawable of 2560 pixels gives 2.
    glm::ivec2 points, pixels;
    SDL_GetWindowSize(window, &points.x, &points.y);
    SDL_GL_GetDrawableSize(window, &pixels.x, &pixels.y);
    return glm::vec2(pixels) / glm::vec2(points);
}

/// Converts a mouse position to screen units.
glm::vec2 FromMouse(SDL_Window* window, int x, int y) {
    return Screen::FromWindow(glm::vec2(x, y) * PixelsPerPoint(window));
}

// The inverse of FromMouse, rounded because SDL takes whole points.
glm::ivec2 ToMouse(SDL_Window* window, glm::vec2 point) {
    return glm::round(Screen::ToWindow(point) / PixelsPerPoint(window));
}

// SDL gives a finger's place as a fraction of the window, so the points don't matter here: 0.25 of
// 2560 pixels is pixel 640.
glm::vec2 FromFinger(SDL_Window* window, float x, float y) {
    glm::ivec2 pixels;
    SDL_GL_GetDrawableSize(window, &pixels.x, &pixels.y);
    return Screen::FromWindow(glm::vec2(x, y) * glm::vec2(pixels));
}

/// The mouse is pointer 0, fingers count from 1.
int PointerOf(SDL_FingerID finger) {
    // SDL's finger ids have 64 bits, and the remainder makes them fit an int: id 2005 becomes
    // pointer 6. The 1 keeps the first finger apart from the mouse.
    return 1 + static_cast<int>(finger % 1000);
}

// The masks cover the left and the right modifier key, and other modifiers may be held as well.
bool IsPaste(const SDL_Keysym& key) {
    return (key.sym == SDLK_v && (key.mod & KMOD_CTRL)) || (key.sym == SDLK_INSERT && (key.mod & KMOD_SHIFT));
}

std::string ClipboardText() {
    // SDL allocates this text and leaves it to the caller to free with SDL_free. It is copied into
    // the result before that happens.
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

std::optional<InputEvent> Translate(const SDL_Event& event, SDL_Window* window) {
    switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: {
        // The right button counts as a key that is reported on release. Its press falls through to
        // the next check, which drops it.
        if (event.type == SDL_MOUSEBUTTONUP && event.button.button == SDL_BUTTON_RIGHT)
            return InputEvent::Released(Key::MouseRight);
        // SDL also makes mouse events out of touches. The finger events below already cover those,
        // so without this check one tap would press twice, as pointer 0 and as a finger.
        if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) return std::nullopt;
        const glm::vec2 place = FromMouse(window, event.button.x, event.button.y);
        return event.type == SDL_MOUSEBUTTONDOWN ? InputEvent::Down(place) : InputEvent::Up(place);
    }
    case SDL_MOUSEMOTION:
        if (event.motion.which == SDL_TOUCH_MOUSEID) return std::nullopt;
        return InputEvent::Move(FromMouse(window, event.motion.x, event.motion.y));
    case SDL_FINGERDOWN:
        return InputEvent::Down(FromFinger(window, event.tfinger.x, event.tfinger.y),
                                PointerOf(event.tfinger.fingerId));
    case SDL_FINGERMOTION:
        return InputEvent::Move(FromFinger(window, event.tfinger.x, event.tfinger.y),
                                PointerOf(event.tfinger.fingerId));
    case SDL_FINGERUP:
        return InputEvent::Up(FromFinger(window, event.tfinger.x, event.tfinger.y), PointerOf(event.tfinger.fingerId));
    case SDL_TEXTINPUT:
        return InputEvent::Typed(event.text.text);
    case SDL_TEXTEDITING:
        // This text is still being composed in the input method. What the player finally chooses
        // arrives as SDL_TEXTINPUT.
        return InputEvent::Composed(event.edit.text);
    case SDL_KEYDOWN:
        if (IsPaste(event.key.keysym)) return InputEvent::Typed(ClipboardText());
        if (const auto key = KeyOf(event.key.keysym.sym)) return InputEvent::Pressed(*key);
        return std::nullopt;
    case SDL_KEYUP:
        if (const auto key = KeyOf(event.key.keysym.sym)) return InputEvent::Released(*key);
        return std::nullopt;
    default:
        return std::nullopt;
    }
}

/// Tells the input method where the field is, so that it shows its candidates there.
void PlaceInputMethod(SDL_Window* window, const InputField& field) {
    const RectTransform* rect = RectTransform::Of(field.Owner());
    if (!rect) return;
    // The corner is relative to the pivot: a size of 200 x 40 with the pivot at 0.5, 0.5 gives
    // -100, -20, and adding the size gives the opposite corner at 100, 20.
    const glm::vec2 lower = -rect->Pivot() * rect->Size();
    const glm::ivec2 left = ToMouse(window, rect->ToScreen(lower));
    const glm::ivec2 right = ToMouse(window, rect->ToScreen(lower + rect->Size()));
    // The y of a window grows downwards, so the upper right corner has the smaller one. With
    // left.y at 600 and right.y at 560 the rectangle starts at 560 and is 40 high.
    const SDL_Rect place{left.x, right.y, right.x - left.x, left.y - right.y};
    // Each call is a message to the input method.
    static SDL_Rect last{};
    // ForwardEvents comes here in each frame while a field has the focus, so a field that stays in
    // place must not send anything.
    if (SDL_RectEquals(&place, &last)) return;
    last = place;
    SDL_SetTextInputRect(&place);
}

/// Requests to the server carry the window's size in pixels.
void UpdateDeviceInfo(SDL_Window* window) {
    glm::ivec2 pixels;
    SDL_GL_GetDrawableSize(window, &pixels.x, &pixels.y);
    Device::SetWindowSize(pixels.x, pixels.y);
}

/// Closing the terminal ends the game like SIGTERM, which SDL turns into a quit, so that the game is saved. What it
/// prints by then may go into a broken pipe.
void QuitWithTheTerminal() {
    // signal() returns the former handler. If SIGHUP was ignored, as under nohup, that is put
    // back, so the game still outlives its terminal.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    // With a handler that does nothing, writing to a broken pipe returns an error instead of
    // ending the process. Unlike SIG_IGN, a handler isn't passed on to programs that the process
    // executes.
    std::signal(SIGPIPE, [](int) {});
}

} // namespace

Shell::Shell(const Display::Settings& settings) {
    std::string problem;
    display_ = Display::Open(settings, problem);
    if (!display_) {
        if (settings.offscreen)
            std::cerr << problem << std::endl;
        else
            ReportProblem(settings.title, problem);
        std::exit(1);
    }
    UpdateDeviceInfo(display_->Window());
    // Off-screen, signals keep their handling and the speakers stay closed. The device info above
    // is set in both cases.
    if (settings.offscreen) return;
    QuitWithTheTerminal();
    Speakers::Open();
}

Shell::~Shell() {
    Speakers::Close();
    // A game that is closed in the background has paused the clock, which would otherwise outlast
    // the shell.
    Clock::Resume();
}

void Shell::OpenPackage(const std::filesystem::path& package) {
    // The folder has to be open before the font can be loaded from it.
    Resources::Open(package);
    Text::SetCommonFont(Resources::Load<Font>("Fonts/Common"));
}

// The set sorts the names and merges files that differ only in their extension. If the folder is
// missing, the error code makes the loop run over nothing instead of throwing, and the list is
// empty.
static std::string SceneNames() {
    std::set<std::string> names;
    std::error_code noFolder;
    for (const auto& file : std::filesystem::directory_iterator(Resources::Package() / "Scenes", noFolder))
        names.insert(file.path().stem().string());
    std::string list;
    for (const std::string& name : names) list += (list.empty() ? "" : ", ") + name;
    return list;
}

// The font is checked first, as a sign that there is a package at all. Only then is it worth
// listing the scenes.
std::string Shell::PackageProblem(const std::string& firstScene) {
    const std::string folder = Resources::Package().string();
    if (!Resources::Exists("Fonts/Common", ".font"))
        return "The game's package is missing from " + folder + ". Build or install the game again.";
    if (!Resources::Exists("Scenes/" + firstScene, ".template"))
        return "The package in " + folder + " has no scene \"" + firstScene + "\". It has: " + SceneNames() + ".";
    return "";
}

void Shell::ReportProblem(const std::string& title, const std::string& problem) {
    std::cerr << problem << std::endl;
    // Without an X11 or Wayland display there is nowhere to show a box, so the line on the
    // terminal has to do.
    if (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY")) return;
    // SDL's own message box doesn't wrap, so a long line would leave the screen on both sides.
    const std::string lines = Trim(ReplaceAll(ReplaceAll(problem, ". ", ".\n"), "。", "。\n"));
    // In other locales it garbles Chinese, or leaves it out.
    setenv("LC_ALL", "C.UTF-8", 1);
    // It needs no parent window, so it also works when opening the display has failed. It returns
    // once the player closes the box.
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), lines.c_str(), nullptr);
}

// ForwardEvents asks the world for its Interface, so this has to come before the first RunFrame.
void Shell::AddSystems(World& world) {
    world.AddSystem<Contacts>();
    world.AddSystem<Motion>();
    world.AddSystem<WorldRenderer>();
    world.AddSystem<Interface>();
}

void Shell::Run(World& world) {
    using namespace std::chrono;
    auto next = steady_clock::now();
    while (!world.Quitting()) {
        RunFrame(world);
        // The rate is read anew for each frame, so a change takes effect at once.
        // SetTargetFrameRate keeps it at 1 or more, which rules out a division by zero.
        const auto frameTime = duration_cast<steady_clock::duration>(duration<double>(1.0 / targetFrameRate_));
        // Time lost in a slow frame isn't made up by a burst of fast ones. At 45 frames a second,
        // a frame that takes 5 ms is followed by a sleep until 22.2 ms. One that takes 60 ms is
        // followed by the next at once, and that one is due to end at 82.2 ms.
        next = std::max(next + frameTime, steady_clock::now());
        std::this_thread::sleep_until(next);
    }
}

void Shell::RunFrame(World& world) {
    const bool wasInBackground = inBackground_;
    ForwardEvents(world);
    // Both values are needed: the frame that enters the background and the one that leaves it
    // still run. So does one after a request to quit, even in the background.
    if (wasInBackground && inBackground_ && !world.WillQuit()) return;
    world.Frame();
    if (!display_->paused) display_->Show();
}

void Shell::UpdateBackground(World& world) {
    const bool isMinimised = display_->paused;
    const bool inBackground = isMinimised || !hasFocus_;
    // exchange() stores the new state and returns the old one, so the clock and the speakers are
    // touched only when the state changes, not at each event.
    if (inBackground == std::exchange(inBackground_, inBackground)) return;
    inBackground ? Clock::Pause() : Clock::Resume();
    Speakers::SetPaused(inBackground);
    if (!inBackground) return;
    // ForwardEvents drops input in the background, so the release of a finger that is down now
    // would never arrive.
    world.Get<Interface>().Push(InputEvent::Cancelled());
    world.LoseFocus();
}

// The step is 1/45 of a second however long the frame really takes, and SetTargetFrameRate has no
// influence on it.
void Shell::Frame(World& world) {
    world.Frame(1.0f / kFramesPerSecond);
}

void Shell::HandleWindowEvent(World& world, int event) {
    switch (event) {
    case SDL_WINDOWEVENT_FOCUS_LOST:
        hasFocus_ = false;
        return;
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        UpdateDeviceInfo(display_->Window());
        return display_->FitWindow();
    case SDL_WINDOWEVENT_EXPOSED:
        // The window may have another size than in the last frame.
        if (!inBackground_ || display_->paused) return;
        // In the foreground the next frame draws the window anyway. A visible window in the
        // background gets no frames, so it is drawn here without moving the world on.
        world.Draw();
        return display_->Show();
    case SDL_WINDOWEVENT_MINIMIZED:
        display_->paused = true;
        return;
    // A window that was maximised comes back without being "restored", and some desktops only give it the focus.
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        hasFocus_ = true;
        [[fallthrough]];
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED:
        // Being restored doesn't set hasFocus_, so a window that is visible without the focus
        // stays in the background.
        display_->paused = false;
    }
}

void Shell::ForwardEvents(World& world) {
    Interface& interface = world.Get<Interface>();
    const InputField* field = interface.Focused();
    const bool typing = field != nullptr;
    // SDL is told only when typing begins or ends. The focus is the one that the previous frame
    // left behind, since this frame's events aren't read yet.
    if (typing != (SDL_IsTextInputActive() == SDL_TRUE)) typing ? SDL_StartTextInput() : SDL_StopTextInput();
    if (typing) PlaceInputMethod(display_->Window(), *field);

    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        if (event.type == SDL_QUIT) world.Quit();
        if (event.type == SDL_WINDOWEVENT) HandleWindowEvent(world, event.window.event);
        // Who can tap the window sees it, whatever the desktop has told.
        if (event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_FINGERDOWN)
            HandleWindowEvent(world, SDL_WINDOWEVENT_FOCUS_GAINED);
        // This comes before the input is forwarded, so the tap that wakes the game also reaches
        // the interface, while input that arrives in the background is dropped.
        UpdateBackground(world);
        if (inBackground_) continue;
        if (auto input = Translate(event, display_->Window())) interface.Push(std::move(*input));
    }
}

} // namespace engine
