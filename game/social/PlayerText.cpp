/*
 * Makes another player's text fit for display by walking it one whole character at a time, so the
 * cut never splits a multi-byte sequence.
 */
#include "game/social/PlayerText.h"

#include "engine/base/Text.h"
#include "engine/graphics/TextConversion.h"

namespace game {

std::string ToPlainLine(std::string_view text, int maxCharacters) {
    std::string line;
    std::size_t position = 0;
    for (int count = 0; count < maxCharacters && position < text.size(); ++count) {
        const char32_t character = engine::NextCharacter(text, position);
        // Line breaks and tabs become spaces instead of vanishing, which keeps words apart.
        const bool isControl = character < 0x20 || (character >= 0x7f && character < 0xa0);
        engine::AppendCharacter(line, isControl ? U' ' : character);
    }
    // The mark comes on top of the limit: with 16, a text of 16 characters stays whole and one of
    // 17 becomes 16 and "…".
    return engine::TextConversion::Verbatim(position < text.size() ? line + "…" : line);
}

} // namespace game
