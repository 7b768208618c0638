/*
 * Stores the heads of a player's roles as PNG files and reads them back as sprites. CaptureHead
 * redirects a camera into a texture for a moment, ReadBack turns that texture into PNG, and the
 * file goes into a folder named after the player. GetPlayerHeadSprite finds it through the same
 * HeadFile, so writer and reader agree on the path.
 */
#include "game/core/screens/HeadPictures.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Image.h"
#include "engine/ui/Interface.h"
#include "engine/ui/RectTransform.h"
#include "game/records/GameProgressData.h"

#include <fstream>
#include <limits>

namespace game {

static constexpr int kHeadSide = 85;

/// Returns the file of the signed-in player's head in that slot, with a leading "/".
static std::string HeadFile(int index) {
    // Dereferences the progress data, so callers test that it exists first.
    const std::string folder = HeadPictures::PlayerHeadFolder(GameProgressData::Instance()->Name.value_or(""));
    return Format("{0}/PlayerHead_{1}.png", folder, index);
}

/// Returns whether the character is a control character or a path separator.
static bool IsForbiddenInFileName(char32_t character) {
    const bool isControl = character < 0x20 || (character >= 0x7f && character < 0xa0);
    return isControl || character == '/' || character == '\\';
}

std::string HeadPictures::PlayerHeadFolder(std::string_view playerName) {
    std::string folder;
    // NextCharacter moves the position on by a whole character, so names outside ASCII aren't cut
    // apart.
    for (std::size_t position = 0; position < playerName.size();) {
        const char32_t character = NextCharacter(playerName, position);
        AppendCharacter(folder, IsForbiddenInFileName(character) ? U'_' : character);
    }
    // A name of dots alone would mean the folder itself or its parent. The underscore makes ".."
    // into "/PlayerHead/_..", an ordinary folder; a name such as "a/b" has already become "a_b".
    const bool isDots = !folder.empty() && folder.find_first_not_of('.') == std::string::npos;
    return (isDots ? "/PlayerHead/_" : "/PlayerHead/") + folder;
}

std::string HeadPictures::PathForFile(std::string_view filename) {
    // Joins plain text, so the file name has to bring its leading slash. The path operator "/"
    // would drop the folder in front of such a name.
    return Files::Folder().string().append(filename);
}

std::optional<std::string> HeadPictures::ReadFile(const std::string& filePath) {
    std::error_code problem;
    if (!std::filesystem::is_regular_file(filePath, problem)) return std::nullopt;
    std::string bytes(std::filesystem::file_size(filePath, problem), '\0');
    std::ifstream file(filePath, std::ios::binary);
    // A file that can't be opened, or that ends before the size measured above, gives no result
    // rather than partial bytes.
    if (problem || !file.read(bytes.data(), std::streamsize(bytes.size()))) return std::nullopt;
    return bytes;
}

std::shared_ptr<Texture> HeadPictures::GetNativeFile(const std::string& path) {
    const auto bytes = ReadFile(path);
    return bytes ? Texture::FromPng(*bytes) : nullptr;
}

std::shared_ptr<const Sprite> HeadPictures::GetPlayerHeadSprite(int index) {
    if (!GameProgressData::Instance()) return nullptr;
    const auto texture = GetNativeFile(PathForFile(HeadFile(index)));
    // A smaller picture can't hold the full square, so it counts as no head.
    if (!texture || texture->Size().x < kHeadSide || texture->Size().y < kHeadSide) return nullptr;
    const int bottom = texture->Size().y;
    // Cuts the square from the lower left corner: a texture 200 high gives the region 0, 115, 85,
    // 200.
    return SpriteData{.region = {0, bottom - kHeadSide, kHeadSide, bottom}}.MakeSprite(texture);
}

/// Returns a box of a render texture as PNG. The texture exists only on the GPU, so a temporary widget shows it on
/// black and the screen is captured.
static std::optional<std::string> ReadBack(std::shared_ptr<const Texture> texture, const glm::vec4& box) {
    World& world = World::Current();
    Object& canvas = world.Create("HeadCapture");
    canvas.Add<Canvas>();
    Object& picture = world.Create("Picture", &canvas);
    RectTransform& rect = RectTransform::In(picture);
    rect.SetAnchors({glm::vec2(0), glm::vec2(0)});
    // Dividing by the pixels per unit makes one texel cover one screen pixel: at 2 pixels per
    // unit, 85 texels take 42.5 units. The capture box is converted in the same way.
    rect.SetSize(glm::vec2(texture->Size()) / Screen::PixelsPerUnit());
    picture.Add<Image>().color = {0, 0, 0, 1};
    picture.Add<RawImage>().texture = std::move(texture);
    // The highest order puts the picture above other widgets, which would otherwise be captured
    // with it.
    picture.Add<SortingCanvas>().order = std::numeric_limits<int>::max();
    auto png = world.Get<Interface>().CapturePng(box / Screen::PixelsPerUnit());
    canvas.SetActive(false);
    canvas.Destroy();
    return png;
}

// The camera reference and the box are taken by value, since the routine outlives the call that
// starts it.
Routine HeadPictures::CaptureHead(Ref<Camera> camera, glm::vec4 box, int index) {
    const auto texture = std::make_shared<const Texture>(glm::ivec2(kHeadSide));
    const auto usualTarget = std::exchange(camera->target, texture);
    // The waits give the camera a frame to draw into the texture before its usual target comes
    // back.
    co_await EndOfFrame();
    co_await NextFrame();
    // The camera may have gone during the waits, so the reference is tested again.
    if (camera) camera->target = usualTarget;
    const auto png = ReadBack(texture, box);
    if (!png || !GameProgressData::Instance()) co_return;
    // Files::Write is given the path without the leading slash that PathForFile needs.
    if (!Files::Write(HeadFile(index).substr(1), *png)) Log::Warning("The head of role {0} can't be written", index);
}

} // namespace game
