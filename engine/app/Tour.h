#pragma once

#include "engine/app/Arguments.h"

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>

// A tour plays the game by a script, off-screen, checks what happens and takes pictures on the way. A script has
// one step a line; content/tours/README.md lists them all.
//
//     wait Panel_Login
//     tap Panel_Login/Button_Start
//     expect text Panel_Tip has 欢迎
//     shot welcome
//
// Steps do something. Values read something, for `expect`, `wait` and `remember`. The engine defines those that need
// only objects and widgets, and the game adds its own by name.
//
// A tour fails at the first step that throws, and at the first error in the log that it hasn't announced.

namespace engine {

class ErrorWatch;
class Object;
class World;

class Tour {
public:
    using Step = std::function<void(Arguments&)>;
    using Value = std::function<std::string(Arguments&)>;

    Tour(World& world, ErrorWatch& errors);
    Tour(const Tour&) = delete;
    Tour& operator=(const Tour&) = delete;

    /// The scene that is loaded before the first frame, unless the script has opened one by then. May be empty.
    std::string firstScene;
    /// The step `shot login` writes to this path followed by "-01-login.png".
    std::filesystem::path pictures;
    /// The number of pictures taken so far.
    int shots = 0;

    /// These throw a TourFailure if the name is taken.
    void AddStep(const std::string& name, Step step);
    void AddValue(const std::string& name, Value value);
    /// Adds a value that reads "true" or "false".
    void AddFlag(const std::string& name, std::function<bool(Arguments&)> flag);

    /// Returns what went wrong and in which line, or an empty text if the last step was reached.
    std::string Play(std::string_view script, int firstLine = 1);
    /// Returns a line of a script without its comment and surrounding blanks.
    static std::string StepIn(std::string_view line);

    // Building blocks for steps. All throw a TourFailure when the tour has failed.

    World& GetWorld() const { return world_; }
    /// Runs one step, written as in a script.
    void Do(const std::string& step);
    /// Runs one frame of the fixed rate.
    void Frame();
    /// Runs frames for that much game time, at least one.
    void Pass(float seconds);
    /// Runs frames until the condition holds. Returns false if that takes longer than the tour's time limit.
    bool WaitFor(const std::function<bool()>& condition);
    /// Returns the shown object that a path names, or null.
    Object* FindShown(std::string_view path) const;
    /// Returns the same for a path that begins below that object.
    static Object* FindShown(const Object& parent, std::string_view path);
    /// Returns the shown object that a path names, and fails if there is none.
    Object& Shown(std::string_view path) const;
    /// Draws the game as it is now into the next numbered picture.
    void Shoot(const std::string& name);

    /// Returns why a condition doesn't hold, or an empty text if it does.
    std::string Check(const std::string& condition) const;

private:
    void AddRunSteps();
    void AddCheckSteps();
    void FailOnErrors();
    void OpenScene(const std::string& name);
    std::string Read(const std::string& value) const;
    void Wait(Arguments& arguments);

    World& world_;
    ErrorWatch& errors_;
    std::map<std::string, Step> steps_;
    std::map<std::string, Value> values_;
    /// How long a wait may take, in seconds of game time.
    float patience_ = 20;
};

} // namespace engine
