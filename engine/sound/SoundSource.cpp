/*
 * Connects a component to the mixer, which knows it by its address, and keeps its own record of
 * what plays and since when. That record is kept without a mixer too.
 */
#include "engine/sound/SoundSource.h"

#include "engine/base/Clock.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/Speakers.h"

namespace engine {

// Without this, a looping voice would play on after its source is gone.
SoundSource::~SoundSource() {
    Stop();
}

void SoundSource::Play() {
    playing_ = clip;
    since_ = Clock::RealTime();
    if (Mixer* mixer = Speakers::GetMixer()) mixer->Play(this, clip, loop, Loudness());
}

void SoundSource::Stop() {
    playing_ = nullptr;
    if (Mixer* mixer = Speakers::GetMixer()) mixer->Stop(this);
}

bool SoundSource::IsPlaying() const {
    return playing_ && (loop || Clock::RealTime() < since_ + playing_->Seconds());
}

void SoundSource::OnFrame(float) {
    if (!playing_) return;
    if (Mixer* mixer = Speakers::GetMixer()) mixer->Change(this, loop, Loudness());
}

} // namespace engine
