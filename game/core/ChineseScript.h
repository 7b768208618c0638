#pragma once

// Design tables, the server and a few literals in the code know only simplified Chinese. For a player who reads
// traditional Chinese, OpenCC converts their words as they are drawn (engine/graphics/TextConversion.h).
//
// The term TEXT_OWN_WORDS lists the words that the text table translates differently from OpenCC, so that a thing has
// one name wherever it is shown.

namespace game {

/// Turns the conversion on if the current language is traditional Chinese, and off otherwise.
void ShowTextsInCurrentScript();

} // namespace game
