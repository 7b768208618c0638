#pragma once

#include <string>
#include <string_view>

// Names and words that other players typed can be of any length and hold anything.

namespace game {

/// The most characters of another player's name that are shown.
inline constexpr int kLongestName = 16;

/// Returns the text as one line of valid UTF-8, cut off with "…" after `maxCharacters`. Show it with markup off.
/// It is marked as verbatim, so it keeps the Chinese script that it was typed in.
std::string ToPlainLine(std::string_view text, int maxCharacters);

} // namespace game
