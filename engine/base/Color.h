#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace engine {

/// Red, green, blue and opacity, each from 0 to 1.
struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    bool operator==(const Color&) const = default;
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    Color Premultiplied() const { return {r * a, g * a, b * a, a}; }
    Color operator*(const Color& other) const { return {r * other.r, g * other.g, b * other.b, a * other.a}; }
    /// Returns the colour as four bytes, red first.
    std::uint32_t Packed() const;

    /// Parses "#rrggbb", "#rrggbbaa" or a name of the palette or of text tags. Returns nothing for any other text.
    static std::optional<Color> Parse(std::string_view text);
};

} // namespace engine
