#pragma once

#include <array>

namespace engine {

/// Tells for each byte whether it needs no escaping in a JSON string.
inline constexpr auto kPlainInJson = [] {
    std::array<bool, 256> plain{};
    for (int c = 0; c < 256; ++c) plain[c] = c >= 0x20 && c != '"' && c != '\\';
    return plain;
}();

/// Returns the end of the run of such bytes that starts at `at`.
inline const char* EndOfPlainRun(const char* at, const char* end) {
    while (at != end && kPlainInJson[static_cast<unsigned char>(*at)]) ++at;
    return at;
}

} // namespace engine
