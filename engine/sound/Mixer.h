#pragma once

#include "engine/sound/Sound.h"

#include <memory>
#include <mutex>
#include <span>
#include <vector>

namespace engine {

/// Adds up what all sources play. Each source plays one sound at a time; what it played before fades in
/// a few milliseconds, so that nothing clicks. Filled by the game, emptied by the thread of the device.
class Mixer {
public:
    using Source = const void*;

    explicit Mixer(int rate) : rate_(rate) {}

    /// From the start.
    void Play(Source source, std::shared_ptr<const Sound> sound, bool loop, float volume);
    void Change(Source source, bool loop, float volume);
    void Stop(Source source);

    /// Goes on by as many moments as there is room for: left and right, from -1 to 1.
    void Mix(std::span<float> stereo);

private:
    struct Voice {
        /// None for a voice that fades.
        Source source;
        std::shared_ptr<const Sound> sound;
        bool loop;
        float volume;
        /// Runs after the volume.
        float loudness;
        /// In moments of the sound.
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
