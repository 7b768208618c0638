#pragma once

namespace engine {

class Mixer;

/// The sound device of the machine. Without one, and until it is opened, everything is silent.
class Speakers {
public:
    static void Open();
    static void Close();
    /// Muted sounds keep playing silently.
    static void SetMuted(bool muted);
    static bool Muted();
    /// Returns null while no device is open.
    static Mixer* GetMixer();
};

} // namespace engine
