#pragma once

#include "engine/graphics/Material.h"
#include "engine/scene/Component.h"
#include "game/records/Engine.h"

#include <functional>

namespace game {

/// The main camera's screen effects: the fade to black and back, which takes the interface with it,
/// the dark corners of exploration, and the tint of a hologram.
class CameraFadeOut : public Component {
public:
    /// "_Float" is -1 for black and 0 for clear.
    std::shared_ptr<Material> matFadeOut;
    /// Called with the direction at the end of every fade, until its owner clears it.
    std::function<void(bool turnBlack)> OnFadeEnd;

    FIELDS(CameraFadeOut)

    void InitFade(float duration, bool turnBlack);
    /// Clears the picture at once, without a callback.
    void EndFade();
    float Duration() const { return duration_; }
    bool TurnBlack() const { return turnBlack_; }

    void SwitchCameraMask(bool on);
    void SwitchHolo(bool on);
    void SetHoloColor(const Color& addColor, const Color& multiplyColor);

    void OnCreated() override;
    void OnFrame(float seconds) override;

private:
    void Show(float darkness);

    float duration_ = 1;
    float time_ = 1;
    bool turnBlack_ = false;
    bool isFading_ = false;
};

} // namespace game
