// Steps that play and read stories.

#include "game/designdata/rows/StoryRows.h"
#include "game/devtools/tours/TourSteps.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/camera/CameraFadeOut.h"
#include "game/exploration/screens/UIDialogManager.h"

namespace game {
namespace {

/// Returns whether one of the story panels was there to tap.
bool TapStory(Tour& tour) {
    // Without a panel nothing is tapped, so the tap can't hit something else on the screen.
    if (!tour.FindShown("Panel_StoryDialog") && !tour.FindShown("Panel_StoryMessage")) return false;
    tour.Do("tap 640,400");
    return true;
}

void ReadToTheEnd(Tour& tour) {
    constexpr int mostTaps = 200;
    Require(TapStory(tour), "no story is being told");
    // The condition itself taps, and the loop ends when no panel is left. The first tap was made
    // above, so a story of 200 taps passes and the 201st fails the tour.
    for (int taps = 1; TapStory(tour); ++taps) Require(taps < mostTaps, "the story doesn't end");
}

const TourSteps steps([](Tour& tour) {
    tour.AddStep("story", [](Arguments& arguments) {
        const int dialogID = arguments.Int();
        // Checked before the story starts, so that a wrong ID fails here with a clear message.
        Require(Dialog_Dialog::Exists(dialogID), "Dialog_Dialog has no such row");
        UIDialogManager::StartDialogWhenExploring(dialogID);
    });
    tour.AddStep("next", [&tour](Arguments& arguments) {
        // Each of the taps asked for must find a panel; 0 taps nothing.
        for (int taps = arguments.Int(); taps > 0; --taps) Require(TapStory(tour), "the story has ended");
    });
    tour.AddStep("read", [&tour](Arguments&) { ReadToTheEnd(tour); });
    tour.AddFlag("tinted", [](Arguments&) {
        // Without the effect the flag is simply false.
        const CameraFadeOut* effect = BattleManager::Instance().cameraFadeOut;
        return effect && effect->matFadeOut->GetFloat("_HoloOn") != 0;
    });
});

} // namespace
} // namespace game
