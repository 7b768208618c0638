#include "engine/sound/Speakers.h"

#include "engine/base/Log.h"
#include "engine/sound/Mixer.h"

#include <SDL.h>

#include <algorithm>
#include <atomic>
#include <optional>

namespace engine {

namespace {

constexpr int kSampleRate = 44100;

SDL_AudioDeviceID device = 0;
std::optional<Mixer> mixer;
std::atomic<bool> isMuted = false;

void Fill(void*, Uint8* bytes, int length) {
    mixer->Mix({reinterpret_cast<float*>(bytes), length / sizeof(float)});
    if (isMuted) std::fill_n(bytes, length, 0);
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
    SDL_PauseAudioDevice(device, 0);
}

void Speakers::Close() {
    if (!device) return;
    SDL_CloseAudioDevice(std::exchange(device, 0));
    mixer.reset();
}

void Speakers::SetMuted(bool muted) {
    isMuted = muted;
}

bool Speakers::Muted() {
    return isMuted;
}

Mixer* Speakers::GetMixer() {
    return mixer ? &*mixer : nullptr;
}

} // namespace engine
