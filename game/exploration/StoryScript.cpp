/*
 * Turns story scripts into pages and speech bubbles ready to be shown. `ReadStoryPage` splits off
 * the header, has its fields checked by the reader for its kind, and then fills the names into
 * each line. `ReadConversation` reads the simpler hologram form, which has no header and no
 * placeholders. Malformed text gives no value instead of a partial one.
 */
#include "game/exploration/StoryScript.h"

#include "engine/base/ReplaceAll.h"
#include "engine/base/Text.h"

using namespace engine;

namespace game {
namespace {

constexpr std::string_view NameColor = "#ff9c00FF";
constexpr std::string_view PlayerNameColor = "#e7c047ff";
constexpr std::string_view RoleNameColor = "#ff0000ff";

std::string Colored(std::string_view color, std::string_view text) {
    return Format("<color={0}>{1}</color>", color, text);
}

std::optional<StoryPage> ReadMessageHeader(const std::vector<std::string>& fields) {
    // A message must name its portrait, unlike a dialog, where a blank one is allowed.
    const auto portraitID = fields.size() < 3 ? std::nullopt : ParseNumber<int>(fields[2]);
    if (!portraitID) return std::nullopt;
    return StoryPage{StoryPage::Kind::Message, false, fields[1], portraitID, {}};
}

std::optional<StoryPage> ReadDialogHeader(const std::vector<std::string>& fields, const StoryNames& names) {
    if (fields.size() < 4) return std::nullopt;
    const auto portraitID = ParseNumber<int>(fields[3]);
    // Blank and unreadable both parse to nothing. Only the blank field may pass, as the sign for
    // the role's own portrait.
    if (!portraitID && !Trim(fields[3]).empty()) return std::nullopt;
    // The plain name is used here, because `ReadStoryPage` colours the speaker itself.
    const std::string& speaker = Trim(fields[2]).empty() ? names.playerName : fields[2];
    return StoryPage{StoryPage::Kind::Dialog, fields[1] == Story_Left, speaker, portraitID, {}};
}

std::optional<StoryPage> ReadHeader(std::string_view header, const StoryNames& names) {
    std::vector<std::string> fields = Split(header, Story_Flag_Seperator);
    // Must come after the split, or a separator within a name would add fields.
    for (std::string& field : fields) field = ProcessLine(field, names);
    if (fields[0] == Story_Message) return ReadMessageHeader(fields);
    if (fields[0] == Story_Dialog) return ReadDialogHeader(fields, names);
    return std::nullopt;
}

} // namespace

std::string ProcessLine(std::string_view line, const StoryNames& names) {
    const std::string text = ReplaceAll(line, Story_PlayerName, Colored(PlayerNameColor, names.playerName));
    return ReplaceAll(text, Story_RoleName, Colored(RoleNameColor, names.roleName));
}

std::optional<StoryPage> ReadStoryPage(std::string_view text, const StoryNames& names) {
    const std::vector<std::string> pieces = Split(text, Story_Text_Seperator);
    std::optional<StoryPage> page = pieces.size() < 2 ? std::nullopt : ReadHeader(pieces[0], names);
    if (!page) return std::nullopt;
    // "DIALOG:R:医生:38006|下一位。" gives the line "<color=#ff9c00FF>医生：</color>下一位。". Messages get no
    // prefix.
    const std::string prefix = page->kind == StoryPage::Kind::Dialog ? Colored(NameColor, page->speaker + "：") : "";
    for (const std::string& line : std::span(pieces).subspan(1))
        page->lines.push_back(prefix + ProcessLine(line, names));
    return page;
}

bool IsPictureLine(std::string_view line) {
    // Searches the whole line, since on a dialog page the speaker's coloured name stands in front
    // of the marker.
    return line.find(Story_ImageID) != line.npos;
}

bool IsFullscreenLine(std::string_view line) {
    return line.find(Story_Fullscreen) != line.npos;
}

std::optional<int> PictureOf(std::string_view line) {
    if (!IsPictureLine(line)) return std::nullopt;
    const std::string_view rest = line.substr(line.find(Story_ImageID) + Story_ImageID.size());
    // Cuts off what follows the number: of "5</color>" only "5" is parsed. With no digit after the
    // marker there is no picture.
    return ParseNumber<int>(rest.substr(0, rest.find_first_not_of(" 0123456789")));
}

std::optional<std::vector<DialogInfo>> ReadConversation(std::string_view script) {
    std::vector<DialogInfo> bubbles;
    for (const std::string& page : Split(script, Story_LR_Seperator)) {
        const std::vector<std::string> pieces = Split(page, Story_Text_Seperator);
        const int speaker = pieces.size() < 2 ? -1 : ParseNumber<int>(pieces[0]).value_or(-1);
        // One bad page rejects the whole script, including bubbles already read. A negative index
        // counts as unreadable.
        if (speaker < 0) return std::nullopt;
        // "1|a|b$0|c" becomes three bubbles: 1 says a, 1 says b, 0 says c.
        for (const std::string& text : std::span(pieces).subspan(1)) bubbles.push_back({speaker, text});
    }
    return bubbles;
}

} // namespace game
