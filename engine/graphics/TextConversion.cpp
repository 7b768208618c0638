#include "engine/graphics/TextConversion.h"

#include "engine/base/ReplaceAll.h"

#include <algorithm>

namespace engine {

namespace {

/// Unicode's pair of characters for isolating foreign text inside a sentence.
constexpr std::string_view kOpeningMark = "\u2068", kClosingMark = "\u2069";

TextConversion::Converter& Current() {
    static TextConversion::Converter converter;
    return converter;
}

/// Removes the text up to and including the mark, or all of it, and returns what stood before the mark.
std::string_view TakeUntil(std::string_view& text, std::string_view mark) {
    const std::string_view before = text.substr(0, text.find(mark));
    text.remove_prefix(std::min(text.size(), before.size() + mark.size()));
    return before;
}

} // namespace

void TextConversion::Set(Converter converter) {
    Current() = std::move(converter);
}

std::string TextConversion::Apply(std::string_view text) {
    if (!Current()) return std::string(text);
    std::string shown;
    while (!text.empty()) {
        shown += Current()(WithoutMarks(TakeUntil(text, kOpeningMark)));
        shown += WithoutMarks(TakeUntil(text, kClosingMark));
    }
    return shown;
}

std::string TextConversion::Verbatim(std::string_view text) {
    if (!Current() || text.empty()) return std::string(text);
    return std::string(kOpeningMark).append(WithoutMarks(text)).append(kClosingMark);
}

std::string TextConversion::WithoutMarks(std::string_view text) {
    return ReplaceAll(ReplaceAll(text, kOpeningMark, ""), kClosingMark, "");
}

} // namespace engine
