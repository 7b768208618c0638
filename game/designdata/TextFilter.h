#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

/// Checks names and last words against two tables of banned words.
class TextFilter {
public:
    /// Loads each list unless it already has words.
    void LoadFilter();
    /// Returns true if the text must be refused, and sets `word` to the banned word that it contains.
    bool ShouldFilt(std::string_view text, std::string& word);

private:
    std::vector<std::string> reservedStrings_;
    std::vector<std::string> filtedStrings_;
};

} // namespace game
