#pragma once

#include "engine/scene/Component.h"
#include "engine/sound/Sound.h"

namespace engine {

/// Plays one sound at a time. A missing sound is silence.
class SoundSource : public Component {
public:
    /// The sound that Play plays.
    std::shared_ptr<const Sound> clip;
    // These also affect a sound that is already playing.
    bool loop = false;
    bool mute = false;
    float volume = 1;
    FIELDS(SoundSource, clip, loop, mute, volume)

    ~SoundSource() override;

    /// Plays the clip from its start, and stops what the source played before.
    void Play();
    void Stop();
    /// Goes by the sound's length, so it works without an audio device too.
    bool IsPlaying() const;

    void OnFrame(float) override;
    void OnHidden() override { Stop(); }

private:
    float Loudness() const { return mute ? 0 : volume; }

    std::shared_ptr<const Sound> playing_;
    double since_ = 0;
};

} // namespace engine
