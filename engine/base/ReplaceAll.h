#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Returns the text with every `from`, which must not be empty, replaced by `to`. What was put in is not searched
/// again.
inline std::string ReplaceAll(std::string_view text, std::string_view from, std::string_view to) {
    std::string result(text);
    for (auto at = result.find(from); at != result.npos; at = result.find(from, at + to.size()))
        result.replace(at, from.size(), to);
    return result;
}

} // namespace engine
