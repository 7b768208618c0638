/*
 * Turns numbers into text, fills and cuts up strings, and converts between UTF-8 and UTF-16.
 * NextCharacter is the only UTF-8 decoder here: Trim, ToUtf16 and Utf16Length all step through
 * text with it, so they agree on where characters end and on how malformed bytes count. Put is its
 * counterpart for writing, shared by AppendCharacter and ToUtf8.
 */
#include "engine/base/Text.h"

#include <algorithm>
#include <cstring>

namespace engine {

namespace {

constexpr char32_t kReplacementCharacter = 0xFFFD;

bool IsWhiteSpace(char32_t c) {
    return (c >= 0x09 && c <= 0x0D) || c == ' ' || c == 0x85 || c == 0xA0 || c == 0x1680 ||
           (c >= 0x2000 && c <= 0x200A) || c == 0x2028 || c == 0x2029 || c == 0x202F || c == 0x205F || c == 0x3000;
}

bool IsHighSurrogate(char32_t c) {
    return c >= 0xD800 && c < 0xDC00;
}
bool IsLowSurrogate(char32_t c) {
    return c >= 0xDC00 && c < 0xE000;
}

// General format with 7 digits switches to an exponent from 1E+07 up and below 0.0001. The longest
// result, such as -1.234567E-308, fits the buffer easily.
template <class T> std::string SevenDigits(T value) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    char digits[32];
    char* const end = std::to_chars(digits, std::end(digits), value, std::chars_format::general, 7).ptr;
    std::replace(digits, end, 'e', 'E');
    // Negative zero equals 0 too, so it gives "0" and not "-0".
    return value == 0 ? "0" : std::string(digits, end);
}

} // namespace

std::string ToText(float value) {
    return SevenDigits(value);
}
std::string ToText(double value) {
    return SevenDigits(value);
}

std::string FormatTexts(std::string_view format, std::span<const std::string> values) {
    std::string result;
    std::size_t done = 0;
    while (true) {
        const std::size_t open = format.find('{', done);
        // Without another brace, open is npos and substr clips the count, so this appends the
        // whole rest.
        result += format.substr(done, open - done);
        if (open == std::string_view::npos) return result;

        std::size_t place = 0;
        const char* const end = format.data() + format.size();
        const auto [stop, error] = std::from_chars(format.data() + open + 1, end, place);
        // The digits must run right up to the closing brace and name an existing value. "{}",
        // "{-1}" and "{ 0}" all fail here.
        if (error == std::errc() && stop != end && *stop == '}' && place < values.size()) {
            result += values[place];
            done = stop + 1 - format.data();
        } else {
            // Only the brace is passed over, so a placeholder right behind it still works: "{{0}"
            // with the value "x" gives "{x".
            result += '{';
            done = open + 1;
        }
    }
}

std::string Trim(std::string_view text) {
    // These starting values make text of nothing but white space end with start >= end, which
    // gives an empty string. For " a b ", start becomes 1 and end 4.
    std::size_t start = text.size(), end = 0;
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t before = at;
        if (IsWhiteSpace(NextCharacter(text, at))) continue;
        start = std::min(start, before);
        end = at;
    }
    return start < end ? std::string(text.substr(start, end - start)) : std::string();
}

// Keeps empty pieces, so n separators give n + 1 of them: "a,,b" gives "a", "" and "b", and an
// empty text gives one empty piece.
std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> pieces;
    std::size_t start = 0;
    for (std::size_t at; (at = text.find(separator, start)) != std::string_view::npos; start = at + 1)
        pieces.emplace_back(text.substr(start, at - start));
    pieces.emplace_back(text.substr(start));
    return pieces;
}

// The position must be inside the text. It moves past one byte at first and past the rest only
// once the whole sequence has proved valid. A malformed sequence thus costs one byte, and the next
// call looks at the byte after it: C3 41 gives U+FFFD, then "A".
char32_t NextCharacter(std::string_view text, std::size_t& position) {
    const auto first = static_cast<unsigned char>(text[position++]);
    if (first < 0x80) return first;

    const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    // C0 and C1 could only start overlong forms, and bytes above F4 only characters past U+10FFFF.
    // Stray continuation bytes are caught here as well.
    if (first < 0xC2 || first > 0xF4) return kReplacementCharacter;
    // The mask keeps the payload of the first byte: 5, 4 or 3 bits for 1, 2 or 3 more bytes. E2 82
    // AC starts with 2, grows to 0x82 and ends as 0x20AC.
    char32_t character = first & (0x3F >> more);
    std::size_t at = position;
    for (int i = 0; i < more; ++i, ++at) {
        if (at == text.size() || (text[at] & 0xC0) != 0x80) return kReplacementCharacter;
        character = character << 6 | (text[at] & 0x3F);
    }

    // Indexed by the number of continuation bytes. A smaller value was encoded with more bytes
    // than it needs.
    constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
    if (character < smallest[more] || character > 0x10FFFF || (character >= 0xD800 && character < 0xE000))
        return kReplacementCharacter;
    position = at;
    return character;
}

/// Writes the character as UTF-8, four bytes at most, and returns the position after it.
static char* Put(char* at, char32_t character) {
    // Writes a continuation byte with the six bits that start at shift, so calls go from the
    // highest shift down to 0.
    const auto last = [&](int shift) { *at++ = static_cast<char>(0x80 | (character >> shift & 0x3F)); };
    if (character < 0x80) {
        *at++ = static_cast<char>(character);
    } else if (character < 0x800) {
        *at++ = static_cast<char>(0xC0 | character >> 6);
        last(0);
    } else if (character < 0x10000) {
        *at++ = static_cast<char>(0xE0 | character >> 12);
        last(6);
        last(0);
    } else {
        *at++ = static_cast<char>(0xF0 | character >> 18);
        last(12);
        last(6);
        last(0);
    }
    return at;
}

void AppendCharacter(std::string& text, char32_t character) {
    char bytes[4];
    text.append(bytes, Put(bytes, character));
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    for (std::size_t at = 0; at < text.size();) {
        const char32_t character = NextCharacter(text, at);
        if (character < 0x10000) {
            units += static_cast<char16_t>(character);
        } else {
            // 0xD7C0 is 0xD800 less 0x10000 >> 10, which takes off the offset in one step. U+1F600
            // gives 0xD83D and 0xDE00.
            units += static_cast<char16_t>(0xD7C0 + (character >> 10));
            units += static_cast<char16_t>(0xDC00 | (character & 0x3FF));
        }
    }
    return units;
}

std::string ToUtf8(std::u16string_view units) {
    return ToUtf8(reinterpret_cast<const char*>(units.data()), units.size());
}

// The count is in units, so twice as many bytes are read. Copying each unit with memcpy is what
// permits unaligned input.
std::string ToUtf8(const char* bytes, std::size_t count) {
    const auto unit = [bytes](std::size_t at) {
        char16_t value;
        std::memcpy(&value, bytes + 2 * at, 2);
        return value;
    };
    // The combined bits stay below 0x80 exactly when every unit does, so one test after the loop
    // is enough.
    char16_t allBits = 0;
    for (std::size_t at = 0; at < count; ++at) allBits |= unit(at);
    const bool isAscii = allBits < 0x80;

    // No unit takes more than three bytes.
    std::string text(isAscii ? count : 3 * count, 0);
    char* end = text.data();
    if (isAscii) {
        for (std::size_t at = 0; at < count; ++at) end[at] = static_cast<char>(unit(at));
        return text;
    }
    for (std::size_t at = 0; at < count; ++at) {
        char32_t character = unit(at);
        // Only a high unit directly followed by a low one forms a pair, and ++at then uses up
        // both. A surrogate on its own becomes U+FFFD.
        if (IsHighSurrogate(character) && at + 1 < count && IsLowSurrogate(unit(at + 1)))
            character = 0x10000 + ((character & 0x3FF) << 10) + (unit(++at) & 0x3FF);
        else if (IsHighSurrogate(character) || IsLowSurrogate(character))
            character = kReplacementCharacter;
        end = Put(end, character);
    }
    text.resize(end - text.data());
    return text;
}

std::size_t Utf16Length(std::string_view text) {
    std::size_t length = 0;
    // Gives the size that ToUtf16 would return, without building the string.
    for (std::size_t at = 0; at < text.size();) length += NextCharacter(text, at) < 0x10000 ? 1 : 2;
    return length;
}

} // namespace engine
