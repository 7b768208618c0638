/*
 * Splits a macro's argument list into names and keeps two sorted tables, one by value and one by
 * name, so that both lookups are binary searches. The names are views into the text that Fill
 * gets, so that text has to outlive the table.
 */
#include "engine/base/EnumNames.h"

#include <algorithm>

namespace engine {

// `names` is the macro's argument list as one string: "Left, Right".
void EnumTable::Fill(std::string_view names, const std::vector<long long>& values) {
    constexpr std::string_view separators = ", \t\r\n";
    std::size_t end = 0;
    for (long long value : values) {
        // For "Left, Right" the first pass takes positions 0 to 4 and the second 6 to 11, where
        // the missing separator (npos) is cut to the length.
        const std::size_t start = names.find_first_not_of(separators, end);
        end = std::min(names.find_first_of(separators, start), names.size());
        byName_.emplace_back(names.substr(start, end - start), value);
    }
    byValue_ = byName_;
    // Stable, so of two names with one value the one listed first is found by Name.
    std::stable_sort(byValue_.begin(), byValue_.end(),
                     [](const Entry& a, const Entry& b) { return a.second < b.second; });
    std::sort(byName_.begin(), byName_.end());
}

std::string_view EnumTable::Name(long long value) const {
    const auto found = std::lower_bound(byValue_.begin(), byValue_.end(), value,
                                        [](const Entry& entry, long long wanted) { return entry.second < wanted; });
    return found != byValue_.end() && found->second == value ? found->first : std::string_view();
}

std::optional<long long> EnumTable::Value(std::string_view name) const {
    const auto found =
        std::lower_bound(byName_.begin(), byName_.end(), name,
                         [](const Entry& entry, std::string_view wanted) { return entry.first < wanted; });
    if (found == byName_.end() || found->first != name) return std::nullopt;
    return found->second;
}

} // namespace engine
