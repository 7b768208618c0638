/*
 * Keeps web pictures as files in one folder and hands them out as sprites. A download and a later
 * lookup meet only through the file name that GetWebImageLocalPath derives from the address, so
 * the download must have finished before GetLocalSprite can find the picture. A download writes
 * just the file; a sprite that the map already holds stays in use until DeleteAllWebImages clears
 * it.
 */
#include "game/net/scene/WebImageManager.h"

#include "engine/base/Files.h"
#include "engine/base/Http.h"
#include "engine/base/Log.h"
#include "engine/graphics/Texture.h"
#include "game/net/Cipher.h"

#include <algorithm>

namespace game {
namespace {

constexpr std::string_view kFolder = "WebImages";

/// Returns the file extension with its dot, or an empty text if the address has none.
std::string ExtensionOf(std::string_view address) {
    const std::size_t dot = address.rfind('.');
    const std::string_view extension = dot == address.npos ? "" : address.substr(dot + 1);
    // For "photo.png?size=2" the text after the last dot is "png?size=2"; the question mark fails
    // the test, so the file gets no extension.
    const bool isPlain = !extension.empty() && std::ranges::all_of(extension, [](char c) {
        return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
    });
    return isPlain ? "." + std::string(extension) : "";
}

std::shared_ptr<const Sprite> ReadSprite(const std::string& path, std::string_view operation) {
    const auto bytes = Files::Read(path);
    const auto texture = bytes ? Texture::FromPng(*bytes) : nullptr;
    if (!bytes) Log::Warning("{0} Failed! This File Doesn't Exit!", operation);
    if (bytes && !texture) Log::Warning("{0} Failed! {1} is no picture", operation, path);
    return SpriteData().MakeSprite(texture);
}

} // namespace

WebImageManager& WebImageManager::Instance() {
    static WebImageManager manager;
    return manager;
}

std::string WebImageManager::GetWebImageLocalPath(std::string_view address) {
    return Format("{0}/{1}{2}", kFolder, GetMD5(address), ExtensionOf(address));
}

void WebImageManager::DeleteAllWebImages() {
    imageURL2SpriteDict.clear();
    // With an error code, a missing folder gives an iterator that is already at its end, so
    // nothing is deleted and nothing is thrown.
    std::error_code none;
    for (const auto& file : std::filesystem::directory_iterator(Files::Folder() / kFolder, none))
        if (file.is_regular_file(none)) std::filesystem::remove(file.path(), none);
}

std::shared_ptr<const Sprite> WebImageManager::CreateSpriteFromLocalFile(const std::string& path) {
    return ReadSprite(path, "CreateSpriteFromLocalFile");
}

std::shared_ptr<const Sprite> WebImageManager::GetLocalSprite(const std::string& address) {
    if (const auto known = imageURL2SpriteDict.find(address); known != imageURL2SpriteDict.end()) return known->second;
    auto sprite = ReadSprite(GetWebImageLocalPath(address), "GetLocalSprite");
    // A null sprite is not kept, so the next call reads the file again and finds a picture that
    // was downloaded meanwhile.
    if (sprite) imageURL2SpriteDict[address] = sprite;
    return sprite;
}

// The address is taken by value because the routine uses it again after it has been suspended; a
// reference could dangle by then.
Routine WebImageManager::DownloadWebImage(std::string address) {
    constexpr double longestSeconds = 30;
    HttpRequest download = HttpRequest::Get(address, longestSeconds);
    co_await download;
    if (download.Reply().error.empty())
        Files::Write(GetWebImageLocalPath(address), download.Reply().body);
    else
        Log::Warning("The picture {0} can't be downloaded: {1}", address, download.Reply().error);
}

Routine WebImageManager::DownloadWebImages(std::vector<std::string> addresses) {
    // Downloads run one after another, and a failed one only logs, so the rest still follow.
    for (const std::string& address : addresses) co_await DownloadWebImage(address);
}

} // namespace game
