#pragma once

#include "engine/scene/Component.h"
#include "engine/sound/Sound.h"

namespace engine {

/// Plays one sound at a time. A missing sound is silence.
class SoundSource : public Component {
public:
    /// What Play plays next.
    std::shared_ptr<const Sound> clip;
    // These also change what plays already.
    bool loop = false;
    bool mute = false;
    float volume = 1;
    FIELDS(SoundSource, clip, loop, mute, volume)

    ~SoundSource() override;

    /// From the start; what the source played before ends.
    void Play();
    void Stop();
    /// Follows from the length of the sound, so that it is true without a device, too.
    bool IsPlaying() const;

    void OnFrame(float) override;
    void OnHidden() override { Stop(); }

private:
    float Loudness() const { return mute ? 0 : volume; }

    std::shared_ptr<const Sound> playing_;
    double since_ = 0;
};

} // namespace engine
