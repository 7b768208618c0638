#pragma once

#include "engine/graphics/Display.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <filesystem>
#include <memory>

// The shell runs a world on a machine: it opens the window and the speakers, forwards input, and limits the frame rate.
//
// The game stands still, silently, while its window is minimised or another one has the focus, like an app in the
// background of a phone. The frame in which that begins still runs: it lets go of all fingers, and components save in
// OnFocusLost. The game goes on once the window has the focus or is tapped, since some desktops never give the focus.
//
// Off-screen there is no window and no sound, frames run without a pause, and a picture is drawn only on request.

namespace engine {

class Shell {
public:
    static constexpr int kFramesPerSecond = 45;

    /// Exits with a one-line message if the machine can't render.
    explicit Shell(const Display::Settings& settings);
    ~Shell();

    /// Opens the folder that all resources are loaded from, and loads the default font. Needs no window.
    static void OpenPackage(const std::filesystem::path& package);
    /// Returns why the opened package can't start with that scene, or an empty text if it can.
    static std::string PackageProblem(const std::string& firstScene);
    /// Tells the player why the game can't start: in one line on the terminal, and in a message box where there
    /// is a screen.
    static void ReportProblem(const std::string& title, const std::string& problem);
    /// Adds every system of the engine, in update order.
    static void AddSystems(World& world);

    /// Sets the frame rate that Run keeps to. Off-screen frames always have the default rate.
    static void SetTargetFrameRate(int rate) { targetFrameRate_ = std::max(1, rate); }
    /// Runs frames until the window is closed or the game quits.
    void Run(World& world);
    /// Forwards input and, unless the game is in the background, runs one frame and shows it.
    void RunFrame(World& world);
    /// Runs one frame of the fixed length, without showing it.
    static void Frame(World& world);

    Display& GetDisplay() { return *display_; }

private:
    static inline int targetFrameRate_ = kFramesPerSecond;

    void ForwardEvents(World& world);
    void HandleWindowEvent(World& world, int event);
    void UpdateBackground(World& world);

    std::unique_ptr<Display> display_;
    bool hasFocus_ = true;
    bool inBackground_ = false;
};

} // namespace engine
