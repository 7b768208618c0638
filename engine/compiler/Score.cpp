/*
 * Synthesises a score into the bytes of a mono WAV file with 16 bits per sample. Score::Read
 * checks that each note has a voice, which Play relies on when it looks the voices up. Play then
 * adds the notes to one buffer, applies the echo, folds what rings past the end of a loop into its
 * beginning, and hands the buffer to ToWav. The echo has to come before the folding, so that its
 * tail is carried round as well.
 */
#include "engine/compiler/Score.h"

#include "engine/base/Text.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <random>

// All notes are summed into one sample buffer, each with its own envelope. If the sum would clip, the whole buffer is
// scaled down.

namespace engine {

namespace {

constexpr int kSampleRate = 32000;

/// Returns the frequency of a tone that is written as a name ("A4", "C#5") or in hertz.
float ToneOf(const Json& written) {
    if (!IsJsonString(written)) return JsonFloat(written);
    static constexpr std::array<int, 7> steps{9, 11, 0, 2, 4, 5, 7}; // semitones above C, for A to G
    const std::string& name = JsonString(written);
    const bool sharp = name.size() == 3 && name[1] == '#';
    const char octave = name.empty() ? ' ' : name.back();
    // The length is compared first, so an empty name is refused before name[0] is read.
    if (name.size() != (sharp ? 3 : 2) || name[0] < 'A' || name[0] > 'G' || octave < '0' || octave > '8')
        throw JsonError("\"" + name + "\" is no tone; write one like \"A4\" or \"C#5\", or hertz");
    // Counts half tones from A4, which is 9 above C4. "C#5" gives 0 + 1 + 12 - 9 = 4, and so 440 *
    // 2^(4/12), about 554 Hz.
    const int halfTones = steps[name[0] - 'A'] + sharp + (octave - '4') * 12 - 9;
    return 440 * std::exp2(static_cast<float>(halfTones) / 12);
}

// The phase counts whole cycles, and only its fraction matters. Noise has no shape to look up;
// AddNote draws it at random.
float WaveAt(Wave wave, float phase) {
    const float part = phase - std::floor(phase);
    switch (wave) {
    case Wave::Sine:
        return std::sin(2 * std::numbers::pi_v<float> * part);
    case Wave::Triangle:
        return 1 - 4 * std::abs(part - 0.5f);
    case Wave::Square:
        return part < 0.5f ? 0.6f : -0.6f;
    case Wave::Saw:
        return 1 - 2 * part;
    case Wave::Noise:
        break;
    }
    return 0;
}

// The fade begins at the end of the note or of the attack, whichever is later. With attack 0.1,
// decay 0.4 and no hold, time 0.3 is halfway through the fade and gives 0.5 * 0.5 = 0.25. An
// attack of 0 skips the first line and so its division.
float Envelope(const Voice& voice, float time, float held) {
    if (time < voice.attack) return time / voice.attack;
    const float fading = time - std::max(held, voice.attack);
    const float left = 1 - std::max(fading, 0.0f) / std::max(voice.decay, 0.001f);
    return left * left;
}

void AddNote(std::vector<float>& samples, const Voice& voice, const Note& note, float beat) {
    const float held = note.length * beat;
    const float seconds = std::max(held, voice.attack) + voice.decay;
    const auto first = static_cast<std::size_t>(note.time * beat * kSampleRate);
    const auto count = static_cast<std::size_t>(seconds * kSampleRate);
    samples.resize(std::max(samples.size(), first + count));

    // Seeding with the start of the note gives the same noise in each build. Noise notes that
    // start on the same sample draw the same values.
    std::minstd_rand random(static_cast<unsigned>(first + 1));
    std::uniform_real_distribution<float> noise(-1, 1);
    float phase = 0, smoothed = 0;
    for (std::size_t i = 0; i < count; ++i) {
        const float time = static_cast<float>(i) / kSampleRate;
        float tone = note.tone;
        // The slide covers equal intervals in equal times and lasts through the decay: from 400 to
        // 90 Hz it passes about 190 Hz halfway.
        if (note.slideTo > 0) tone *= std::pow(note.slideTo / note.tone, time / seconds);
        if (voice.tremble > 0) tone *= std::exp2(voice.tremble / 12 * WaveAt(Wave::Sine, time * voice.trembleRate));
        // The phase is summed up step by step, because time * tone would jump whenever a slide or
        // vibrato changes the tone.
        phase += tone / kSampleRate;
        float value = voice.wave == Wave::Noise ? noise(random) : 0;
        for (std::size_t part = 0; part < voice.harmonics.size() && voice.wave != Wave::Noise; ++part)
            value += voice.harmonics[part] * WaveAt(voice.wave, phase * static_cast<float>(part + 1));
        // Moves a part of the way to the new value: all of it when smooth is 0, and none at 1,
        // which would leave silence.
        smoothed += (value - smoothed) * (1 - voice.smooth);
        samples[first + i] += smoothed * voice.volume * Envelope(voice, time, held);
    }
}

// Writes the lowest byte first, as WAV requires. Negative samples arrive as two's complement, so
// their two low bytes are right.
void AppendNumber(std::string& to, std::uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) to += static_cast<char>(value >> (8 * i) & 255);
}

std::string ToWav(const std::vector<float>& samples) {
    // Starting from 1 means that quiet sounds are not amplified.
    float loudest = 1;
    for (const float sample : samples) loudest = std::max(loudest, std::abs(sample));

    const auto size = static_cast<std::uint32_t>(samples.size() * 2);
    std::string wav = "RIFF";
    // The size field leaves out itself and the "RIFF" before it: 4 bytes for "WAVE", 24 for the
    // format chunk and 8 for the data chunk's header make 36.
    AppendNumber(wav, 36 + size, 4);
    wav += "WAVEfmt ";
    AppendNumber(wav, 16, 4);
    AppendNumber(wav, 1, 2); // format: PCM
    AppendNumber(wav, 1, 2); // one channel
    AppendNumber(wav, kSampleRate, 4);
    AppendNumber(wav, kSampleRate * 2, 4);
    AppendNumber(wav, 2, 2);
    AppendNumber(wav, 16, 2);
    wav += "data";
    AppendNumber(wav, size, 4);
    for (const float sample : samples)
        AppendNumber(wav, static_cast<std::uint32_t>(std::lround(sample / loudest * 32000)), 2);
    return wav;
}

} // namespace

void ValueOps<Note>::Read(Note& note, const Json& from) {
    const std::size_t size = JsonListSize(from);
    if (size < 3 || size > 5)
        throw JsonError("expected [time, voice, tone], and perhaps a length and a tone to slide to");
    ReadElement(note.time, from, 0);
    ReadElement(note.voice, from, 1);
    note.tone = ToneOf(JsonElement(from, 2));
    if (size > 3) ReadElement(note.length, from, 3);
    if (size > 4) note.slideTo = ToneOf(JsonElement(from, 4));
    // A negative time would lie before the start of the buffer, and AddNote divides by the tone
    // when it slides.
    if (note.time < 0 || note.tone <= 0) throw JsonError("a note needs a time from 0 on and a tone above 0");
}

Score Score::Read(const Json& json) {
    Score score;
    ValueOps<Score>::Read(score, json);
    for (std::size_t i = 0; i < score.notes.size(); ++i)
        if (!score.voices.contains(score.notes[i].voice))
            throw JsonError("there is no voice \"" + score.notes[i].voice + "\"")
                .Within(std::to_string(i))
                .Within("notes");
    return score;
}

std::string Score::Play() const {
    std::vector<float> samples;
    for (const Note& note : notes) AddNote(samples, voices.at(note.voice), note, beat);

    // `length` is in beats, unlike the echo's delay.
    const auto end = static_cast<std::size_t>(length * beat * kSampleRate);
    const auto delay = static_cast<std::size_t>(echo.delay * kSampleRate);
    if (echo.volume > 0 && delay > 0) {
        samples.resize(samples.size() + 4 * delay);
        // Going forward, each sample picks up echoes already added, so the echo repeats: volume
        // 0.3 gives 0.3, 0.09, 0.027 and so on. The buffer has room for four repeats after its
        // last sample.
        for (std::size_t i = delay; i < samples.size(); ++i) samples[i] += samples[i - delay] * echo.volume;
    }
    if (end > 0) {
        // The music loops, so notes that ring past its end are mixed into its beginning.
        for (std::size_t i = end; i < samples.size(); ++i) samples[i % end] += samples[i];
        // Also pads a shorter score with silence, so that the loop has its full length.
        samples.resize(end);
    }
    return ToWav(samples);
}

} // namespace engine
