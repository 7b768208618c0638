#pragma once

namespace engine {

class Mixer;

/// The sound device of the machine. Without one, and until it is opened, everything is silent.
class Speakers {
public:
    static void Open();
    static void Close();
    /// A paused sound goes on later from where it was.
    static void SetPaused(bool paused);
    /// Returns null while no device is open.
    static Mixer* GetMixer();
};

} // namespace engine
