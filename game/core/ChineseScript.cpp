/*
 * Installs or removes the converter that rewrites simplified Chinese texts.
 * ShowTextsInCurrentScript opens OpenCC and hands it to a ToTraditional, whose constructor pairs
 * the own words of both languages. A text is first cut at those words, and only the pieces between
 * them reach OpenCC. The pairs are read once, at construction, so a changed word list takes effect
 * at the next call.
 */
#include "game/core/ChineseScript.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/graphics/TextConversion.h"
#include "game/designdata/Localization.h"

#include <opencc/opencc.h>

#include <algorithm>
#include <map>
#include <memory>

namespace game {
namespace {

/// Taiwan's forms of the characters. "s2twp.json" would also replace everyday words by computing terms.
constexpr const char* kOpenCCSettings = "s2tw.json";

// The look-up has no language parameter, so the current language is switched for it and put back
// at once.
std::vector<std::string> OwnWords(Language language) {
    const Language current = LocalizationMgr::CurrentLanguage();
    LocalizationMgr::SetCurrentLanguage(language);
    const std::string words = LocalizationMgr::Get("TEXT_OWN_WORDS");
    LocalizationMgr::SetCurrentLanguage(current);
    return Split(words, ' ');
}

class ToTraditional {
public:
    explicit ToTraditional(opencc_t openCC) : openCC_(openCC, opencc_close) {
        const auto simplified = OwnWords(Language::ChineseSimplified);
        const auto traditional = OwnWords(Language::ChineseTraditional);
        // Words are paired by position, so both translations need the same order; of 5 and 4
        // words, the fifth is dropped. An empty word would be found at position 0 of any text and
        // make the recursion below endless.
        for (std::size_t i = 0; i < std::min(simplified.size(), traditional.size()); ++i)
            if (!simplified[i].empty()) ownWords_.emplace_back(simplified[i], traditional[i]);
    }

    // Cuts at the first listed word that occurs, not at the leftmost one, so a long word must be
    // listed before a shorter one that it contains. The translation itself isn't converted again.
    std::string operator()(std::string_view text) const {
        for (const auto& [simplified, traditional] : ownWords_)
            if (const std::size_t at = text.find(simplified); at != text.npos)
                return (*this)(text.substr(0, at)) + traditional + (*this)(text.substr(at + simplified.size()));
        return ByOpenCC(std::string(text));
    }

private:
    std::string ByOpenCC(const std::string& text) const {
        // ASCII is the same in both scripts, so such a text, or an empty one, skips OpenCC.
        if (std::ranges::all_of(text, [](unsigned char byte) { return byte < 0x80; })) return text;
        char* converted = opencc_convert_utf8(openCC_.get(), text.c_str(), text.size());
        // OpenCC refuses text that isn't UTF-8.
        if (!converted) return text;
        std::string result = converted;
        opencc_convert_utf8_free(converted);
        return result;
    }

    // Shared, so that copies of this object use one handle, which opencc_close releases with the
    // last of them.
    std::shared_ptr<void> openCC_;
    std::vector<std::pair<std::string, std::string>> ownWords_;
};

} // namespace

void ShowTextsInCurrentScript() {
    // Comes first, so that both early returns below leave no conversion set.
    engine::TextConversion::Set(nullptr);
    if (LocalizationMgr::CurrentLanguage() != Language::ChineseTraditional) return;
    const opencc_t openCC = opencc_open(kOpenCCSettings);
    // opencc_open reports a failure by the pointer value -1, not by null.
    if (openCC == reinterpret_cast<opencc_t>(-1))
        return Log::Error("Some texts stay in simplified Chinese; install libopencc-data ({0})", opencc_error());
    engine::TextConversion::Set(ToTraditional(openCC));
}

} // namespace game
