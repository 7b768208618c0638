#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

/// Keeps words out of what players write: names, last words. The words stand in two tables.
class TextFilter {
public:
    /// Once there are words, they stay.
    void LoadFilter();
    /// True when the text must be refused, with the word that it may not hold.
    bool ShouldFilt(std::string_view text, std::string& word);

private:
    std::vector<std::string> reservedStrings_;
    std::vector<std::string> filtedStrings_;
};

} // namespace game
