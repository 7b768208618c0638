/*
 * Routes sounds to five sources below the main camera: one for music and four for effects. A play
 * call looks its source up by name on first use, gives it the clip and starts it, so a new sound
 * replaces the last one on that source. InitAudioSources loads the shared clips and has to run
 * before PlayExploreBGM, while the login music loads its own. Stored settings are applied to the
 * same sources at the start, and later changes arrive as events from the settings panel.
 */
#include "game/exploration/scene/Sounds.h"

#include "engine/base/Random.h"
#include "engine/scene/World.h"
#include "game/core/resources/ResManager.h"
#include "game/core/save/PlayerSet.h"
#include "game/core/screens/UIManager.h"
#include "game/net/screens/UIAboutPanel.h"
#include "game/records/GameProgressData.h"
#include "game/records/GlobalDefinition.h"

namespace game {

// The sources

/// Returns the camera's sound source of that name, or null. It is looked up on first use and cached in `known`.
SoundSource* Sounds::Source(Ref<SoundSource>& known, std::string_view name) {
    // A failed search leaves `known` null, so the next call searches again.
    if (known) return known;
    const Object* camera = World::Current().FindWithTag(Tag_MainCamera);
    const Object* source = camera ? camera->Find(name) : nullptr;
    known = source ? source->Get<SoundSource>() : nullptr;
    return known;
}

static void Play(SoundSource* source, const SoundPointer& clip) {
    // Callers pass on what Source returns without a check, so a missing source means silence here.
    if (!source) return;
    source->clip = clip;
    source->Play();
}

// The loop flag stays on the source. Music, UI and NPC sounds use the overload without it and keep
// whatever their source is set to.
static void Play(SoundSource* source, const SoundPointer& clip, bool loop) {
    if (source) source->loop = loop;
    Play(source, clip);
}

static void Stop(SoundSource* source) {
    if (source) source->Stop();
}

// Sounds for a floor

void Sounds::ListenToSettings() {
    // The handlers capture `this`, so this object has to live as long as the panel can raise its
    // events.
    UIAboutPanel& panel = *UIManager::Inst().aboutPanel;
    // InitAudioSources runs for every floor. Without this check each floor would add another set
    // of handlers to the same panel, while a different panel still gets its own.
    if (settings_ == &panel) return;
    settings_ = &panel;
    panel.BGMToggle.Add([this](bool mute) { BGMToggle(mute); });
    panel.SFXToggle.Add([this](bool mute) { SFXToggle(mute); });
    panel.BGMVolume.Add([this](float volume) { BGMVolume(volume); });
    panel.SFXVolume.Add([this](float volume) { SFXVolume(volume); });
    panel.BarrageToggle.Add([this](bool show) { PlayBarrage(show); });
}

void Sounds::InitAudioSources() {
    using namespace GlobalEnums;
    audioClipExploreBGM1 = ResManager::GetAudio(Audio_Explore_BGM1_ID);
    audioCliBossExploreBGM = ResManager::GetAudio(Audio_BossExploreBGM_ID);
    audioClipLobbyBGM2 = ResManager::GetAudio(Audio_LobbyBGM2_ID);
    audioClipNormalFight1 = ResManager::GetAudio(Audio_NormalFight1_ID);
    audioClipNormalFight2 = ResManager::GetAudio(Audio_NormalFight2_ID);
    audioClipBossBGM = ResManager::GetAudio(Audio_BossBGM_ID);
    audioClipHitSFX = ResManager::GetAudio(Audio_Hit_ID);
    audioClipWarnSFX = ResManager::GetAudio(Audio_Warn_ID);
    audioClipIceCombo = ResManager::GetAudio(Audio_IceComboAttack_ID);
    audioClipWindCombo = ResManager::GetAudio(Audio_WindComboAttack_ID);
    audioClipFireCombo = ResManager::GetAudio(Audio_FireComboAttack_ID);
    audioClipEletricCombo = ResManager::GetAudio(Audio_ElectricComboAttack_ID);
    audioClipBomb = ResManager::GetAudio(Audio_BombSFX_ID);
    audioAddHp = ResManager::GetAudio(Audio_AddHpSFX_ID);
    audioStepback = ResManager::GetAudio(Audio_Stepback_ID);
    aduionOpenDoor = ResManager::GetAudio(Audio_Opendoor_ID);
    audioLevelup = ResManager::GetAudio(Audio_LevleUp_ID);
    SGAngleAudio = ResManager::GetAudio(Audio_SGAngleSFX_ID);
    DogAudio = ResManager::GetAudio(Audio_DogSFX_ID);

    ListenToSettings();
    // The panel's events report only later changes, so the stored values have to be applied once
    // here.
    ApplySettings();
}

void Sounds::ApplySettings() {
    // The stored status is true for on, but the toggles take true for mute, hence the negation.
    BGMToggle(!PlayerSet::GetBGMStatus());
    BGMVolume(PlayerSet::GetBGMVolume());
    SFXToggle(!PlayerSet::GetSFXStatus());
    SFXVolume(PlayerSet::GetSFXVolume());
}

// Music

void Sounds::PlayBGM(const SoundPointer& clip) {
    Play(Source(audioSourceBGM_, "BGM"), clip);
}
void Sounds::StopBGM() {
    // Uses the cached source without a lookup: if it was never found, nothing has been played on
    // it and there is nothing to stop.
    Stop(audioSourceBGM_);
}

void Sounds::PlayExploreBGM() {
    const int floor = GameProgressData::Instance()->CurrentRole()->curFloor;
    if (floor == 0) return PlayBGM(audioClipLobbyBGM2);
    // Floors 10, 20 and so on always get the boss track. Floor 7 gets it only when the random draw
    // is above 0.5, and the ordinary track otherwise.
    const bool isBossFloor = floor % 10 == 0;
    PlayBGM(isBossFloor || Random::Float() > 0.5f ? audioCliBossExploreBGM : audioClipExploreBGM1);
}

// Works without InitAudioSources: it applies the settings itself, and loads its clip on the first
// call and keeps it.
void Sounds::PlayLoginBGM() {
    ApplySettings();
    if (!audioClipLoginBGM_) audioClipLoginBGM_ = ResManager::GetAudio(GlobalEnums::Audio_LoginBGM_ID);
    PlayBGM(audioClipLoginBGM_);
}

// Sound effects

void Sounds::PlayPlayerSFX(const SoundPointer& clip, bool loop) {
    Play(Source(audioSourceSFXPlayer, "SFXPlayer"), clip, loop);
}
void Sounds::StopPlayerSFX() {
    Stop(audioSourceSFXPlayer);
}
void Sounds::PlayMonsterSFX(const SoundPointer& clip, bool loop) {
    Play(Source(audioSourceSFXMonster, "SFXMonster"), clip, loop);
}
void Sounds::StopMonsterSFX() {
    Stop(audioSourceSFXMonster);
}
void Sounds::PlayNPCSFX(const SoundPointer& clip) {
    Play(Source(audioSourceNPCSFX_, "NPCSFX"), clip);
}
void Sounds::PlayUISFX(const SoundPointer& clip) {
    Play(Source(audioSourceSFXUI_, "UISFX"), clip);
}

// Settings

void Sounds::BGMToggle(bool mute) {
    if (SoundSource* source = Source(audioSourceBGM_, "BGM")) source->mute = mute;
}
void Sounds::BGMVolume(float volume) {
    if (SoundSource* source = Source(audioSourceBGM_, "BGM")) source->volume = volume;
}

// Looks up all four effect sources instead of reading the cached fields, so a setting also reaches
// a source that has not played yet.
std::vector<SoundSource*> Sounds::EffectSources() {
    std::vector<SoundSource*> sources{Source(audioSourceSFXPlayer, "SFXPlayer"),
                                      Source(audioSourceSFXMonster, "SFXMonster"), Source(audioSourceSFXUI_, "UISFX"),
                                      Source(audioSourceNPCSFX_, "NPCSFX")};
    // Missing sources are dropped, because the callers use every entry without a null check.
    std::erase(sources, nullptr);
    return sources;
}
void Sounds::SFXToggle(bool mute) {
    for (SoundSource* source : EffectSources()) source->mute = mute;
}
void Sounds::SFXVolume(float volume) {
    for (SoundSource* source : EffectSources()) source->volume = volume;
}

// Arrives with the sound settings but touches no source; it only shows or hides a text panel.
void Sounds::PlayBarrage(bool show) {
    UIManager::Inst().ShowBarrageTextPanelUI(show);
}

} // namespace game
