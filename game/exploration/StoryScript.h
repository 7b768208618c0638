#pragma once

#include "game/records/GlobalDefinition.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The grammar of story scripts, shared by the game and by the content build that checks them.
//
//     DIALOG:R:医生:38006|下一位。|IMAGEID:5$DIALOG:L::|我没有生病。$MESSAGE:广播:38009|你好，[%PLAYERNAME]
//
// '$' separates pages. '|' separates a page's header from its lines, and the lines from each other. The header is
// DIALOG:side:speaker:portrait, where a blank speaker or portrait means the player's, or MESSAGE:speaker:portrait.
// On a dialog page the line IMAGEID:5 shows picture 5 of Dialog_Image in the box, and @IMAGEID:5 on the whole screen.
//
// The header is split into fields before names are filled in, so a ':' in the user's name shifts no field.

namespace game {

/// The values of a script's placeholders.
struct StoryNames {
    std::string playerName;
    std::string roleName;
};

/// One page, with names and colour tags filled in.
struct StoryPage {
    enum class Kind { Dialog, Message };

    Kind kind = Kind::Dialog;
    bool isLeft = false;
    std::string speaker;
    /// A row of Portrait_Portrait; none stands for the current role's.
    std::optional<int> portraitID;
    /// Never empty. On a dialog page each line begins with the speaker's name.
    std::vector<std::string> lines;
};

/// Returns none for a page that can't be shown: one without a line, of an unknown kind, with a missing field, or
/// with a portrait that is no number.
std::optional<StoryPage> ReadStoryPage(std::string_view page, const StoryNames& names);
/// Returns the text with both placeholders replaced by the coloured names.
std::string ProcessLine(std::string_view line, const StoryNames& names);

bool IsPictureLine(std::string_view line);
bool IsFullscreenLine(std::string_view line);
/// Returns the number right after "IMAGEID:", if there is one.
std::optional<int> PictureOf(std::string_view line);

/// One speech bubble of a hologram.
struct DialogInfo {
    /// The index of the figure that speaks.
    int idx = 0;
    std::string text;

    bool operator==(const DialogInfo&) const = default;
};

/// Flattens a hologram's conversation, such as "1|a|b$0|c": each page is a figure's index and what the figure says.
/// Returns none if a page lacks either.
std::optional<std::vector<DialogInfo>> ReadConversation(std::string_view script);

} // namespace game
