#include "game/net/Secrets.h"

#include <algorithm>

// Searches JSON for the keys of secrets, ignoring case, and hides the value after each. JSON that is nested in a string
// has escaped quotes, with more backslashes at each level, so a value ends at the next quote with as many backslashes
// as its opening one.
//
// If the JSON is malformed, everything after the key is hidden.

namespace game {
namespace {

constexpr std::string_view kNames[] = {"password", "token", "deviceid"};
constexpr std::string_view kBlanks = " \t\r\n";

bool StartsWithName(std::string_view text, std::string_view name) {
    const auto sameButForCase = [](char a, char b) { return a == (b >= 'A' && b <= 'Z' ? b + ('a' - 'A') : b); };
    return text.size() >= name.size() && std::equal(name.begin(), name.end(), text.begin(), sameButForCase);
}

bool CanStartName(char c) {
    const char lower = c | ('a' - 'A');
    return lower == 'p' || lower == 't' || lower == 'd';
}

/// Returns the offset just after the next secret's key, or the size of the text.
std::size_t EndOfNextKey(std::string_view text, std::size_t from) {
    for (std::size_t at = from; at < text.size(); ++at) {
        if (!CanStartName(text[at])) continue;
        for (const std::string_view name : kNames)
            if (StartsWithName(text.substr(at), name)) return at + name.size();
    }
    return text.size();
}

std::size_t Skip(std::string_view text, std::size_t at, std::string_view characters) {
    return std::min(text.find_first_not_of(characters, at), text.size());
}

std::size_t ClosingQuote(std::string_view text, std::size_t at, std::size_t backslashes) {
    for (; (at = text.find('"', at)) != text.npos; ++at) {
        std::size_t before = 0;
        while (text[at - before - 1] == '\\') ++before;
        const bool closesThisText = before % (2 * backslashes + 2) == backslashes;
        const bool closesAnOuterText = before < backslashes;
        if (closesThisText || closesAnOuterText) return at;
    }
    return text.size();
}

/// Returns the end of the value that starts at the offset `value`.
std::size_t EndOfValue(std::string_view text, std::size_t value) {
    const std::size_t quote = Skip(text, value, "\\");
    if (text.substr(quote).starts_with('"')) return ClosingQuote(text, quote + 1, quote - value);
    const std::size_t end = Skip(text, value, "+-.0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz");
    return end > value ? end : text.size();
}

} // namespace

std::string HideSecrets(std::string_view text) {
    std::string shown;
    shown.reserve(text.size());
    std::size_t done = 0;
    for (std::size_t name = 0; (name = EndOfNextKey(text, name)) < text.size();) {
        const std::size_t quoted = Skip(text, name, "\\\"'");
        const std::size_t colon = Skip(text, quoted, kBlanks);
        if (!text.substr(colon).starts_with(':')) continue; // not a key, just a word in a string
        const std::size_t value = Skip(text, colon + 1, kBlanks);
        const std::size_t end = quoted > name ? EndOfValue(text, value) : text.size();
        shown.append(text.substr(done, value - done)).append("***");
        done = name = end;
    }
    return shown.append(text.substr(done));
}

} // namespace game
