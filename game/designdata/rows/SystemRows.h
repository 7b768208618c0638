#pragma once

#include "game/designdata/SheetRow.h"

// The rows for server error texts and banned words.

namespace game {

/// The text key for an error code of the server.
struct ServerErrorTips_ServerErrorTips : SheetRow<ServerErrorTips_ServerErrorTips> {
    int ID = 0;
    std::string Term;
    FIELDS(ServerErrorTips_ServerErrorTips, ID, Term)
};

/// A word that players must not use. The reserved ones are looked for first.
struct FilteredWord {
    int ID = 0;
    std::string Name;
    FIELDS(FilteredWord, ID, Name)
};

struct TextFilter_TextReserved : SheetRow<TextFilter_TextReserved>, FilteredWord {
    FIELDS_AFTER(FilteredWord, TextFilter_TextReserved)
};
struct TextFilter_TextFilter : SheetRow<TextFilter_TextFilter>, FilteredWord {
    FIELDS_AFTER(FilteredWord, TextFilter_TextFilter)
};

} // namespace game
