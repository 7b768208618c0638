/*
 * Adds up the voices of all sources into one stereo buffer. Play, Change and Stop edit the list of
 * voices, while Mix advances each voice and marks those that end; one mutex guards the list for
 * both threads. A source that stops or plays anew leaves its old voice behind without an owner,
 * and that voice fades out by itself.
 */
#include "engine/sound/Mixer.h"

#include <algorithm>

namespace engine {

namespace {

constexpr float kFadeSeconds = 0.005f;

/// Interpolates between a sample frame and the next. After the last frame comes the first if it loops, else silence.
float Sample(const Sound& sound, std::size_t frame, float part, int channel, bool loop) {
    const auto at = [&](std::size_t index) {
        if (index >= sound.FrameCount()) return loop ? sound.samples[channel] : 0;
        return +sound.samples[index * sound.channels + channel];
    };
    // Position 10.25 gives 0.75 of frame 10 plus 0.25 of frame 11. Dividing by 32768 brings 16-bit
    // samples into the range from -1 to 1.
    return (at(frame) * (1 - part) + at(frame + 1) * part) / 32768;
}

} // namespace

void Mixer::Play(Source source, std::shared_ptr<const Sound> sound, bool loop, float volume) {
    const std::lock_guard lock(mutex_);
    // This comes before the new voice is added, which would otherwise be released with the old
    // one.
    Release(source);
    // Finished voices are erased here and not in Mix, so that the audio thread never frees memory.
    std::erase_if(voices_, [](const Voice& voice) { return voice.finished; });
    // A sound without samples must not become a voice, since Add would read its first frame.
    if (sound && !sound->samples.empty()) voices_.push_back({source, std::move(sound), loop, volume, volume});
}

void Mixer::Change(Source source, bool loop, float volume) {
    const std::lock_guard lock(mutex_);
    for (Voice& voice : voices_) {
        if (voice.source != source) continue;
        voice.loop = loop;
        voice.volume = volume;
    }
}

void Mixer::Stop(Source source) {
    const std::lock_guard lock(mutex_);
    Release(source);
}

void Mixer::Release(Source source) {
    for (Voice& voice : voices_) {
        if (voice.source != source) continue;
        voice.source = nullptr;
        voice.volume = 0;
    }
}

void Mixer::Mix(std::span<float> stereo) {
    std::fill(stereo.begin(), stereo.end(), 0.0f);
    const std::lock_guard lock(mutex_);
    for (Voice& voice : voices_)
        if (!voice.finished) Add(voice, stereo);
    for (float& value : stereo) value = std::clamp(value * kGain, -1.0f, 1.0f);
}

void Mixer::Add(Voice& voice, std::span<float> stereo) const {
    const Sound& sound = *voice.sound;
    const double step = static_cast<double>(sound.rate) / rate_;
    // The largest change of loudness per output frame. At 44100 Hz it is 1/220.5, so a fade from 1
    // to 0 takes 221 frames.
    const float fade = 1 / (kFadeSeconds * rate_);
    const int right = sound.channels > 1 ? 1 : 0;
    for (std::size_t i = 0; i + 1 < stereo.size(); i += 2) {
        if (voice.position >= sound.FrameCount()) {
            if (!voice.loop)
                voice.finished = true;
            else
                voice.position -= sound.FrameCount();
        }
        voice.loudness = std::clamp(voice.volume, voice.loudness - fade, voice.loudness + fade);
        // Only a voice without an owner ends at loudness 0. A muted one runs on silently and can
        // become audible again.
        if (!voice.source && voice.loudness == 0) voice.finished = true;
        if (voice.finished) return;

        const auto frame = static_cast<std::size_t>(voice.position);
        const auto part = static_cast<float>(voice.position - frame);
        stereo[i] += voice.loudness * Sample(sound, frame, part, 0, voice.loop);
        stereo[i + 1] += voice.loudness * Sample(sound, frame, part, right, voice.loop);
        voice.position += step;
    }
}

} // namespace engine
