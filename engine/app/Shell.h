#pragma once

#include "engine/graphics/Display.h"
#include "engine/scene/World.h"

#include <memory>
#include <string>

// The shell runs a world on a machine: it opens the window and the speakers, hands on what the player
// does, and keeps the frames at their rate. Off-screen there is no window, nothing is heard, and
// frames follow each other as fast as they are drawn.

namespace engine {

class Shell {
public:
    static constexpr int framesPerSecond = 45;

    /// Ends the program with one clear line when the machine can't draw.
    explicit Shell(const Display::Settings& settings);
    ~Shell();

    /// Every system of the engine, in the order of their turns.
    static void AddSystems(World& world);

    /// Runs frames until the window is closed or the game quits.
    void Run(World& world);
    /// One frame of the fixed rate, drawn.
    void Frame(World& world);

    Display& GetDisplay() { return *display_; }

private:
    void HandOnEvents(World& world);

    std::unique_ptr<Display> display_;
};

} // namespace engine
