/*
 * Gathers the functions that add steps to tours, and looks up the saved game, role and player that
 * steps work on. Constructing a TourSteps only stores its function in a shared list; AddAll later
 * runs the list on a tour.
 */
#include "game/devtools/tours/TourSteps.h"

#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/records/GameProgressData.h"

namespace game {

// The list is created on first use, so TourSteps objects in other files can register in whatever
// order their files are initialized.
static std::vector<void (*)(Tour&)>& Subjects() {
    static std::vector<void (*)(Tour&)> subjects;
    return subjects;
}

TourSteps::TourSteps(void (*add)(Tour&)) {
    Subjects().push_back(add);
}

void TourSteps::AddAll(Tour& tour) {
    for (const auto add : Subjects()) add(tour);
}

bool IsInPlay() {
    return BattleManager::Instance().player;
}

GameProgressData& TourSavedGame() {
    Require(GameProgressData::Instance(), "there is no saved game; begin with `save hall`, or sign in");
    return *GameProgressData::Instance();
}

RoleData& TourRole() {
    Require(TourSavedGame().CurrentRole(), "there is no current role");
    return *TourSavedGame().CurrentRole();
}

PlayerControl& TourPlayer() {
    Require(IsInPlay(), "no role is in play");
    return *BattleManager::Instance().player;
}

} // namespace game
