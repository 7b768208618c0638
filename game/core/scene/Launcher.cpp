/*
 * Loads the main scene with its activation held back, while a counter that rises by at most one
 * per frame drives the bar and the text. Only at 100 may the scene activate, and the launch scene
 * is unloaded after that.
 */
#include "game/core/scene/Launcher.h"

#include "engine/base/Text.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENTS(Launcher)

/// Counts one percent a frame, first up to the real progress and then on to 100.
Routine Launcher::LoadMainSceneAsync() {
    constexpr float waitsForActivation = 0.9f;
    const auto asyncLoad = GetWorld()->LoadScene("test", false);
    int shown = 0;
    while (asyncLoad->Progress() < waitsForActivation) {
        // At a progress of 0.5 the counter climbs to 50 and then waits there.
        if (shown < int(asyncLoad->Progress() * 100)) {
            SetLoadingPercentage(float(++shown));
            co_await EndOfFrame();
        } else {
            co_await NextFrame();
        }
    }
    while (shown < 100) {
        SetLoadingPercentage(float(++shown));
        co_await EndOfFrame();
    }
    asyncLoad->AllowActivation();
    co_await GetWorld()->UnloadScene("Launch");
}

void Launcher::SetLoadingPercentage(float percentage) {
    progressBar->SetValue(percentage / 100);
    percentText->text = ToText(percentage) + "%";
}

} // namespace game
