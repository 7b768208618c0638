#pragma once

#include "game/records/Engine.h"

#include <string>
#include <string_view>
#include <vector>

// The texts that players read, by key and in the language of their device:
//
//     Localization::TEXT_HALL()             a fixed text
//     LocalizationMgr::Get(row.Term)        a text whose key stands in a table
//
// content/texts/Localization.csv holds them.

namespace game {

enum class Language : int { English, ChineseSimplified, ChineseTraditional };
ENUM_NAMES(Language, English, ChineseSimplified, ChineseTraditional)

class LocalizationMgr {
public:
    /// False when the package has no texts; then nothing changes.
    static bool Load();
    static void Read(std::string_view table);
    /// The cells of one line of the table, as texts.
    static std::vector<std::string> CellsOf(std::string_view line);

    /// Traditional Chinese on a device that speaks it, else simplified Chinese.
    static void GetSystemLanguage();
    static Language CurrentLanguage();
    static void SetCurrentLanguage(Language language);

    /// Empty for a key without a text.
    static const std::string& Get(std::string_view term);

    /// How often the character stands in the text.
    static int CharCount(std::string_view text, char character);
};

struct Localization {
#define TEXT_KEY(key)                                                                                                  \
    static const std::string& key() {                                                                                  \
        return LocalizationMgr::Get(#key);                                                                             \
    }
#include "game/designdata/TextKeys.inc"
};

} // namespace game
