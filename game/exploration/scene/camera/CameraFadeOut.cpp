/*
 * Drives the camera's effect material and dims the interface in step with it. InitFade sets the
 * starting picture, OnFrame moves it on until the time is up, and then the callback runs. A
 * finished fade to black stays black until another fade or EndFade.
 */
#include "game/exploration/scene/camera/CameraFadeOut.h"

#include "engine/graphics/Camera.h"
#include "engine/scene/Object.h"
#include "engine/ui/Interface.h"

#include <algorithm>

namespace game {

void CameraFadeOut::OnCreated() {
    const auto shared = Resources::Load<Material>("Material/CameraFade");
    // Works on its own copy, so that changed values do not reach the loaded material.
    matFadeOut = shared ? std::make_shared<Material>(*shared) : std::make_shared<Material>();
    SwitchCameraMask(true);
    if (Camera* camera = Owner()->Get<Camera>()) camera->effect = matFadeOut;
}

void CameraFadeOut::InitFade(float duration, bool turnBlack) {
    duration_ = time_ = duration;
    turnBlack_ = turnBlack;
    isFading_ = true;
    Show(turnBlack ? 0 : 1);
}

void CameraFadeOut::EndFade() {
    isFading_ = false;
    Show(0);
}

void CameraFadeOut::Show(float darkness) {
    matFadeOut->SetFloat("_Float", -darkness);
    GetWorld()->Get<Interface>().brightness = 1 - darkness;
}

void CameraFadeOut::OnFrame(float seconds) {
    if (!isFading_) return;
    time_ = std::max(time_ - seconds, 0.0f);
    // The share of time left: 0.5 seconds into a 2 second fade it is 0.75, so darkness is 0.25
    // towards black and 0.75 towards clear.
    const float left = time_ / duration_;
    Show(turnBlack_ ? 1 - left : left);
    if (time_ > 0) return;
    // Cleared before the callback, because a fade started there sets it again.
    isFading_ = false;
    // Runs a copy, because the callback may start the next fade or clear itself.
    if (const auto callback = OnFadeEnd) callback(turnBlack_);
}

void CameraFadeOut::SwitchCameraMask(bool on) {
    matFadeOut->SetFloat("_On", on);
}
void CameraFadeOut::SwitchHolo(bool on) {
    matFadeOut->SetFloat("_HoloOn", on);
}
void CameraFadeOut::SetHoloColor(const Color& addColor, const Color& multiplyColor) {
    matFadeOut->SetColor("_HoloAddColor", addColor);
    matFadeOut->SetColor("_HoloMultiplyColor", multiplyColor);
}

} // namespace game
