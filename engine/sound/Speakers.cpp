/*
 * Owns the one audio device and the mixer that feeds it. The mixer exists before the device opens
 * and until after it closes, because SDL's audio thread calls Fill, which uses the mixer
 * unchecked.
 */
#include "engine/sound/Speakers.h"

#include "engine/base/Log.h"
#include "engine/sound/Mixer.h"

#include <SDL.h>

#include <optional>
#include <utility>

namespace engine {

namespace {

constexpr int kSampleRate = 44100;

SDL_AudioDeviceID device = 0;
std::optional<Mixer> mixer;

void Fill(void*, Uint8* bytes, int length) {
    // SDL gives the length in bytes: 1024 stereo frames are 8192 bytes, or 2048 floats.
    mixer->Mix({reinterpret_cast<float*>(bytes), length / sizeof(float)});
}

} // namespace

void Speakers::Open() {
    if (device) return;
    SDL_AudioSpec wanted{};
    wanted.freq = kSampleRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.callback = Fill;
    mixer.emplace(kSampleRate);
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!device) {
        Log::Info("No sound: {0}", SDL_GetError());
        mixer.reset();
        return;
    }
    // SDL opens a device paused.
    SetPaused(false);
}

void Speakers::Close() {
    if (!device) return;
    // Closing ends the callbacks, so the mixer can be destroyed next.
    SDL_CloseAudioDevice(std::exchange(device, 0));
    mixer.reset();
}

void Speakers::SetPaused(bool paused) {
    if (device) SDL_PauseAudioDevice(device, paused);
}

Mixer* Speakers::GetMixer() {
    return mixer ? &*mixer : nullptr;
}

} // namespace engine
