// Steps that do what the guide asks, and the value that reads what it points at.

#include "engine/ui/Canvas.h"
#include "game/core/screens/UIManager.h"
#include "game/devtools/tours/TourSteps.h"
#include "game/exploration/screens/NewGuideuUI.h"
#include "game/exploration/screens/guide/Spotlights.h"

namespace game {
namespace {

const Spotlight* ShownSpotlight() {
    return UIManager::Inst().newGuideuUI->ShownSpotlight();
}

std::string TargetName() {
    const Spotlight* spotlight = ShownSpotlight();
    return spotlight && spotlight->Target() ? spotlight->Target()->Owner()->name : "none";
}

bool AwaitsTap() {
    const Spotlight* spotlight = ShownSpotlight();
    return spotlight && UIManager::Inst().canvasGroup->takesInput &&
           (spotlight->WaitsForTarget() || spotlight->ClosesOnTap());
}

void WaitForStep(Tour& tour, const std::string& target) {
    // The previous step can linger for a moment while its window opens.
    const bool came = tour.WaitFor([&] { return TargetName() == target && AwaitsTap(); });
    Require(came, Format("the guide doesn't wait at {0}; it points at {1}", target, TargetName()));
    tour.Frame();
}

void TapTheHole(Tour& tour) {
    // The hole is counted from the middle of the screen, which tours call 640,360 at any width.
    const glm::vec2 middle = ShownSpotlight()->RestingHole().center + glm::vec2(640, 360);
    tour.Do(Format("tap {0},{1}", middle.x, middle.y));
}

const TourSteps steps([](Tour& tour) {
    tour.AddStep("guide", [&tour](Arguments& arguments) { WaitForStep(tour, arguments.Word()); });
    tour.AddStep("follow", [&tour](Arguments& arguments) {
        do {
            WaitForStep(tour, arguments.Word());
            TapTheHole(tour);
        } while (!arguments.Empty());
    });
    tour.AddValue("guide", [](Arguments&) { return TargetName(); });
});

} // namespace
} // namespace game
