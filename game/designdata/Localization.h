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
    /// Returns false, and changes nothing, if the package has no texts.
    static bool Load();
    static void Read(std::string_view table);
    /// Splits one line of the table into its cells.
    static std::vector<std::string> CellsOf(std::string_view line);

    /// Selects traditional Chinese if that is the device's language, and simplified Chinese otherwise.
    static void GetSystemLanguage();
    static Language CurrentLanguage();
    static void SetCurrentLanguage(Language language);

    /// Returns an empty text for an unknown key.
    static const std::string& Get(std::string_view term);

    /// Returns how often the character occurs in the text.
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
