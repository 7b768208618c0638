#pragma once

#include "engine/scene/Routine.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

namespace game {

/// The first scene's script: it shows a percentage while the main scene loads, and then activates that scene.
class Launcher final : public Component {
public:
    void OnStarted() override { StartRoutine(LoadMainSceneAsync()); }

    FIELDS(Launcher, progressBar, percentText)

private:
    Routine LoadMainSceneAsync();
    void SetLoadingPercentage(float percentage);

    Ref<Slider> progressBar;
    Ref<Text> percentText;
};

} // namespace game
