#pragma once

#include "engine/app/Tour.h"
#include "engine/base/Text.h"
#include "game/records/Engine.h"

// The steps and values that the game adds to tours. Each subject has a file of its own in this folder, which
// registers itself:
//
//     static const TourSteps steps([](Tour& tour) {
//         tour.AddStep("coins", [](Arguments& arguments) { TourSavedGame().CoinNum = arguments.Int(); });
//         tour.AddValue("coins", [](Arguments&) { return ToText(TourSavedGame().CoinNum); });
//     });

namespace game {

struct GameProgressData;
struct RoleData;
class PlayerControl;

class TourSteps {
public:
    explicit TourSteps(void (*add)(Tour&));

    /// Adds the steps and values of all subjects.
    static void AddAll(Tour& tour);
};

/// Seconds until a new floor has faded in.
constexpr float kFloorFadeIn = 1.1f;

/// Returns whether a role has entered the building. It hasn't while a save is being prepared.
bool IsInPlay();

// Each of these fails the tour if there is none.

GameProgressData& TourSavedGame();
RoleData& TourRole();
PlayerControl& TourPlayer();

} // namespace game
