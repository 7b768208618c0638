#pragma once

#include "engine/app/Tour.h"
#include "engine/ui/InputEvent.h"
#include "game/records/GameProgressData.h"
#include "tests/climb/Record.h"

#include <glm/vec2.hpp>

#include <fstream>
#include <random>

// The climber's eyes and hand, for one start of the game. It reads the scene and the saved game freely, and acts only
// by putting fingers on the screen. What it does with them is decided in Behaviours.h.
//
// Every frame goes through `Frame`, which keeps the record, fails a climb that is stuck, and kills the game when that
// is due.

namespace game::climb {

class Climber {
public:
    Climber(Tour& tour, const Options& options, Record& record);

    Tour& tour;
    const Options& options;
    Record& record;

    void Frame();
    void Pass(float seconds);
    /// Runs frames until the condition holds. Returns false if it doesn't within that many seconds.
    bool WaitFor(const std::function<bool()>& condition, float seconds);

    /// Returns the shown object that a tour's path names, or null. The path must begin with a panel.
    Object* Shown(std::string_view path);

    /// Returns whether a finger on the widget's middle would hit it.
    bool CanTap(const Object& widget) const;
    /// Both return false, and only let a frame pass, if the widget isn't shown or something lies over it.
    bool Tap(const Object* widget);
    bool Tap(std::string_view path) { return Tap(Shown(path)); }
    /// Also waits until the window that the tap opens or closes has come to rest.
    bool Choose(const Object* widget);
    bool Choose(std::string_view path) { return Choose(Shown(path)); }
    void TapAt(glm::vec2 place);
    void Drag(glm::vec2 from, glm::vec2 to);
    /// Types into the field that has the focus.
    void Type(const std::string& text) { Send(InputEvent::Typed(text)); }

    /// Holds the joystick in that direction for one frame.
    void Steer(glm::vec2 direction);
    void ReleaseJoystick();

    /// The climber's own dice, which leave the game's random numbers alone.
    float Between(float lowest, float highest);
    int Below(int end);

    /// Writes a line of the diary.
    void Note(const std::string& text);
    void TakePicture(const std::string& name);

private:
    void Send(InputEvent event);
    void TimeFrame();
    void WatchVisit();
    void WatchFight();
    void RecordVictory();
    void FailIfStuck();
    void Kill();

    std::mt19937 dice_;
    std::ofstream diary_;
    std::map<std::string, Ref<Object>, std::less<>> panels_;
    bool steering_ = false;
    long frames_ = 0;
    /// In the record's seconds, like `progressAt_`.
    double killAt_ = 0;

    /// How far the player had come at the last check, and since when that is so.
    std::string progress_;
    double progressAt_ = 0;

    /// The running fight, as of the last frame.
    struct {
        bool isRunning = false;
        int hits = 0, hitsInRound = 0, hp = 0;
        double hurt = 0;
    } fight_;
};

glm::vec2 MiddleOf(const Object& widget);

// Shorthands for what the eyes read most.

GameProgressData& SavedGame();
RoleData& Role();
PlayerInfo& Strength();
int FullHP();
/// Returns whether a role stands in the hall or on a floor.
bool IsOnFloor();

} // namespace game::climb
