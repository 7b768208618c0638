#pragma once

#include "engine/graphics/Display.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <filesystem>
#include <memory>

// The shell runs a world on a machine: it opens the window and the speakers, hands on what the player
// does, and keeps the frames at their rate. Off-screen there is no window, nothing is heard, frames
// follow each other without a pause, and a picture is drawn only when somebody asks for it.

namespace engine {

class Shell {
public:
    static constexpr int framesPerSecond = 45;

    /// Ends the program with one clear line when the machine can't draw.
    explicit Shell(const Display::Settings& settings);
    ~Shell();

    /// Takes everything from that folder, the font of all texts first. No window is needed for it.
    static void OpenPackage(const std::filesystem::path& package);
    /// Returns why the opened package can't start with that scene, or an empty text if it can.
    static std::string PackageProblem(const std::string& firstScene);
    /// Tells the player why the game can't start: in one line on the terminal, and in a message box where there
    /// is a screen.
    static void ReportProblem(const std::string& title, const std::string& problem);
    /// Every system of the engine, in the order of their turns.
    static void AddSystems(World& world);

    /// Sets the frame rate that Run keeps to. Off-screen frames always have the default rate.
    static void SetTargetFrameRate(int rate) { targetFrameRate_ = std::max(1, rate); }
    /// Runs frames until the window is closed or the game quits.
    void Run(World& world);
    /// Hands on what the player did, runs one frame, and shows it unless the window is minimised.
    void RunFrame(World& world);
    /// One frame of the fixed rate, ready to be drawn.
    static void Frame(World& world);

    Display& GetDisplay() { return *display_; }

private:
    static inline int targetFrameRate_ = framesPerSecond;

    void HandOnEvents(World& world);
    void HandleWindowEvent(World& world, int event);
    void SetMinimised(bool minimised);

    std::unique_ptr<Display> display_;
};

} // namespace engine
