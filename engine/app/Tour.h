#pragma once

#include "engine/app/Shell.h"

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

// A tour plays the game by a script, off-screen, and takes pictures on the way. It is how we see what
// the players see. A script has one step a line; a path names an object, and what lies below it however deep:
//
//     # The first frames
//     after first-floor             starts the game again where that tour stopped
//     scene Yard                    begins in that scene, and not where the game begins
//     wait Panel_Login              until it is shown, for at most 20 seconds of game time
//     shot login                    a picture, 01-login.png
//     tap Panel_Login/Button_Start  fails when something else lies over it
//     type 阿灯                     into the field that was tapped before, in place of what it held
//     drag 180,170 200,300 1.5      press, move in a quarter of a second, hold for that many seconds, release;
//                                   in units of the screen, from the lower left corner
//     pass 0.5                      seconds of game time
//
// The game adds steps of its own by name. The first step that fails ends the tour with a line that
// says where it stands in the script and what was expected.

namespace engine {

class Tour {
public:
    /// Gives what went wrong, or an empty text.
    using Step = std::function<std::string(const std::string& rest)>;

    /// Pictures go to the folder, and the world begins with the scene unless the script names another.
    Tour(Shell& shell, World& world, std::filesystem::path pictures, std::string firstScene);

    void AddStep(std::string name, Step step) { steps_[std::move(name)] = std::move(step); }
    /// True when the last step was reached.
    bool Play(std::string_view name, std::string_view script);

    /// Steps of the game can be made of these.
    void Pass(float seconds);
    /// Runs frames until the condition holds; false when it takes too long.
    bool WaitFor(const std::function<bool()>& condition, float seconds = 20);
    Object* FindShown(std::string_view path) const;

private:
    std::string Do(const std::string& line);

    std::string OpenScene(const std::string& name);
    std::string Wait(const std::string& path);
    std::string Shoot(const std::string& name);
    std::string Tap(const std::string& path);
    std::string Type(const std::string& text);
    std::string Drag(const std::string& rest);
    std::string PassTime(const std::string& seconds);

    Shell& shell_;
    World& world_;
    std::filesystem::path pictures_;
    std::string firstScene_;
    std::map<std::string, Step, std::less<>> steps_;
    std::string name_;
    bool begun_ = false;
    int shots_ = 0;
};

} // namespace engine
