#pragma once

#include <charconv>
#include <cmath>
#include <cstddef>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// String helpers. All strings are UTF-8; lengths that the saved data and the server rely on are counted in UTF-16
// units.

namespace engine {

// Formatting

/// Writes up to 7 digits, without trailing zeros: 2.5, 100, 1E+07.
std::string ToText(float value);
std::string ToText(double value);
inline std::string ToText(std::string_view value) {
    return std::string(value);
}
template <class T>
requires std::is_integral_v<T> std::string ToText(T value) {
    return std::to_string(value);
}
/// An empty optional gives an empty text.
template <class T> std::string ToText(const std::optional<T>& value) {
    return value ? ToText(*value) : std::string();
}

std::string FormatTexts(std::string_view format, std::span<const std::string> values);

/// Replaces the placeholders {0}, {1} and so on, in any order. Inserted text is not scanned again, and a placeholder
/// without a value stays as it is.
template <class... Values> std::string Format(std::string_view format, const Values&... values) {
    if constexpr (sizeof...(values) == 0) return std::string(format);
    const std::string texts[sizeof...(values) + 1] = {ToText(values)...};
    return FormatTexts(format, {texts, sizeof...(values)});
}

// Parsing

/// Returns the text without Unicode white space at either end.
std::string Trim(std::string_view text);

std::vector<std::string> Split(std::string_view text, char separator);

/// Parses a number, which may have white space around it. Returns nothing for any other text, or on overflow.
template <class T> std::optional<T> ParseNumber(std::string_view text) {
    const std::string trimmed = Trim(text);
    const char* start = trimmed.data();
    const char* const end = start + trimmed.size();
    if (trimmed.size() > 1 && trimmed[0] == '+' && trimmed[1] != '-') ++start;
    T value{};
    const auto [stop, error] = std::from_chars(start, end, value);
    if (error != std::errc() || stop != end) return std::nullopt;
    if constexpr (std::is_floating_point_v<T>)
        if (!std::isfinite(value)) return std::nullopt;
    return value;
}

// Characters

/// Decodes the character at the position and advances past it. Invalid bytes give U+FFFD.
char32_t NextCharacter(std::string_view text, std::size_t& position);
void AppendCharacter(std::string& text, char32_t character);

std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view text);
/// Converts little-endian UTF-16 units, which need not be aligned.
std::string ToUtf8(const char* bytes, std::size_t count);
/// Returns the length of the text in UTF-16 units.
std::size_t Utf16Length(std::string_view text);

} // namespace engine
