#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

namespace game {

/// The start-up screen: a picture, a progress bar and a status line.
class UILoadingPanel final : public Component {
public:
    /// Sets the status line, which is followed by animated dots.
    void SetInfo(std::string info) { info_ = std::move(info); }
    float Progress() const { return progressSlider->Value(); }
    void SetProgress(float progress) { progressSlider->SetValue(progress); }
    void ShowReconnectButton(bool isShow);

    void OnCreated() override;
    void OnFrame(float seconds) override;

    FIELDS(UILoadingPanel, infoText, progressSlider, reconnectButton)

private:
    Ref<Text> infoText;
    Ref<Slider> progressSlider;
    Ref<Button> reconnectButton;
    std::string info_;
};

} // namespace game
