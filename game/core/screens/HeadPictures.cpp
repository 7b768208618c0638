#include "game/core/screens/HeadPictures.h"

#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "game/records/GameProgressData.h"

#include <fstream>

namespace game {

/// What would end a folder's name, or break it up.
static bool IsUnfit(char32_t character) {
    const bool isControl = character < 0x20 || (character >= 0x7f && character < 0xa0);
    return isControl || character == '/' || character == '\\';
}

std::string HeadPictures::PlayerHeadFolder(std::string_view playerName) {
    std::string folder;
    for (std::size_t position = 0; position < playerName.size();) {
        const char32_t character = NextCharacter(playerName, position);
        AppendCharacter(folder, IsUnfit(character) ? U'_' : character);
    }
    const bool isDots = !folder.empty() && folder.find_first_not_of('.') == std::string::npos;
    return (isDots ? "/PlayerHead/_" : "/PlayerHead/") + folder;
}

std::string HeadPictures::PathForFile(std::string_view filename) {
    return Files::Folder().string().append(filename);
}

std::optional<std::string> HeadPictures::ReadFile(const std::string& filePath) {
    std::error_code problem;
    if (!std::filesystem::is_regular_file(filePath, problem)) return std::nullopt;
    std::string bytes(std::filesystem::file_size(filePath, problem), '\0');
    std::ifstream file(filePath, std::ios::binary);
    if (problem || !file.read(bytes.data(), std::streamsize(bytes.size()))) return std::nullopt;
    return bytes;
}

std::shared_ptr<Texture> HeadPictures::GetNativeFile(const std::string& path) {
    const auto bytes = ReadFile(path);
    return bytes ? Texture::FromPng(*bytes) : nullptr;
}

std::shared_ptr<const Sprite> HeadPictures::GetPlayerHeadSprite(int index) {
    constexpr int side = 85;
    const GameProgressData* savedGame = GameProgressData::Instance();
    if (!savedGame) return nullptr;
    const std::string folder = PlayerHeadFolder(savedGame->Name.value_or(""));
    const auto texture = GetNativeFile(PathForFile(Format("{0}/PlayerHead_{1}.png", folder, index)));
    if (!texture || texture->Size().x < side || texture->Size().y < side) return nullptr;
    const int bottom = texture->Size().y;
    return SpriteData{.region = {0, bottom - side, side, bottom}}.MakeSprite(texture);
}

} // namespace game
