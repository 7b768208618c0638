#pragma once

#include "engine/base/Fields.h"

#include <map>
#include <string>
#include <vector>

// Sounds are written as scores of voices and notes, and are synthesised into files when the content is built.
//
//     voices:
//       bell: {wave: Sine, attack: 0.002, decay: 0.4, harmonics: [1, 0.5, 0.2], volume: 0.6}
//       hiss: {wave: Noise, decay: 0.08, smooth: 0.4}
//     beat: 0.5                        # seconds, for notes and `length`, not for the echo; 1 if left out
//     notes:
//       - [0, bell, E5]                # time, voice, and a tone by name or in hertz
//       - [0.25, bell, B5, 2]          # and how long it is held
//       - [0, hiss, 400, 0, 90]        # and to which tone it slides meanwhile
//     echo: {delay: 0.2, volume: 0.3}
//     length: 32                       # for music that loops: what rings longer is mixed into the beginning

namespace engine {

enum class Wave { Sine, Triangle, Square, Saw, Noise };
ENUM_NAMES(Wave, Sine, Triangle, Square, Saw, Noise)

struct Voice {
    Wave wave = Wave::Sine;
    /// The volume of each harmonic.
    std::vector<float> harmonics{1};
    /// The envelope, in seconds: attack is the rise to full volume, and decay the fade after it or after the note's
    /// end.
    float attack = 0.005f;
    float decay = 0.2f;
    float volume = 0.5f;
    /// The strength of a low-pass filter, from 0 (off) to almost 1.
    float smooth = 0;
    /// Vibrato: its depth in semitones, and its rate in hertz.
    float tremble = 0;
    float trembleRate = 6;
    FIELDS(Voice, wave, harmonics, attack, decay, volume, smooth, tremble, trembleRate)
};

struct Note {
    float time = 0;
    std::string voice;
    float tone = 0;
    float length = 0;
    /// The pitch that the note slides to, or 0 for a constant pitch.
    float slideTo = 0;

    bool operator==(const Note&) const = default;
};

template <> struct ValueOps<Note> { static void Read(Note& note, const Json& from); };

struct Echo {
    float delay = 0.25f;
    float volume = 0;
    FIELDS(Echo, delay, volume)
};

struct Score {
    float beat = 1;
    float length = 0;
    std::map<std::string, Voice> voices;
    std::vector<Note> notes;
    Echo echo;
    FIELDS(Score, beat, length, voices, notes, echo)

    /// Throws JsonError.
    static Score Read(const Json& json);
    /// Synthesises the score and returns the bytes of a WAV file.
    std::string Play() const;
};

} // namespace engine
