// Steps and values for the things that happen on floors: hazards, random events and the angel's game.

#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"
#include "game/devtools/tours/TourSteps.h"
#include "game/exploration/scene/objects/Hazards.h"
#include "game/exploration/screens/UIJoystickPanel.h"
#include "game/exploration/screens/UISmallGame.h"

namespace game {
namespace {

using namespace FindSmallOrBig;

/// Taps the circle that the round asks for, or the other one.
void TapCircle(Tour& tour, bool correct) {
    const PlayControl& play = UIManager::Inst().SmallGameUI->smallGameControl->gameControl->Play();
    const bool asksForLeft =
        play.trueResult == PlayControl::ResultType::num ? play.left.num > play.right.num : IsBig(play.left.type);
    const bool tapsLeft = asksForLeft == correct;
    const bool isBig = IsBig((tapsLeft ? play.left : play.right).type);
    tour.Do(Format("tap Panel_SmallGameUI/{0}/{1}", tapsLeft ? "Left" : "Right", isBig ? "Big" : "Small"));
    // A quicker answer than a player can give would count as a double tap.
    tour.Pass(0.3f);
}

std::string Glow(const Object& hazard) {
    return ToText(hazard.Find("Patch")->Get<MeshRenderer>()->material->GetColor("_EmissionColor").r);
}

const TourSteps steps([](Tour& tour) {
    tour.AddStep("circles", [&tour](Arguments& arguments) {
        const std::string answer = arguments.Word();
        Require(answer == "right" || answer == "wrong", "circles are tapped right or wrong");
        for (int count = arguments.Int(); count > 0; --count) TapCircle(tour, answer == "right");
    });
    tour.AddValue("glow", [&tour](Arguments& arguments) { return Glow(tour.Shown(arguments.Word())); });
    tour.AddFlag("slowed", [](Arguments&) { return UIManager::Inst().josystickPanel->IsSlowDown(); });
    tour.AddFlag("dizzy", [](Arguments&) { return UIManager::Inst().josystickPanel->IsDizzy(); });
});

} // namespace
} // namespace game
