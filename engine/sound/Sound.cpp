/*
 * Decodes the bytes of a WAV file into a Sound with 16-bit samples. Read lets SDL parse the file,
 * then ToSamples converts the sample format but keeps the rate and channel count, so the mixer has
 * to adapt to both. Any failure of SDL is thrown as an exception.
 */
#include "engine/sound/Sound.h"

#include <SDL_audio.h>

#include <stdexcept>

namespace engine {

namespace {

/// Converts audio data of any SDL format to 16-bit samples.
std::vector<std::int16_t> ToSamples(const SDL_AudioSpec& spec, const Uint8* bytes, Uint32 length) {
    SDL_AudioCVT convert;
    if (SDL_BuildAudioCVT(&convert, spec.format, spec.channels, spec.freq, AUDIO_S16SYS, spec.channels, spec.freq) < 0)
        throw std::runtime_error(SDL_GetError());
    // SDL converts in place, so the buffer must hold the largest intermediate size. For 1000 bytes
    // of 8-bit audio with a multiplier of 2 that is 1001 samples, cut to 1000 below.
    std::vector<std::int16_t> samples(std::size_t(length) * convert.len_mult / sizeof(std::int16_t) + 1);
    convert.buf = reinterpret_cast<Uint8*>(samples.data());
    convert.len = static_cast<int>(length);
    std::copy(bytes, bytes + length, convert.buf);
    if (convert.needed && SDL_ConvertAudio(&convert) < 0) throw std::runtime_error(SDL_GetError());
    samples.resize((convert.needed ? convert.len_cvt : convert.len) / sizeof(std::int16_t));
    return samples;
}

} // namespace

std::shared_ptr<const Sound> ResourceKind<Sound>::Read(std::string_view, std::string_view bytes) {
    SDL_AudioSpec spec;
    Uint8* data = nullptr;
    Uint32 length = 0;
    SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    if (!SDL_LoadWAV_RW(file, 1, &spec, &data, &length)) throw std::runtime_error(SDL_GetError());
    // Frees SDL's buffer even if the conversion throws.
    const std::unique_ptr<Uint8, void (*)(Uint8*)> owned(data, SDL_FreeWAV);

    const auto sound = std::make_shared<Sound>();
    sound->rate = spec.freq;
    sound->channels = spec.channels;
    sound->samples = ToSamples(spec, data, length);
    return sound;
}

} // namespace engine
