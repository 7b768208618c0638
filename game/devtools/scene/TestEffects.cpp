// The scripts of the scene TestEffects, which try out clips, shakes and materials, and those of the scene TestLight.

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "game/battle/scene/Shake.h"
#include "game/exploration/scene/floor/LightManager.h"

#include <glm/common.hpp>

namespace game {

// Motion

class TestAnimation final : public Component {
public:
    FIELDS(TestAnimation)

    void OnStarted() override { Owner()->Get<ClipPlayer>()->Play("Open"); }
};

/// Its button shakes its object with a tween.
class ShakeTest final : public Component, private ShakeSettings {
public:
    FIELDS(ShakeTest, duration, strength, vibrato, randomness, snapping, fadeOut, button)

    void OnStarted() override {
        button->clicked.Add(*this, [this] { OnButtonClick(); });
    }

private:
    void OnButtonClick() { Tween::For(*this).ShakePosition(*Owner(), *this); }

    Ref<Button> button;
};

/// Its button shakes its object with the Shake of the battle.
class ShakeTest2 final : public Component {
public:
    FIELDS(ShakeTest2, button, shakeCenter, shakeDuration, shakeTime, shakeStrength, shakeFadeOut)

    void OnStarted() override {
        button->clicked.Add(*this, [this] { OnButtonClick(); });
    }

private:
    void OnButtonClick() {
        Owner()->Get<Shake>()->DoShake(shakeCenter, shakeDuration, shakeTime, shakeStrength, shakeFadeOut);
    }

    Ref<Button> button;
    glm::vec3 shakeCenter{0};
    float shakeDuration = 0;
    int shakeTime = 1;
    glm::vec3 shakeStrength{0};
    bool shakeFadeOut = false;
};

/// Glides to and fro between two local positions.
class TestFadeinorOut final : public Component {
public:
    FIELDS(TestFadeinorOut, StartPos, TargetPos, alphaSpeed, HideORshow, CanMove)

    /// Reverses the direction.
    void Show(bool IsShow) {
        std::swap(StartPos, TargetPos);
        HideORshow = !IsShow;
    }

    void OnFrame(float seconds) override {
        constexpr float kArrived = 0.01f;
        if (!CanMove || StartPos == TargetPos) return;
        Transform& place = Owner()->Place();
        place.SetLocalPosition(glm::mix(place.LocalPosition(), TargetPos, std::min(1.0f, alphaSpeed * seconds)));
        if (std::abs(place.LocalPosition().x - TargetPos.x) < kArrived) Show(HideORshow);
    }

private:
    glm::vec3 StartPos{0}, TargetPos{0};
    /// The share of the remaining way that it covers in a second.
    float alphaSpeed = 2;
    bool HideORshow = true;
    bool CanMove = false;
};

// Materials

/// Repeats the texture of its object's mesh twice across.
class SetWrapMode final : public Component {
public:
    FIELDS(SetWrapMode)

    void OnStarted() override { Owner()->Get<MeshRenderer>()->repeat = {2, 1}; }
};

/// Tints its object's renderer with a colour given as text, such as "#e2703a" or "red".
class RemoteColorChanger final : public Component {
public:
    FIELDS(RemoteColorChanger, input, applyButton)

    const std::string& ColorString() const { return colorString_; }

    void SetColorString(const std::string& text) {
        const auto color = Color::Parse(text);
        if (!color) return Log::Warning("Invalid color string: {0}", text);
        colorString_ = text;
        if (Renderer* renderer = Owner()->Get<Renderer>()) renderer->color = *color;
    }

    /// Does nothing.
    void HandleRemoteUpdate() {}

    void OnCreated() override {
        applyButton->clicked.Add(*this, [this] { SetColorString(input->GetText()); });
    }

private:
    Ref<InputField> input;
    Ref<Button> applyButton;
    std::string colorString_;
};

/// An empty component.
class TestCubeUV final : public Component {
public:
    FIELDS(TestCubeUV)
};

// Light

/// Lets the lamp on its object flicker in the first two of every five seconds.
class LightTest final : public Component {
public:
    FIELDS(LightTest)

    void OnStarted() override {
        light = Owner()->Get<Lamp>();
        startIntensity_ = light->intensity;
        startColor_ = light->color;
    }

    void OnFrame(float) override {
        const bool flickers = int(Clock::RealTime()) % 5 < 2;
        light->intensity = flickers ? Random::Float(0, 2) : startIntensity_;
        if (!flickers) light->color = startColor_;
    }

private:
    Ref<Lamp> light;
    float startIntensity_ = 1;
    Color startColor_;
};

/// Keeps the flicker off until its warning is confirmed, and binds a switch to the LightManager.
class LightTestPanel final : public Component {
public:
    FIELDS(LightTestPanel, warning, startButton, flicker, lightsToggle)

    void OnCreated() override {
        startButton->clicked.Add(*this, [this] {
            warning->SetActive(false);
            flicker->SetEnabled(true);
        });
        lightsToggle->changed.Add(*this, [](bool on) {
            on ? LightManager::Instance().ShowAllLight() : LightManager::Instance().HideAllLight();
        });
    }

private:
    Ref<Object> warning;
    Ref<Button> startButton;
    Ref<LightTest> flicker;
    Ref<Toggle> lightsToggle;
};

REGISTER_COMPONENTS(TestAnimation, ShakeTest, ShakeTest2, TestFadeinorOut, SetWrapMode, RemoteColorChanger, TestCubeUV,
                    LightTest, LightTestPanel)

} // namespace game
