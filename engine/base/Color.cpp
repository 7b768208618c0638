/*
 * Turns colour texts into four floats from 0 to 1, and packs such floats into four bytes. Parse
 * looks up a name or reads hex digits after '#', and both end in an integer with red in the top
 * byte, which FromHex splits. Packed has the opposite order, with red in the lowest byte, so the
 * two kinds of integer must not be mixed.
 */
#include "engine/base/Color.h"

#include <algorithm>
#include <charconv>

namespace engine {

namespace {

struct Name {
    std::string_view name;
    std::uint32_t rgba;
};

constexpr Name kNamedColors[] = {
    // The palette of the game.
    {"ink", 0x1b1826ff},
    {"night", 0x2a2233ff},
    {"dusk", 0x46597aff},
    {"haze", 0x6b7fa3ff},
    {"paper", 0xf5ead2ff},
    {"sand", 0xecdfc3ff},
    {"ember", 0xe2703aff},
    {"moss", 0x5b8e7dff},
    {"lamp", 0xf4c56aff},
    {"plum", 0x8a749aff},
    {"blood", 0xc9402fff},
    {"wood", 0x8a6a52ff},
    // The names for colour tags in texts. Grey, red and yellow are adjusted to be readable on the colour "night".
    {"aqua", 0x00ffffff},
    {"black", 0x000000ff},
    {"blue", 0x0000ffff},
    {"brown", 0xa52a2aff},
    {"cyan", 0x00ffffff},
    {"darkblue", 0x0000a0ff},
    {"fuchsia", 0xff00ffff},
    {"green", 0x008000ff},
    {"grey", 0xa39cb0ff},
    {"lightblue", 0xadd8e6ff},
    {"lime", 0x00ff00ff},
    {"magenta", 0xff00ffff},
    {"maroon", 0x800000ff},
    {"navy", 0x000080ff},
    {"olive", 0x808000ff},
    {"orange", 0xffa500ff},
    {"purple", 0x800080ff},
    {"red", 0xf0503cff},
    {"silver", 0xc0c0c0ff},
    {"teal", 0x008080ff},
    {"white", 0xffffffff},
    {"yellow", 0xffd84aff},
};

Color FromHex(std::uint32_t rgba) {
    // 0x46597aff has red 0x46 = 70, which becomes 70 / 255 = 0.27.
    const auto part = [rgba](int shift) { return static_cast<float>(rgba >> shift & 255) / 255.0f; };
    return {part(24), part(16), part(8), part(0)};
}

} // namespace

std::uint32_t Color::Packed() const {
    const auto byte = [](float value) {
        // Clamped so that no channel spills into the next one, then rounded: 0.5 gives 127.5 + 0.5
        // = 128.
        return static_cast<std::uint32_t>(std::clamp(value, 0.0f, 1.0f) * 255.0f + 0.5f);
    };
    return byte(r) | byte(g) << 8 | byte(b) << 16 | byte(a) << 24;
}

std::optional<Color> Color::Parse(std::string_view text) {
    if (!text.starts_with('#')) {
        for (const auto& [name, rgba] : kNamedColors)
            if (name == text) return FromHex(rgba);
        return std::nullopt;
    }
    text.remove_prefix(1);
    std::uint32_t rgba = 0;
    // Stops at the first character that isn't a hex digit and fails above 32 bits, so the check
    // below also demands that the whole text was read.
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), rgba, 16);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    // Six digits get full opacity: 46597a becomes 0x46597aff.
    if (text.size() == 6) return FromHex(rgba << 8 | 255);
    if (text.size() == 8) return FromHex(rgba);
    return std::nullopt;
}

} // namespace engine
