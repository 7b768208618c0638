#pragma once

namespace engine {

class Mixer;

/// The sound device of the machine. Without one, and until it is opened, everything is silent.
class Speakers {
public:
    static void Open();
    static void Close();
    /// While muted, sounds play on unheard.
    static void SetMuted(bool muted);
    static bool Muted();
    /// None while nothing can be heard.
    static Mixer* GetMixer();
};

} // namespace engine
