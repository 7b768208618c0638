/*
 * Links the settings widgets to events for immediate effect and to PlayerSet for storage.
 * OnStarted loads the stored values into the widgets, and StoreSettings writes them back from
 * there, so the widgets hold the current state while the panel is open.
 */
#include "game/net/screens/UIAboutPanel.h"

#include "engine/scene/ComponentType.h"
#include "game/core/save/PlayerSet.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"

namespace game {

REGISTER_COMPONENTS(UIAboutPanel)

void UIAboutPanel::OnCreated() {
    uploadSaveButton->clicked.Add(*this, [this] { OnUploadSaveButtonClick(); });
    feedbackButton->clicked.Add(*this, [] { UIManager::Inst().ShowFeedbackPanel(true); });
    closeButton->clicked.Add(*this, [this] { OnCloseButtonClick(); });

    // The sound and music events mean "off", hence the negation: switching the toggle on raises
    // false. The barrage event passes the toggle's value as it is, and so does StoreSettings for
    // all three.
    SFXTog->changed.Add(*this, [this](bool on) { SFXToggle.Raise(!on); });
    BGMTog->changed.Add(*this, [this](bool on) { BGMToggle.Raise(!on); });
    BarrageTog->changed.Add(*this, [this](bool on) { BarrageToggle.Raise(on); });
    SFXSlider->changed.Add(*this, [this](float volume) { SFXVolume.Raise(volume); });
    BGMSlider->changed.Add(*this, [this](float volume) { BGMVolume.Raise(volume); });
}

void UIAboutPanel::OnStarted() {
    BGMTog->Switch(PlayerSet::GetBGMStatus());
    SFXTog->Switch(PlayerSet::GetSFXStatus());
    BarrageTog->Switch(PlayerSet::GetBarragePanel());
    SFXSlider->SetValue(PlayerSet::GetSFXVolume());
    BGMSlider->SetValue(PlayerSet::GetBGMVolume());
}

void UIAboutPanel::OnUploadSaveButtonClick() {
    // The tip of a failed save stays, even if the upload succeeds.
    const bool isSaved = GlobalInstance::Instance()->Save();
    GlobalInstance::Instance()->UploadSaveToServer(isSaved);
}

void UIAboutPanel::StoreSettings() {
    PlayerSet::SetSFXStatus(SFXTog->On());
    PlayerSet::SetBGMStatus(BGMTog->On());
    PlayerSet::SetSFXVolume(SFXSlider->Value());
    PlayerSet::SetBGMVolume(BGMSlider->Value());
    PlayerSet::SetBarragePanel(BarrageTog->On());
}

void UIAboutPanel::OnCloseButtonClick() {
    // Stored before the panel is hidden, while the widgets still show the player's choice.
    StoreSettings();
    UIManager::Inst().ShowAboutPanel(false);
}

} // namespace game
