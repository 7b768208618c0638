#pragma once

#include "engine/base/Ref.h"
#include "engine/sound/SoundSource.h"
#include "game/records/Engine.h"

#include <memory>
#include <string_view>
#include <vector>

// All music and sound effects of the game. Five sources hang below the main camera, and each plays one sound at
// a time.

namespace game {

class UIAboutPanel;

using SoundPointer = std::shared_ptr<const Sound>;

enum class UISFXType { ButtonClick, UIClose };

class Sounds {
public:
    Ref<SoundSource> audioSourceSFXPlayer;
    Ref<SoundSource> audioSourceSFXMonster;

    // Loaded by InitAudioSources.
    SoundPointer audioClipExploreBGM1, audioCliBossExploreBGM, audioClipLobbyBGM2;
    SoundPointer audioClipNormalFight1, audioClipNormalFight2, audioClipBossBGM;
    SoundPointer audioClipHitSFX, audioClipWarnSFX, audioClipBomb, audioAddHp, audioStepback;
    SoundPointer audioClipIceCombo, audioClipWindCombo, audioClipFireCombo, audioClipEletricCombo;
    SoundPointer aduionOpenDoor, audioLevelup, SGAngleAudio, DogAudio;

    /// Finds the sources, loads the sounds and applies the player's settings. To be called for every floor.
    void InitAudioSources();

    /// Plays the clip from its start, even if it is already playing.
    void PlayBGM(const SoundPointer& clip);
    void StopBGM();
    /// Picks and plays the music for the current role's floor.
    void PlayExploreBGM();
    void PlayLoginBGM();

    void PlayPlayerSFX(const SoundPointer& clip, bool loop);
    void StopPlayerSFX();
    void PlayMonsterSFX(const SoundPointer& clip, bool loop);
    void StopMonsterSFX();
    void PlayNPCSFX(const SoundPointer& clip);
    void PlayUISFX(const SoundPointer& clip);
    /// Buttons are silent: this is where they would get their click.
    void PlayUISFX(UISFXType) {}

    // What the settings panel changes. `mute` is true for off.
    void BGMToggle(bool mute);
    void SFXToggle(bool mute);
    void BGMVolume(float volume);
    void SFXVolume(float volume);
    void PlayBarrage(bool show);

private:
    void ListenToSettings();
    void ApplySettings();
    SoundSource* Source(Ref<SoundSource>& known, std::string_view name);
    std::vector<SoundSource*> EffectSources();

    Ref<SoundSource> audioSourceBGM_;
    Ref<SoundSource> audioSourceSFXUI_;
    Ref<SoundSource> audioSourceNPCSFX_;
    SoundPointer audioClipLoginBGM_;
    /// The settings panel whose events are already subscribed.
    Ref<UIAboutPanel> settings_;
};

} // namespace game
