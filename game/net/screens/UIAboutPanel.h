#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "game/records/Engine.h"

namespace game {

/// The settings. Changes apply at once, and are stored when the panel is closed, or when the game loses the focus or
/// quits while it is open.
class UIAboutPanel final : public Component {
public:
    /// Raised with true when the music or the sound is switched off.
    Event<bool> BGMToggle, SFXToggle;
    /// Whether other players' last words float by.
    Event<bool> BarrageToggle;
    Event<float> BGMVolume, SFXVolume;

    void OnCreated() override;
    void OnStarted() override;
    /// Remembers what the window shows. Closing it does this.
    void StoreSettings();

    void OnFocusLost() override { StoreSettings(); }
    void OnQuit() override { StoreSettings(); }

    FIELDS(UIAboutPanel, helpButton, downloadSaveButton, uploadSaveButton, feedbackButton, closeButton, SFXTog, BGMTog,
           BarrageTog, SFXSlider, BGMSlider)

private:
    void OnUploadSaveButtonClick();
    void OnCloseButtonClick();

    /// These two do nothing, so the template hides them.
    Ref<Button> helpButton, downloadSaveButton;
    Ref<Button> uploadSaveButton, feedbackButton, closeButton;
    Ref<Toggle> SFXTog, BGMTog, BarrageTog;
    Ref<Slider> SFXSlider, BGMSlider;
};

} // namespace game
