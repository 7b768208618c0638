#pragma once

#include <array>

namespace engine {

/// The bytes that stand for themselves in a JSON text.
inline constexpr auto plainInJson = [] {
    std::array<bool, 256> plain{};
    for (int c = 0; c < 256; ++c) plain[c] = c >= 0x20 && c != '"' && c != '\\';
    return plain;
}();

/// The end of the run of such bytes that starts here.
inline const char* EndOfPlainRun(const char* at, const char* end) {
    while (at != end && plainInJson[static_cast<unsigned char>(*at)]) ++at;
    return at;
}

} // namespace engine
