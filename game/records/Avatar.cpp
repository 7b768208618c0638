/*
 * Cuts the last folder name out of a part's path.
 */
#include "game/records/Avatar.h"

#include "engine/base/Text.h"

namespace game {

std::optional<std::string> Utils::GetDictPathFromAvatarPath(std::string_view avatarPath) {
    std::string path = Trim(avatarPath);
    if (path.empty() || path == "None") return std::nullopt;
    // Drops the last character, the closing slash, so that rfind stops at the slash before the
    // name.
    path.pop_back();
    return path.substr(path.rfind('/') + 1);
}

} // namespace game
