#pragma once

#include "engine/resources/Resources.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace engine {

/// Decoded music or a sound effect.
struct Sound {
    int rate = 44100;
    int channels = 1;
    /// The samples, with the channels interleaved.
    std::vector<std::int16_t> samples;

    std::size_t FrameCount() const { return samples.size() / channels; }
    float Seconds() const { return static_cast<float>(FrameCount()) / rate; }
};

template <> struct ResourceKind<Sound> {
    static constexpr std::string_view kExtension = ".wav";
    static std::shared_ptr<const Sound> Read(std::string_view path, std::string_view bytes);
};

} // namespace engine
