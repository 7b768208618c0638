#pragma once

#include "engine/graphics/Lamp.h"
#include "game/records/Engine.h"

namespace game {

/// Switches the scene's own light and the one that the player carries. A light that the scene lacks is skipped.
class LightManager {
public:
    static LightManager& Instance();

    Ref<Lamp> SceneLight, PlayerLight;

    /// Looks for the lights that are not known yet, among the shown objects.
    void InitAllLight();
    void HideAllLight();
    void ShowAllLight() { SetActive(true); }

private:
    void SetActive(bool active);
};

} // namespace game
