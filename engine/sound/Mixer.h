#pragma once

#include "engine/sound/Sound.h"

#include <memory>
#include <mutex>
#include <span>
#include <vector>

namespace engine {

/// Mixes the sounds of all sources. Each source plays one sound at a time; its previous one fades out in a few
/// milliseconds, so that nothing clicks. The game starts sounds, and the audio thread calls Mix.
class Mixer {
public:
    using Source = const void*;

    /// The gain of everything. Sounds are recorded as loud as they can be, and in a fight their sum reaches 1.5.
    static constexpr float kGain = 0.6f;

    explicit Mixer(int rate) : rate_(rate) {}

    /// Plays the sound from its start.
    void Play(Source source, std::shared_ptr<const Sound> sound, bool loop, float volume);
    void Change(Source source, bool loop, float volume);
    void Stop(Source source);

    /// Fills the buffer with the next interleaved stereo samples, from -1 to 1.
    void Mix(std::span<float> stereo);

private:
    struct Voice {
        /// Null for a voice that is fading out.
        Source source;
        std::shared_ptr<const Sound> sound;
        bool loop;
        float volume;
        /// The current gain, which ramps toward the volume.
        float loudness;
        /// The position in sample frames.
        double position = 0;
        bool finished = false;
    };

    void Add(Voice& voice, std::span<float> stereo) const;
    void Release(Source source);

    int rate_;
    std::mutex mutex_;
    std::vector<Voice> voices_;
};

} // namespace engine
